#pragma once

#include "core/ITime.h"

namespace Palvo {

// A clock that tests set.
struct FakeTime : ITime {
    float Delta = 1 / 60.f;
    float Now = 0;
    DateTime Utc = DateTime(2026, 1, 1);
    bool IsKnown = true;

    void Advance(float seconds) {
        Delta = seconds;
        Now += seconds;
        Utc += TimeSpan::FromSeconds(double(seconds));
    }

    float DeltaTime() override { return Delta; }
    float FixedDeltaTime() override { return 0.02f; }
    float FixedTime() override { return Now; }
    float FixedUnscaledDeltaTime() override { return 0.02f; }
    float FixedUnscaledTime() override { return Now; }
    int FrameCount() override { return int(Now / Delta); }
    float RealtimeSinceStartup() override { return Now; }
    float SmoothDeltaTime() override { return Delta; }
    float Time() override { return Now; }
    float TimeScale() override { return 1; }
    void SetTimeScale(float) override {}
    float TimeSinceLevelLoad() override { return Now; }
    float UnscaledDeltaTime() override { return Delta; }
    float UnscaledTime() override { return Now; }
    DateTime SystemUtcTime() override { return Utc; }
    DateTime NtpUtcTime() override { return Utc; }
    bool IsNtpTimeKnown() override { return IsKnown; }
};

} // namespace Palvo
