#pragma once

#include "core/Container.h"
#include "core/ITime.h"
#include "core/Owned.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Routine.h"
#include "foundation/contracts/IApplicationFocusHandler.h"

namespace Palvo {

class Frames;
class IInternetConnectivityService;
class INetwork;
class IPreferences;
class NtpClient;
class PromiseTimerRunner;

// The frame loop's times, and the device's clock with what a time server says it is off. The server is asked
// at the start, whenever the player comes back, and as long as it has not answered. The device keeps its
// answer: on one whose clock is off, the game knows the time from its first frame on. What is kept counts
// until the server has answered, or has failed to. The dates of the game's server correct what is clearly
// wrong: there may be no way to a time server, and somebody may set the device's clock while the game runs.
class EngineTime final : public ITime, public IApplicationFocusHandler, private Owner {
public:
    // The first frames and the connectivity service ask for the time themselves.
    EngineTime(Frames& frames, INetwork& network, IPreferences& preferences, Lazy<PromiseTimerRunner> timers,
               Lazy<IInternetConnectivityService> internetConnectivityService);
    ~EngineTime() override;

    float DeltaTime() override;
    float FixedDeltaTime() override { return FixedStep; }
    float FixedTime() override;
    float FixedUnscaledDeltaTime() override { return FixedStep; }
    float FixedUnscaledTime() override;
    int FrameCount() override;
    float RealtimeSinceStartup() override;
    float SmoothDeltaTime() override { return _smoothDeltaTime; }
    float Time() override;
    float TimeScale() override;
    void SetTimeScale(float scale) override;
    float TimeSinceLevelLoad() override;
    float UnscaledDeltaTime() override;
    float UnscaledTime() override;
    DateTime SystemUtcTime() override { return DateTime::SystemUtcNow(); }
    DateTime NtpUtcTime() override;
    bool IsNtpTimeKnown() override { return _hasNtpOffset; }
    void NoteServerDate(DateTime date, DateTime askedAt) override;

    void OnGainedFocus() override;
    void OnLostFocus() override {}

    // Resolved at once while a measurement runs, and as long as the server wants to be left alone.
    Promise<> SetNtpOffset();

private:
    static constexpr float FixedStep = 0.02f;
    Routine WaitForConnectionAndRetrySettingOffset();
    void OnMeasurementFailed(const std::exception_ptr& error);

    Frames& _frames;
    INetwork& _network;
    IPreferences& _preferences;
    Lazy<PromiseTimerRunner> _timers;
    Lazy<IInternetConnectivityService> _internetConnectivityService;

    TimeSpan _ntpUtcTimeOffset;
    bool _isOffsetOld = false;  // nothing has confirmed it since the last start
    bool _hasNtpOffset = false; // asked for since the start
    Owned<NtpClient> _client;
    bool _isSettingNtpOffset = false;
    bool _isWaitingForConnection = false;
    double _nextAttempt = 0; // in unscaled time
    double _silentUntil = 0; // as the server has asked

    const double _loadedAt;
    float _smoothDeltaTime = 0;
};

} // namespace Palvo
