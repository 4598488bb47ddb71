#pragma once

namespace Palvo {

class Container;
class Scene;

// What all modules share: the log, resets and the session, the canvases, the loading screen.
void InstallMainModule(Container& container, Scene& scene);
// The road from launch into the game.
void InstallAuthentication(Container& container, Scene& scene);
// Plain modules in place of those that the game does not have yet, and a game without tutorials.
void InstallStandIns(Container& container, Scene& scene);

// Puts the canvases on the window and starts the main state machine, which opens the first module.
void WakeScene(Container& container, Scene& scene);

} // namespace Palvo
