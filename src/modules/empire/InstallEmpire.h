#pragma once

namespace Palvo {

class Container;
class Scene;

// The city of the player's empire, its members, and what they do together.
void InstallEmpire(Container& container, Scene& scene);

} // namespace Palvo
