#pragma once

#include "core/DateTime.h"

namespace Palvo {

class ITime;

// The corrected clock for code that has no ITime of its own. The last one that was made answers; without any,
// the device's own clock does.
class PalvoTime {
public:
    explicit PalvoTime(ITime& time);
    ~PalvoTime();
    PalvoTime(const PalvoTime&) = delete;

    static DateTime UtcNow();

private:
    ITime& _time;
};

} // namespace Palvo
