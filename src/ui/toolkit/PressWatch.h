#pragma once

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QMouseEvent>
#include <QPointF>
#include <QQuickItem>
#include <QQuickWindow>
#include <QVariantList>

namespace Palvo {

// Where the finger last came down, be it on a view or on the world behind it. For ClearOfTap.
class PressWatch : public QObject {
    Q_OBJECT
    Q_PROPERTY(QPointF place READ Place)
public:
    PressWatch() { qGuiApp->installEventFilter(this); }

    QPointF Place() const { return _place; }
    Q_INVOKABLE double secondsSince() const { return _since.isValid() ? _since.elapsed() / 1000. : 1e9; }
    // What must not lie there: the places of the buttons that pay, on their page.
    Q_INVOKABLE QVariantList placesThatPay(QQuickItem* page) const {
        QVariantList places;
        AddPlacesThatPay(*page, *page, places);
        return places;
    }

private:
    bool eventFilter(QObject* target, QEvent* event) override {
        if (event->type() != QEvent::MouseButtonPress && event->type() != QEvent::TouchBegin) return false;
        if (!qobject_cast<QQuickWindow*>(target)) return false;
        _place = static_cast<QPointerEvent*>(event)->points().first().scenePosition();
        _since.start();
        return false;
    }

    static void AddPlacesThatPay(const QQuickItem& item, const QQuickItem& page, QVariantList& places) {
        if (!item.isVisible()) return;
        if (item.property("pays").toBool()) places << item.mapRectToItem(&page, item.boundingRect());
        for (const QQuickItem* child : item.childItems()) AddPlacesThatPay(*child, page, places);
    }

    QPointF _place;
    QElapsedTimer _since;
};

} // namespace Palvo
