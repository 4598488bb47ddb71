#pragma once

namespace Palvo {

class Container;

// The wars of the player's empire.
void InstallWar(Container& container);

} // namespace Palvo
