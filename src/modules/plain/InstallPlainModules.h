#pragma once

namespace Palvo {

class Container;
class Scene;

// Plain pages in place of the modules that the game does not have. One that is installed later takes over.
void InstallPlainModules(Container& container, Scene& scene);

} // namespace Palvo
