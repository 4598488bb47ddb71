#include "ui/toolkit/PictureLooks.h"

#include <QBuffer>
#include <QImageReader>
#include <QPainter>

#include <memory>

namespace Palvo {
namespace {

// A file of the client, or a whole picture in an address.
QImage ReadPicture(const QString& address, const QSize& size) {
    QByteArray data;
    QBuffer buffer(&data);
    std::unique_ptr<QImageReader> reader;
    if (const int start = int(address.indexOf(";base64,")); address.startsWith("data:") && start > 0) {
        data = QByteArray::fromBase64(address.mid(start + 8).toLatin1());
        buffer.open(QBuffer::ReadOnly);
        reader = std::make_unique<QImageReader>(&buffer);
    } else if (address.startsWith("qrc:/")) {
        reader = std::make_unique<QImageReader>(address.mid(3));
    } else {
        return {};
    }
    if (!size.isEmpty()) reader->setScaledSize(reader->size().scaled(size, Qt::KeepAspectRatio));
    return reader->read();
}

} // namespace

QImage PictureLooks::requestImage(const QString& id, QSize* size, const QSize& requestedSize) {
    const int end = int(id.indexOf('/'));
    const QStringList look = id.left(end).split('-');
    QImage picture = ReadPicture(id.mid(end + 1), requestedSize);
    if (!picture.isNull() && look[0] == "gray") picture = Gray(picture);
    if (!picture.isNull() && look[0] == "outline")
        picture = Outline(picture, QColor("#" + look.value(1)), look.value(2).toInt());
    if (size) *size = picture.size();
    return picture;
}

QImage PictureLooks::Gray(const QImage& picture) {
    QImage gray = picture.convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < gray.height(); ++y) {
        auto* line = reinterpret_cast<QRgb*>(gray.scanLine(y));
        for (int x = 0; x < gray.width(); ++x) {
            const int light = qGray(line[x]);
            line[x] = qRgba(light, light, light, qAlpha(line[x]));
        }
    }
    return gray;
}

QImage PictureLooks::Outline(const QImage& picture, const QColor& color, int width) {
    QImage shape = picture.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    {
        QPainter painter(&shape);
        painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
        painter.fillRect(shape.rect(), color);
    }
    QImage outlined(picture.size() + 2 * QSize(width, width), QImage::Format_ARGB32_Premultiplied);
    outlined.fill(Qt::transparent);
    QPainter painter(&outlined);
    for (const QPoint side : {QPoint(0, 0), QPoint(0, 2), QPoint(2, 0), QPoint(2, 2)})
        painter.drawImage(side * width, shape);
    painter.drawImage(width, width, picture);
    return outlined;
}

} // namespace Palvo
