#include "ui/toolkit/StillPicture.h"

#include <QQuickWindow>
#include <QSGImageNode>

namespace Palvo {

void StillPicture::take() {
    if (window() && window()->isExposed()) Hold(window()->grabWindow());
}

void StillPicture::Hold(const QImage& picture) {
    if (picture.isNull() && _picture.isNull()) return;
    _picture = picture;
    _isNew = true;
    update();
    Q_EMIT isHeldChanged();
}

QSGNode* StillPicture::updatePaintNode(QSGNode* old, UpdatePaintNodeData*) {
    if (_picture.isNull()) {
        delete old;
        return nullptr;
    }
    auto* node = static_cast<QSGImageNode*>(old);
    if (!node) node = window()->createImageNode();
    if (std::exchange(_isNew, false) || !node->texture()) {
        node->setOwnsTexture(true);
        node->setTexture(window()->createTextureFromImage(_picture, QQuickWindow::TextureIsOpaque));
    }
    node->setRect(boundingRect());
    return node;
}

} // namespace Palvo

#include "moc_StillPicture.cpp"
