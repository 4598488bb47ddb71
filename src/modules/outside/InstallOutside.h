#pragma once

namespace Palvo {

class Container;
class Scene;

// What reaches the game from outside: signals, notifications, links and web pages. Phones bind their own kits in
// place of the desktop's.
void InstallOutside(Container& container, Scene& scene);

} // namespace Palvo
