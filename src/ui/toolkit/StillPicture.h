#pragma once

#include <QImage>
#include <QQuickItem>

namespace Palvo {

// What the window has shown at one moment, for a change that begins with it.
class StillPicture : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(bool isHeld READ IsHeld NOTIFY isHeldChanged)
public:
    StillPicture() { setFlag(ItemHasContents); }

    bool IsHeld() const { return !_picture.isNull(); }
    Q_INVOKABLE void take();
    Q_INVOKABLE void drop() { Hold({}); }
    Q_SIGNAL void isHeldChanged();

private:
    void Hold(const QImage& picture);
    QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData*) override;

    QImage _picture;
    bool _isNew = false;
};

} // namespace Palvo
