#pragma once

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QMouseEvent>
#include <QPointF>
#include <QQuickWindow>

namespace Palvo {

// Where the finger last came down, be it on a view or on the world behind it. For ClearOfTap.
class PressWatch : public QObject {
    Q_OBJECT
    Q_PROPERTY(QPointF place READ Place)
public:
    PressWatch() { qGuiApp->installEventFilter(this); }

    QPointF Place() const { return _place; }
    Q_INVOKABLE double secondsSince() const { return _since.isValid() ? _since.elapsed() / 1000. : 1e9; }

private:
    bool eventFilter(QObject* target, QEvent* event) override {
        if (event->type() != QEvent::MouseButtonPress && event->type() != QEvent::TouchBegin) return false;
        if (!qobject_cast<QQuickWindow*>(target)) return false;
        _place = static_cast<QPointerEvent*>(event)->points().first().scenePosition();
        _since.start();
        return false;
    }

    QPointF _place;
    QElapsedTimer _since;
};

} // namespace Palvo
