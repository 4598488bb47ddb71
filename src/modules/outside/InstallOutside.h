#pragma once

namespace Palvo {

class Container;
class Scene;

// What reaches the game from outside, and what it tells there: signals, notifications, links, web pages, ads
// and reports. Phones bind their own kits in place of the desktop's.
void InstallOutside(Container& container, Scene& scene);

} // namespace Palvo
