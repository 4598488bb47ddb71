#include "ui/toolkit/ViewPictures.h"

#include "ui/toolkit/PictureLooks.h"

#include <QQmlEngine>

namespace Palvo {

QString ViewPictures::gray(const QString& address) const { return Look("gray", address); }

QString ViewPictures::outlined(const QString& address, const QColor& color, int width) const {
    return Look(QString("outline-%1-%2").arg(color.name().mid(1)).arg(width), address);
}

QString ViewPictures::Look(const QString& look, const QString& address) const {
    if (address.isEmpty()) return {};
    QQmlEngine* engine = qmlEngine(this);
    if (!engine->imageProvider("look")) engine->addImageProvider("look", new PictureLooks);
    return "image://look/" + look + '/' + address;
}

} // namespace Palvo

#include "moc_ViewPictures.cpp"
