#pragma once

namespace Palvo {

class Container;

// The screens on which the player builds and upgrades, and the states of the base view that show them.
void InstallBaseScreens(Container& container);

} // namespace Palvo
