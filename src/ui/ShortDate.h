#pragma once

#include "core/DateTime.h"

#include <QDateTime>
#include <QLocale>

namespace Palvo {

// The day, as it is there and as people write it where the player lives.
inline QString ShortDate(const DateTime& time) {
    const QDate day = QDateTime::fromSecsSinceEpoch(time.ToUnixSeconds()).date();
    return QLocale().toString(day, QLocale::ShortFormat);
}

} // namespace Palvo
