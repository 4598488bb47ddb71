#include "foundation/time/EngineTime.h"

#include "core/Frames.h"
#include "core/Numbers.h"
#include "core/PromiseTimer.h"
#include "engine/contracts/INetwork.h"
#include "engine/contracts/IPreferences.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/IInternetConnectivityService.h"
#include "foundation/time/NtpClient.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

const std::string OffsetKey = "NtpUtcTimeOffset"; // in ticks
constexpr float SecondsBetweenAttempts = 5;
// For a server that asks to be left alone.
constexpr double SecondsOfSilence = 15 * 60;
constexpr float SecondsOfTimeout = 15;
constexpr double DoubtfulSeconds = 5; // an answer's date is right to a second, its way aside

float StartOfStep(double time, float step) { return float(std::floor(time / double(step)) * double(step)); }

} // namespace

EngineTime::EngineTime(Frames& frames, INetwork& network, IPreferences& preferences,
                       Lazy<PromiseTimerRunner> timers,
                       Lazy<IInternetConnectivityService> internetConnectivityService)
    : _frames(frames), _network(network), _preferences(preferences), _timers(std::move(timers)),
      _internetConnectivityService(std::move(internetConnectivityService)), _loadedAt(frames.Time()) {
    _frames.Tick(this, [this] { _smoothDeltaTime += (DeltaTime() - _smoothDeltaTime) / 5; });
    int64_t offset = 0;
    _isOffsetOld = TryParseNumber(preferences.GetString(OffsetKey, ""), offset);
    if (_isOffsetOld) _ntpUtcTimeOffset = TimeSpan(offset);
    SetNtpOffset().Catch(this, [](const std::exception&) {});
}

EngineTime::~EngineTime() = default;

float EngineTime::DeltaTime() { return _frames.DeltaTime(); }
float EngineTime::FixedTime() { return StartOfStep(_frames.Time(), FixedStep); }
float EngineTime::FixedUnscaledTime() { return StartOfStep(_frames.UnscaledTime(), FixedStep); }
int EngineTime::FrameCount() { return _frames.FrameCount(); }
float EngineTime::RealtimeSinceStartup() { return float(_frames.RealtimeSinceStartup()); }
float EngineTime::Time() { return float(_frames.Time()); }
float EngineTime::TimeScale() { return _frames.TimeScale(); }
void EngineTime::SetTimeScale(float scale) { _frames.SetTimeScale(scale); }
float EngineTime::TimeSinceLevelLoad() { return float(_frames.Time() - _loadedAt); }
float EngineTime::UnscaledDeltaTime() { return _frames.UnscaledDeltaTime(); }
float EngineTime::UnscaledTime() { return float(_frames.UnscaledTime()); }

DateTime EngineTime::NtpUtcTime() {
    if (!_hasNtpOffset && !_isSettingNtpOffset && _frames.UnscaledTime() >= _nextAttempt)
        SetNtpOffset().Catch(this, [](const std::exception&) {});
    return SystemUtcTime() + _ntpUtcTimeOffset;
}

// The server has written the date between the question and now. That may have been long ago, when the device
// has slept.
void EngineTime::NoteServerDate(DateTime date, DateTime askedAt) {
    const TimeSpan least = date - SystemUtcTime(), most = date - askedAt;
    if (least > most) return; // the clock was set back meanwhile
    _isOffsetOld = false;
    const TimeSpan offset = std::clamp(_ntpUtcTimeOffset, least, most);
    if (std::abs((offset - _ntpUtcTimeOffset).TotalSeconds()) > DoubtfulSeconds) _ntpUtcTimeOffset = offset;
}

Promise<> EngineTime::SetNtpOffset() {
    if (_isSettingNtpOffset || _frames.UnscaledTime() < _silentUntil) return Promise<>::Resolved();
    _isSettingNtpOffset = true;
    const Configuration& configuration = Configuration::CurConfig();
    return _network.LookUpHost(configuration.NtpServer)
        .Then(this,
              [](const std::vector<std::string>& addresses) {
                  if (addresses.empty()) throw Error("No valid ips");
                  return addresses.front();
              })
        .Catch(this, [&configuration](const std::exception&) { return configuration.NtpFallbackAddress; })
        .Then(this,
              [this, &configuration](const std::string& address) {
                  _client = MakeOwned<NtpClient>(address, configuration.NtpPort, _network, *_timers);
                  _client->SetTimeout(TimeSpan::FromSeconds(SecondsOfTimeout));
                  return _client->Connect().Then(this, [this] { return _client->GetCorrectionOffset(); });
              })
        .Then(this,
              [this](TimeSpan offset) {
                  _ntpUtcTimeOffset = offset;
                  _isOffsetOld = false;
                  _hasNtpOffset = true;
                  _preferences.SetString(OffsetKey, std::to_string(offset.Ticks()));
              })
        .Finally(this,
                 [this] {
                     _client.reset();
                     _isSettingNtpOffset = false;
                 })
        .Catch(this, [this](const std::exception_ptr& error) {
            OnMeasurementFailed(error);
            std::rethrow_exception(error);
        });
}

void EngineTime::OnMeasurementFailed(const std::exception_ptr& error) {
    _nextAttempt = _frames.UnscaledTime() + double(SecondsBetweenAttempts);
    if (std::exchange(_isOffsetOld, false))
        _ntpUtcTimeOffset = {}; // somebody may have set the device's clock since
    try {
        std::rethrow_exception(error);
    } catch (const NtpException& refusal) {
        if (refusal.IsKissOfDeath()) _silentUntil = _nextAttempt += SecondsOfSilence;
    } catch (const std::exception&) {
    }
}

void EngineTime::OnGainedFocus() {
    SetNtpOffset().Catch(this, [this](const std::exception&) {
        if (_isWaitingForConnection) return;
        _isWaitingForConnection = true;
        _frames.Run(this, WaitForConnectionAndRetrySettingOffset())
            .Catch(this, [](const std::exception&) {})
            .Then(this, [this] { _isWaitingForConnection = false; });
    });
}

Routine EngineTime::WaitForConnectionAndRetrySettingOffset() {
    for (bool isConnected = false; !isConnected;) {
        co_await Seconds{SecondsBetweenAttempts};
        isConnected = co_await _internetConnectivityService->CheckConnection();
    }
    co_await SetNtpOffset();
}

} // namespace Palvo
