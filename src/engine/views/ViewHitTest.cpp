#include "engine/views/ViewHitTest.h"

#include "engine/GameWindow.h"
#include "engine/views/TapTaker.h"

#include <QQuickWindow>

namespace Palvo {

bool ViewHitTest::IsOverUi(const Vector2& point) {
    const QQuickWindow& window = _window.Window();
    const QQuickItem* taker = FindTapTaker(window, {double(point.X), window.height() - double(point.Y)});
    return taker && !HangsInWorld(*taker);
}

} // namespace Palvo
