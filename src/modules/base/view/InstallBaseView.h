#pragma once

namespace Palvo {

class Container;
class Scene;

// Binds the base view and builds its part of the scene: the ground, and the camera above it.
void InstallBaseView(Container& container, Scene& scene);

} // namespace Palvo
