#pragma once

namespace Palvo {

class Container;

// The buildings of the base view, and what hangs over them.
void InstallBaseBuildings(Container& container);

} // namespace Palvo
