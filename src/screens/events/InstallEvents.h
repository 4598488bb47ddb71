#pragma once

namespace Palvo {

class Container;

void InstallEvents(Container& container);

} // namespace Palvo
