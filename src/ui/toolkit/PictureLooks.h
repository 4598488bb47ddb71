#pragma once

#include <QQuickImageProvider>

namespace Palvo {

// Pictures as they look locked or chosen, for ViewPictures.
class PictureLooks final : public QQuickImageProvider {
public:
    PictureLooks() : QQuickImageProvider(Image) {}
    QImage requestImage(const QString& id, QSize* size, const QSize& requestedSize) override;

    static QImage Gray(const QImage& picture);
    // The picture's shape in one colour, shifted to four sides, with the picture on top. It grows by the
    // width.
    static QImage Outline(const QImage& picture, const QColor& color, int width);
};

} // namespace Palvo
