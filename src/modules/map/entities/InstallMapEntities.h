#pragma once

namespace Palvo {

class Container;

// What stands on the map.
void InstallMapEntities(Container& container);

} // namespace Palvo
