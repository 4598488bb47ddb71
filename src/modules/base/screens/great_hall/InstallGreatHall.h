#pragma once

namespace Palvo {

class Container;

void InstallGreatHall(Container& container);

} // namespace Palvo
