#include "engine/views/PageFaults.h"

#include "engine/views/TapTaker.h"

#include <QColor>
#include <QJSValue>
#include <QMetaObject>
#include <QQmlContext>
#include <QQuickItem>
#include <QQuickWindow>
#include <QUrl>
#include <QVariant>

#include <algorithm>
#include <span>

namespace Palvo {
namespace {

constexpr double tolerance = 3; // points

struct Shown {
    QQuickItem* Item;
    QRectF Room; // of the window, in which it can be seen
    double Opacity;
    bool Scrolls;

    bool Is(const char* type) const { return Item->inherits(type); }
    // A text of several letters: a single one is a mark.
    bool IsText() const { return Is("QQuickText") && Item->property("text").toString().size() > 1; }
    // An area for taps can be disabled by itself, though the item is not.
    bool IsUsable() const { return Item->isEnabled() && Item->property("enabled").toBool(); }
    bool IsButton() const { return Item->metaObject()->indexOfSignal("tapped()") >= 0 && IsUsable(); }
    bool TakesTaps() const { return IsUsable() && Palvo::TakesTaps(*Item); }
    bool IsOpaque() const {
        return Is("QQuickRectangle") && Opacity > 0.6 &&
               Item->property("color").value<QColor>().alphaF() > 0.6 &&
               !Item->property("gradient").value<QJSValue>().isQObject();
    }
    QRectF Place() const { // of a text: where it is written
        return Item->mapRectToScene(
            Item->boundingRect().translated(0, Item->property("topPadding").toReal()));
    }
    bool Covers(const QPointF& point) const {
        return Room.contains(point) && Item->boundingRect().contains(Item->mapFromScene(point));
    }
};
using AllShown = std::span<const Shown>;

// From the back to the front.
void Collect(QQuickItem& item, Shown as, std::vector<Shown>& all) {
    as.Item = &item;
    as.Opacity *= item.opacity();
    if (!item.isVisible() || as.Opacity < 0.3) return;
    Shown inside = as;
    inside.Scrolls |= as.Is("QQuickFlickable") && item.property("interactive").toBool();
    if (item.clip()) inside.Room &= item.mapRectToScene(item.clipRect());
    QList<QQuickItem*> children = item.childItems();
    std::ranges::stable_sort(children, {}, [](const QQuickItem* child) { return child->z(); });
    const auto front =
        std::ranges::find_if(children, [](const QQuickItem* child) { return child->z() >= 0; });
    std::for_each(children.begin(), front, [&](QQuickItem* child) { Collect(*child, inside, all); });
    all.push_back(as);
    std::for_each(front, children.end(), [&](QQuickItem* child) { Collect(*child, inside, all); });
}

// Its words, and the views in which it stands.
std::string NameOf(const QQuickItem& item) {
    QString words, views;
    for (const QQuickItem* at = &item; at; at = at->parentItem()) {
        for (const char* property : {"text", "title", "icon"})
            if (words.isEmpty() && views.count(' ') < 2) words = at->property(property).toString();
        const QQmlContext* context = qmlContext(at);
        const QString view = context ? context->baseUrl().fileName().section('.', 0, 0) : QString();
        if (!view.isEmpty() && !views.endsWith(' ' + view) && views.count(' ') < 5) views += ' ' + view;
    }
    return "'" + words.left(50).simplified().toStdString() + "' of" + views.toStdString();
}

// Panels leave the screen when they are not needed.
bool IsPutAway(const QQuickItem& item, const QRectF& window) {
    const QQuickItem* group = item.parentItem()->parentItem();
    return !window.intersects(group->mapRectToScene(group->boundingRect()));
}

std::string ButtonFault(const Shown& button, AllShown above, const QRectF& window) {
    const QPointF middle = button.Place().center();
    if (!button.Room.contains(middle)) {
        if (button.Scrolls || IsPutAway(*button.Item, window)) return {};
        return "lies outside of " + std::string(window.contains(middle) ? "its page" : "the screen");
    }
    for (const Shown& other : above) {
        if (!other.TakesTaps() || !other.Covers(middle)) continue;
        if (button.Item->parentItem()->isAncestorOf(other.Item)) continue;
        // The player scrolls it out from under what covers a part of its list.
        if (button.Scrolls && !other.Scrolls && !other.Place().contains(button.Room)) continue;
        return "gets no tap: that goes to " + NameOf(*other.Item);
    }
    return {};
}

std::string TextFault(const Shown& text, AllShown above, const QRectF& window) {
    if (IsPutAway(*text.Item, window)) return {};
    const QRectF place = text.Place();
    if (!text.Scrolls && !window.adjusted(-tolerance, -tolerance, tolerance, tolerance).contains(place))
        return "ends outside of the screen";
    if (text.Item->property("truncated").toBool()) return "is shortened";
    for (const Shown& other : above) {
        if (!other.IsText() && !other.IsOpaque()) continue;
        if (other.Item->parentItem() == text.Item->parentItem()) continue;
        if (text.Scrolls && !other.Scrolls) continue; // it comes out when the player scrolls
        int covered = 0;
        constexpr int across = 20, down = 3;
        for (int i = 0; i < across * down; ++i) {
            const QPointF point = place.topLeft() + QPointF((i % across + 0.5) / across * place.width(),
                                                            (i / across + 1.) / (down + 1) * place.height());
            covered += text.Room.contains(point) && other.Covers(point);
        }
        if (covered > 4) return "is covered by " + NameOf(*other.Item);
    }
    return {};
}

} // namespace

std::map<const QQuickItem*, std::string> PageFaults(const QQuickWindow& window) {
    const QRectF screen({}, QSizeF(window.size()));
    std::vector<Shown> all;
    Collect(*window.contentItem(), {nullptr, screen, 1, false}, all);
    // What lies behind the window's own item moves with the world: the player can look at it elsewhere. What
    // keeps all taps from the pages behind it begins the one in front.
    size_t first = 0;
    for (size_t i = 0; i < all.size(); ++i)
        if (all[i].Item == window.contentItem() ||
            (all[i].Is("QQuickMouseArea") && all[i].IsUsable() && all[i].Place().contains(screen)))
            first = i + 1;
    std::map<const QQuickItem*, std::string> faults;
    for (size_t i = first; i < all.size(); ++i) {
        const AllShown above = AllShown(all).subspan(i + 1);
        std::string fault;
        if (all[i].IsText())
            fault = TextFault(all[i], above, screen);
        else if (all[i].IsButton() && !all[i].Place().isEmpty())
            fault = ButtonFault(all[i], above, screen);
        if (!fault.empty()) faults[all[i].Item] = NameOf(*all[i].Item) + " " + fault;
    }
    return faults;
}

} // namespace Palvo
