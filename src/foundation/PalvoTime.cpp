#include "foundation/PalvoTime.h"

#include "foundation/contracts/ITime.h"

namespace Palvo {
namespace {
PalvoTime* instance = nullptr;
}

PalvoTime::PalvoTime(ITime& time) : _time(time) { instance = this; }

PalvoTime::~PalvoTime() {
    if (instance == this) instance = nullptr;
}

DateTime PalvoTime::UtcNow() { return instance ? instance->_time.NtpUtcTime() : DateTime::SystemUtcNow(); }

} // namespace Palvo
