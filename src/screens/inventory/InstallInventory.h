#pragma once

namespace Palvo {

class Container;

// The player's bag.
void InstallInventory(Container& container);

} // namespace Palvo
