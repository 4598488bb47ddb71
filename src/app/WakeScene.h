#pragma once

namespace Palvo {

class Container;
class Scene;

// Puts the canvases on the window and starts the main state machine, which opens the first module.
void WakeScene(Container& container, Scene& scene);

} // namespace Palvo
