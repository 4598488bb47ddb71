#pragma once

class QPointF;
class QQuickItem;
class QQuickWindow;

namespace Palvo {

// Whether an item takes taps on it, and what stands behind it gets none.
bool TakesTaps(const QQuickItem& item);

// The item that takes a tap at this place of the window: the foremost there that takes any. None if the world
// takes it.
const QQuickItem* FindTapTaker(const QQuickWindow& window, const QPointF& place);

// Whether an item hangs in the world, which lies behind the pages: a finger that presses it can drag the
// world.
bool HangsInWorld(const QQuickItem& item);

} // namespace Palvo
