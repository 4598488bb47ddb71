#include "engine/views/ViewHitTest.h"

#include "engine/GameWindow.h"
#include "engine/views/TapTaker.h"

#include <QQuickWindow>

namespace Palvo {

bool ViewHitTest::IsOverUi(const Vector2& point) {
    const QQuickWindow& window = _window.Window();
    const double scale = window.effectiveDevicePixelRatio();
    const QQuickItem* taker =
        FindTapTaker(window, {double(point.X) / scale, window.height() - double(point.Y) / scale});
    return taker && !HangsInWorld(*taker);
}

} // namespace Palvo
