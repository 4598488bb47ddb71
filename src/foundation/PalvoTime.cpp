/*
 * Gives static access to the clock of the latest PalvoTime.
 */
#include "foundation/PalvoTime.h"

#include "core/ITime.h"

namespace Palvo {
namespace {
PalvoTime* currentPalvoTime = nullptr;
}

PalvoTime::PalvoTime(ITime& time) : _time(time) { currentPalvoTime = this; }

PalvoTime::~PalvoTime() {
    // An older instance that dies later must not unset its successor.
    if (currentPalvoTime == this) currentPalvoTime = nullptr;
}

DateTime PalvoTime::UtcNow() {
    return currentPalvoTime ? currentPalvoTime->_time.NtpUtcTime() : DateTime::SystemUtcNow();
}

} // namespace Palvo
