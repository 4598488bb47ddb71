#include "script/ShownViews.h"

#include "engine/views/TapTaker.h"
#include "engine/views/ViewModel.h"
#include "engine/views/Views.h"

#include <QQuickWindow>

#include <algorithm>
#include <map>

namespace Palvo {
namespace {

bool IsOfClass(const QObject& object, const std::string& name) {
    for (const QMetaObject* type = object.metaObject(); type; type = type->superClass()) {
        const QByteArray whole = type->className();
        const QByteArray own = whole.mid(whole.lastIndexOf(':') + 1);
        if (own == name.c_str() || own == (name + "ViewModel").c_str()) return true;
    }
    return false;
}

// Visits what can be seen, from the back to the front.
template <class F> void VisitShown(QQuickItem& item, const F& visit) {
    if (!item.isVisible() || item.opacity() == 0) return;
    visit(item);
    QList<QQuickItem*> children = item.childItems();
    std::stable_sort(children.begin(), children.end(),
                     [](const QQuickItem* left, const QQuickItem* right) { return left->z() < right->z(); });
    for (QQuickItem* child : children) VisitShown(*child, visit);
}

template <class F> void VisitShownModels(const QQuickWindow& window, const F& visit) {
    VisitShown(*window.contentItem(), [&](const QQuickItem& item) {
        const auto* views = qobject_cast<const Views*>(&item);
        if (!views) return;
        for (ViewModel* shown : views->InSight()) {
            const QQuickItem* view = views->ViewOf(*shown);
            if (view && view->isVisible()) visit(*shown);
        }
    });
}

// Whether the player sees anything of the item, or of what stands in it.
bool ShowsSomething(const QQuickItem& item) {
    if (!item.isVisible() || item.opacity() == 0) return false;
    const QRectF window({}, QSizeF(item.window()->size()));
    if (item.flags() & QQuickItem::ItemHasContents &&
        item.mapRectToScene(item.boundingRect()).intersects(window))
        return true;
    return std::ranges::any_of(item.childItems(),
                               [](const QQuickItem* child) { return ShowsSomething(*child); });
}

const QQuickItem* ViewAround(const QQuickItem* item) {
    while (item && !item->property("vm").isValid()) item = item->parentItem();
    return item;
}

std::string NameOfView(const QQuickItem* view) {
    return view ? QString(view->metaObject()->className()).section('_', 0, 0).toStdString() : "";
}

bool IsOfView(const QQuickItem& item, const char* name) {
    return QString(item.metaObject()->className()).section('_', 0, 0) == name;
}

bool IsTransparent(const QQuickItem* item) {
    while (item && item->opacity() > 0) item = item->parentItem();
    return item;
}

} // namespace

ViewModel* FindShown(const QQuickWindow& window, const std::string& name) {
    ViewModel* found = nullptr;
    VisitShownModels(window, [&](ViewModel& shown) {
        if (IsOfClass(shown, name)) found = &shown;
    });
    return found;
}

ViewModel* FindBattleToLeave(const QQuickWindow& window) {
    ViewModel* battle = FindShown(window, "Battle");
    const auto is = [battle](const char* property) { return battle->property(property).toBool(); };
    return battle && is("RetreatButtonIsActive") && !is("IsBeginning") && !is("IsWaiting") ? battle : nullptr;
}

std::string ShownNames(const QQuickWindow& window) {
    std::string names;
    VisitShownModels(window, [&](const ViewModel& shown) {
        const QByteArray whole = shown.metaObject()->className();
        names += (names.empty() ? "" : ", ") + whole.mid(whole.lastIndexOf(':') + 1).toStdString();
    });
    return names;
}

bool IsLoading(const QQuickWindow& window) {
    const ViewModel* screen = FindShown(window, "LoadingScreen");
    return screen && screen->property("IsActive").toBool();
}

QList<QQuickItem*> FindButtons(const QQuickWindow& window, bool withLines) {
    QList<QQuickItem*> areas; // from the back to the front
    VisitShown(*window.contentItem(), [&](QQuickItem& item) {
        const bool isButton = item.inherits("QQuickMouseArea");
        if ((isButton || (withLines && item.inherits("QQuickTextInput"))) && item.isEnabled()) areas << &item;
    });
    const auto placeOf = [](const QQuickItem& item) { return item.mapRectToScene(item.boundingRect()); };
    QList<QQuickItem*> buttons;
    for (int i = 0; i < areas.size(); ++i) {
        const QRectF place = placeOf(*areas[i]);
        const bool isCovered = std::any_of(areas.begin() + i + 1, areas.end(), [&](const QQuickItem* above) {
            return placeOf(*above).contains(place.center());
        });
        const bool isWide = place.height() > window.height() / 3.0;
        if (!isCovered && !isWide && QRectF({}, QSizeF(window.size())).contains(place.center()))
            buttons << areas[i];
    }
    return buttons;
}

QQuickItem* FindButton(const QQuickWindow& window, const std::string& name) {
    const QString wanted = QString::fromStdString(name);
    const QList<QQuickItem*> buttons = FindButtons(window, true);
    const auto found = std::find_if(buttons.rbegin(), buttons.rend(), [&](const QQuickItem* touch) {
        const QQuickItem *button = touch->parentItem(), *whole = button->parentItem();
        const auto bears = [&](const char* property) {
            return button->property(property).toString().compare(wanted, Qt::CaseInsensitive) == 0;
        };
        const auto isOfClass = [&](const QQuickItem* item) {
            return item && QString(item->metaObject()->className()).startsWith(wanted + "_");
        };
        return bears("text") || bears("title") || bears("icon") || isOfClass(button) || isOfClass(whole);
    });
    return found == buttons.rend() ? nullptr : *found;
}

std::optional<QPointF> FindPointedAt(const QQuickWindow& window, double below) {
    std::optional<QPointF> place;
    VisitShown(*window.contentItem(), [&](const QQuickItem& item) {
        const QQuickItem& target = *item.parentItem();
        const bool isArrow = IsOfView(item, "PointingArrow");
        const bool isHand = item.property("name") == "pointing-hand" && !IsOfView(target, "HandGestureView");
        if (!isArrow && !isHand) return;
        const QPointF tip = isHand ? item.mapToScene({0.25 * item.width(), 0.1 * item.height()})
                            : target.width() > 0
                                ? target.mapToScene(target.boundingRect().center())
                                : target.mapToScene({0, below}); // in the world, which has no size here
        if (QRectF({}, QSizeF(window.size())).contains(tip)) place = tip;
    });
    return place;
}

std::string LabelOf(const QQuickItem& touch) {
    const QQuickItem* button = touch.parentItem();
    for (const char* property : {"text", "title", "icon"})
        if (const QString label = button->property(property).toString(); !label.isEmpty())
            return label.toStdString();
    while (button->parentItem() && QString(button->metaObject()->className()).startsWith("QQuick"))
        button = button->parentItem();
    return QString(button->metaObject()->className()).section('_', 0, 0).toStdString();
}

std::string FindTaker(const QQuickWindow& window, const QPointF& place) {
    return NameOfView(ViewAround(FindTapTaker(window, place)));
}

std::string FindUnseenTaker(const QQuickWindow& window) {
    constexpr int Across = 9, Down = 16;
    std::map<const QQuickItem*, int> taken; // so many places by each view
    for (int i = 0; i < Across * Down; ++i) {
        const QPointF place((i % Across + 0.5) / Across * window.width(),
                            (i / Across + 0.5) / Down * window.height());
        const QQuickItem* taker = FindTapTaker(window, place);
        const QQuickItem* view = ViewAround(taker);
        if (view && IsTransparent(taker)) return NameOfView(view);
        if (view) ++taken[view];
    }
    // One that speaks may be tapped anywhere.
    for (const auto& [view, places] : taken)
        if (places > Across * Down / 3 && !ShowsSomething(*view)) return NameOfView(view);
    return {};
}

} // namespace Palvo
