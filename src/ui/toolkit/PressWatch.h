#pragma once

#include <QCoreApplication>
#include <QDateTime>
#include <QMouseEvent>
#include <QPointF>
#include <QQuickWindow>

namespace Palvo {

// Where the finger last came down, and where before, be it on a view or on the world behind it. Times are in
// milliseconds, as those of Date.now().
class PressWatch : public QObject {
    Q_OBJECT
    Q_PROPERTY(QPointF place READ Place)
    Q_PROPERTY(double time READ Time)
    Q_PROPERTY(QPointF placeBefore READ PlaceBefore)
    Q_PROPERTY(double timeBefore READ TimeBefore)
public:
    // From the program's start on, before anybody asks.
    static void Begin() { qApp->installEventFilter(new PressWatch); }

    QPointF Place() const { return _last.Place; }
    double Time() const { return _last.Time; }
    QPointF PlaceBefore() const { return _before.Place; }
    double TimeBefore() const { return _before.Time; }
    Q_INVOKABLE double secondsSince() const { return (Now() - _last.Time) / 1000; }

private:
    struct Press {
        QPointF Place;
        double Time;
    };

    static double Now() { return double(QDateTime::currentMSecsSinceEpoch()); }
    bool eventFilter(QObject* target, QEvent* event) override {
        if (event->type() != QEvent::MouseButtonPress && event->type() != QEvent::TouchBegin) return false;
        if (!qobject_cast<QQuickWindow*>(target)) return false;
        _before = _last;
        _last = {static_cast<QPointerEvent*>(event)->points().first().position(), Now()};
        return false;
    }

    static inline Press _last, _before;
};

} // namespace Palvo
