#pragma once

namespace Palvo {

class Container;
class Scene;

// The player's base, and other people's: its state, its buildings and its screens.
void InstallBase(Container& container, Scene& scene);

} // namespace Palvo
