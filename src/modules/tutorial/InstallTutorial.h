#pragma once

namespace Palvo {

class Container;
class Scene;

// The tutorials that lead newcomers through the game.
void InstallTutorial(Container& container, Scene& scene);

} // namespace Palvo
