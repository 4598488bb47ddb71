#pragma once

namespace Palvo {

class Container;

// What stands behind the doors of the city's rebuilt houses.
void InstallHouses(Container& container);

} // namespace Palvo
