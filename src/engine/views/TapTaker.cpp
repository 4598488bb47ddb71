#include "engine/views/TapTaker.h"

#include <QQuickItem>
#include <QQuickWindow>

#include <algorithm>

namespace Palvo {

bool TakesTaps(const QQuickItem& item) {
    if (item.acceptedMouseButtons() == Qt::NoButton) return false;
    if (item.inherits("QQuickText")) return false; // it would only take them for its links
    // A list takes none while all of it fits in.
    return !item.inherits("QQuickFlickable") || item.property("interactive").toBool();
}

namespace {

const QQuickItem* FindIn(const QQuickItem& item, const QPointF& place) {
    const bool isInside = item.contains(item.mapFromScene(place));
    if (!item.isVisible() || !item.isEnabled() || (item.clip() && !isInside)) return nullptr;
    QList<QQuickItem*> children = item.childItems();
    std::ranges::stable_sort(children, {}, [](const QQuickItem* child) { return child->z(); });
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (const QQuickItem* taker = FindIn(**child, place)) return taker;
    return isInside && TakesTaps(item) ? &item : nullptr;
}

} // namespace

const QQuickItem* FindTapTaker(const QQuickWindow& window, const QPointF& place) {
    return FindIn(*window.contentItem(), place);
}

bool HangsInWorld(const QQuickItem& item) {
    const QQuickItem* layer = &item;
    while (layer->parentItem() && layer->parentItem() != item.window()->contentItem())
        layer = layer->parentItem();
    return layer->z() < 0;
}

} // namespace Palvo
