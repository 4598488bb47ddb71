#pragma once

namespace Palvo {

class Container;
class Scene;

// The city itself: how it is entered, its land, its camera and the buttons around it.
void InstallCity(Container& container, Scene& scene);

} // namespace Palvo
