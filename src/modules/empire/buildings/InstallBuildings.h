#pragma once

namespace Palvo {

class Container;
class SceneObject;

// The five buildings of the city, as ruins and in their glory.
void InstallBuildings(Container& container, SceneObject& module);

} // namespace Palvo
