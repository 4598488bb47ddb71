#pragma once

#include <QObject>
#include <QPointF>

class QQuickItem;
class QQuickWindow;

namespace Palvo {

// Where the finger came down last, be it on a view or on the world, and whether the player means what lies
// there. The second of two quick taps does not mean what has come under the finger since the first: nobody
// has seen it yet. Views find it under its name, as Touch does.
class LastTap : public QObject {
    Q_OBJECT
    Q_PROPERTY(QPointF place READ Place)
    Q_PROPERTY(double quick MEMBER Quick CONSTANT)
public:
    static constexpr double Quick = 0.35; // seconds between two taps, at most

    // Tells which view takes it, if one does.
    static const QQuickItem* Begin(const QQuickWindow& window, const QPointF& place);
    static void BecomeDrag(); // after which no tap is the second one
    static bool IsMeant(double patience = Quick);

    static QPointF Place();
    Q_INVOKABLE double secondsSince() const;
    // Whether the click that it has just got means this item. What costs something is wary of slower taps,
    // too.
    Q_INVOKABLE bool means(const QQuickItem* item, bool isWary) const;
};

} // namespace Palvo
