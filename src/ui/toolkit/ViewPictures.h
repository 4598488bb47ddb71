#pragma once

#include "engine/views/GuardedObject.h"

#include <QColor>
#include <QString>

namespace Palvo {

// Addresses of pictures with a changed look: `Pictures.gray(address)`. SpriteImage does it by itself.
class ViewPictures : public GuardedObject {
    Q_OBJECT
public:
    Q_INVOKABLE QString gray(const QString& address) const;
    Q_INVOKABLE QString outlined(const QString& address, const QColor& color, int width) const;

private:
    QString Look(const QString& look, const QString& address) const;
};

} // namespace Palvo
