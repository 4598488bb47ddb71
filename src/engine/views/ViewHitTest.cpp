#include "engine/views/ViewHitTest.h"

#include "engine/GameWindow.h"

#include <QQuickItem>
#include <QQuickWindow>

namespace Palvo {

bool ViewHitTest::IsOverUi(const Vector2& point) {
    const QQuickWindow& window = _window.Window();
    const double scale = window.effectiveDevicePixelRatio();
    return TakesTaps(*window.contentItem(),
                     {double(point.X) / scale, window.height() - double(point.Y) / scale});
}

bool ViewHitTest::TakesTaps(const QQuickItem& item, const QPointF& scenePoint) {
    if (!item.isVisible() || !item.isEnabled()) return false;
    const bool isInside = item.contains(item.mapFromScene(scenePoint));
    if (!isInside && item.clip()) return false;
    const bool isText = item.inherits("QQuickText");      // it would only take them for its links
    const bool isList = item.inherits("QQuickFlickable"); // which takes none while all of it fits in
    if (isInside && !isText && !(isList && !item.property("interactive").toBool()) &&
        item.acceptedMouseButtons() != Qt::NoButton)
        return true;
    for (const QQuickItem* child : item.childItems())
        if (TakesTaps(*child, scenePoint)) return true;
    return false;
}

} // namespace Palvo
