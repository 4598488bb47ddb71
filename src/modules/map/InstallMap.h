/*
 * Declares the single call that installs the map.
 */
#pragma once

namespace Palvo {

class Container;
class Scene;

void InstallMap(Container& container, Scene& scene);

} // namespace Palvo
