#pragma once

namespace Palvo {

class Container;
class Scene;

// The guides that lead through map and base to where an objective is reached.
void InstallGuides(Container& container, Scene& scene);

} // namespace Palvo
