#pragma once

namespace Palvo {

class Container;
class Scene;

// What all modules share: the log, resets and the session, the canvases, the loading screen, and the screens
// that belong to the game.
void InstallScreens(Container& container, Scene& scene);

} // namespace Palvo
