#pragma once

#include <QMarginsF>
#include <QPointer>
#include <QQuickItem>
#include <QScreen>

namespace Palvo {

// What lies behind a notch or the system's bars at the edges of a screen that the window fills. For SafeZone.
class ScreenMargins : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(qreal leftMargin READ Left NOTIFY marginsChanged)
    Q_PROPERTY(qreal topMargin READ Top NOTIFY marginsChanged)
    Q_PROPERTY(qreal rightMargin READ Right NOTIFY marginsChanged)
    Q_PROPERTY(qreal bottomMargin READ Bottom NOTIFY marginsChanged)
public:
    ScreenMargins();

    qreal Left() const { return _margins.left(); }
    qreal Top() const { return _margins.top(); }
    qreal Right() const { return _margins.right(); }
    qreal Bottom() const { return _margins.bottom(); }
    Q_SIGNAL void marginsChanged();

    static QMarginsF Outside(const QRectF& safe, const QRectF& window);

private:
    void FollowWindow(QQuickWindow* window);
    void FollowScreen();
    void Update();

    QMarginsF _margins;
    QPointer<QQuickWindow> _window;
    QPointer<QScreen> _screen;
};

} // namespace Palvo
