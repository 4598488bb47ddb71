#pragma once

#include <QPointer>
#include <QQuickItem>

namespace Palvo {

// How much room a page needs, whatever stands on it. For Sheet.
//
//     PageContent { id: content; of: body; onLowestChanged: root.fit(content.lowest) }
class PageContent : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(QQuickItem* of MEMBER _of)
    Q_PROPERTY(qreal gap MEMBER _gap) // above and below what stands in the middle
    // Where its content ends. Lists know how long they are, whatever their height is.
    Q_PROPERTY(qreal lowest READ Lowest NOTIFY lowestChanged)
public:
    PageContent();

    qreal Lowest() const { return _lowest; }
    Q_SIGNAL void lowestChanged();

private:
    void componentComplete() override;
    void updatePolish() override;
    void FollowWindow(QQuickWindow* window);
    qreal Measure() const { return _of ? HeightFor(*_of) : 0; }
    qreal HeightFor(const QQuickItem& parent) const;
    qreal LowerEdge(const QQuickItem& item) const;

    QPointer<QQuickItem> _of;
    qreal _gap = 0;
    qreal _lowest = 0;
    bool _isMeasured = false;
    QMetaObject::Connection _drawing;
};

} // namespace Palvo
