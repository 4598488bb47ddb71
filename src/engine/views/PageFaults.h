#pragma once

#include <map>
#include <string>

class QQuickItem;
class QQuickWindow;

namespace Palvo {

// What a player can't use or read of the page in front, by the button or the text that it is about: buttons
// that get no tap, texts that something covers, that are shortened, or that end outside of the screen. What
// still moves has other faults a moment later.
std::map<const QQuickItem*, std::string> PageFaults(const QQuickWindow& window);

} // namespace Palvo
