#pragma once

namespace Palvo {

class Container;
class Scene;

// The road from launch into the game.
void InstallStartup(Container& container, Scene& scene);

} // namespace Palvo
