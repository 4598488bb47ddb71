#pragma once

namespace Palvo {

class Container;
class Scene;

void InstallMatchmaking(Container& container, Scene& scene);

} // namespace Palvo
