#pragma once

namespace Palvo {

class Container;
class Scene;

void InstallPlayer(Container& container, Scene& scene);

} // namespace Palvo
