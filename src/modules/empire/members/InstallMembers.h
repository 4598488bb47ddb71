#pragma once

namespace Palvo {

class Container;

// Who belongs to an empire, on the map and in its city.
void InstallMembers(Container& container);

} // namespace Palvo
