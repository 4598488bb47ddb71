#include "ui/toolkit/PageContent.h"

#include <QQuickWindow>

#include <algorithm>
#include <cmath>
#include <utility>

namespace Palvo {
namespace {

QQuickItem* ItemIn(const QObject& anchors, const char* name) {
    return anchors.property(name).value<QQuickItem*>();
}

} // namespace

PageContent::PageContent() { connect(this, &QQuickItem::windowChanged, this, &PageContent::FollowWindow); }

void PageContent::FollowWindow(QQuickWindow* window) {
    disconnect(_drawing);
    if (!window) return;
    // Whatever has moved was drawn anew.
    _drawing = connect(window, &QQuickWindow::afterAnimating, this, [this] {
        if (isVisible() && Measure() != _lowest) polish();
    });
}

void PageContent::componentComplete() {
    QQuickItem::componentComplete();
    polish();
}

void PageContent::updatePolish() {
    const qreal lowest = Measure();
    if (std::exchange(_isMeasured, true) && lowest == _lowest) return;
    _lowest = lowest;
    Q_EMIT lowestChanged();
}

qreal PageContent::HeightFor(const QQuickItem& parent) const {
    qreal lowest = 0;
    for (const QQuickItem* child : parent.childItems()) lowest = std::max(lowest, LowerEdge(*child));
    return lowest;
}

qreal PageContent::LowerEdge(const QQuickItem& item) const {
    if (!item.isVisible()) return 0;
    const QObject& anchors = *item.property("anchors").value<QObject*>();
    const auto number = [&anchors](const char* name) { return anchors.property(name).toReal(); };
    if (const QQuickItem* middle = ItemIn(anchors, "centerIn")) {
        const qreal above = middle == item.parentItem() ? 0 : middle->y();
        return above + item.height() + 2 * _gap + 2 * std::abs(number("verticalCenterOffset"));
    }
    if (!ItemIn(anchors, "fill")) return item.y() + item.height();
    return number("topMargin") + number("bottomMargin") +
           (item.inherits("QQuickFlickable") ? item.property("contentHeight").toReal() : HeightFor(item));
}

} // namespace Palvo

#include "moc_PageContent.cpp"
