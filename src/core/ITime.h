#pragma once

#include "core/DateTime.h"

namespace Palvo {

// The frame times and the two clocks. Deadlines are compared with NtpUtcTime; all other times are in seconds.
class ITime {
public:
    virtual ~ITime() = default;
    virtual float DeltaTime() = 0; // scaled, as everything that does not say otherwise
    virtual float FixedDeltaTime() = 0;
    virtual float FixedTime() = 0;
    virtual float FixedUnscaledDeltaTime() = 0;
    virtual float FixedUnscaledTime() = 0;
    virtual int FrameCount() = 0;
    virtual float RealtimeSinceStartup() = 0;
    virtual float SmoothDeltaTime() = 0;
    virtual float Time() = 0;
    virtual float TimeScale() = 0;
    virtual void SetTimeScale(float scale) = 0;
    virtual float TimeSinceLevelLoad() = 0;
    virtual float UnscaledDeltaTime() = 0;
    virtual float UnscaledTime() = 0;
    virtual DateTime SystemUtcTime() = 0; // the device's clock, uncorrected
    virtual DateTime NtpUtcTime() = 0;    // the corrected clock
    virtual bool IsNtpTimeKnown() = 0;    // until then it goes by what was last measured
    // The date of an answer, and when it was asked for by the device's clock.
    virtual void NoteServerDate(DateTime, DateTime) {}
};

} // namespace Palvo
