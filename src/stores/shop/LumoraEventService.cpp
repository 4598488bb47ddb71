#include "stores/shop/LumoraEventService.h"

#include "api/contracts/ILumoraApiClient.h"
#include "core/Guid.h"
#include "core/ITime.h"
#include "engine/contracts/IApplication.h"
#include "engine/contracts/ISystemInfo.h"
#include "stores/shop/ILumoraProvider.h"

namespace Palvo {
namespace {

constexpr double QuietSeconds = 5;

} // namespace

LumoraEventService::LumoraEventService(ILumoraApiClient& api, ILumoraProvider& lumoraProvider, ITime& time,
                                       IApplication& application, ISystemInfo& systemInfo)
    : _api(api), _lumoraProvider(lumoraProvider), _time(time), _guid(NewGuid()) {
    _lumoraDevice.AppVersion = application.Version();
    _lumoraDevice.DeviceId = systemInfo.DeviceUniqueIdentifier();
    _lumoraDevice.Model = systemInfo.DeviceModel();
    _lumoraDevice.OSVersion = systemInfo.OperatingSystem();
}

Promise<> LumoraEventService::Log(const LumoraEvent& lumoraEvent) {
    _lumoraEvents.push_back(lumoraEvent);
    _eventLastReceived = _time.NtpUtcTime();
    return Promise<>::Resolved();
}

void LumoraEventService::Tick() {
    if (!_lumoraEvents.empty() &&
        _eventLastReceived + TimeSpan::FromSeconds(QuietSeconds) < _time.NtpUtcTime())
        Flush();
}

void LumoraEventService::OnLostFocus() {
    if (!_lumoraEvents.empty()) Flush();
}

// A batch that cannot be sent is lost.
void LumoraEventService::Flush() {
    _lumoraProvider.GetLumoraUserIdentification()
        .Catch(this, [](const std::exception&) { return std::string(); })
        .Then(this,
              [this, events = std::exchange(_lumoraEvents, {})](const std::string& gamerId) {
                  return _api.Events.Post({.GamerID = gamerId,
                                           .SessionID = _guid,
                                           .LumoraDevice = _lumoraDevice,
                                           .LumoraEvents = events});
              })
        .Catch(this, [](const std::exception&) {});
}

} // namespace Palvo
