#pragma once

namespace Palvo {

class Container;

// The gifts of the empire's villages.
void InstallVault(Container& container);

} // namespace Palvo
