#pragma once

namespace Palvo {

class Container;

void InstallPetLair(Container& container);

} // namespace Palvo
