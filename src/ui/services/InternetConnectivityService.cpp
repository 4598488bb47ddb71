#include "ui/services/InternetConnectivityService.h"

#include "core/ITime.h"
#include "core/Log.h"
#include "core/Uri.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/Configuration.h"
#include "foundation/ReadJson.h"
#include "foundation/contracts/ServerInfo.h"
#include "foundation/downtime/ServerDowntimeInfoSignal.h"
#include "foundation/time/ServerDate.h"

#include <optional>

namespace Palvo {
namespace {

struct Announcement {
    std::string StartTime, EndTime, Message;
};

// Anything but an announcement, such as an error page, gives none.
std::optional<ServerDowntimeInfo> ReadDowntime(const std::string& body) {
    Announcement announced;
    try {
        ReadJson(body, announced);
    } catch (const std::exception&) {
        return {};
    }
    ServerDowntimeInfo info{.Message = announced.Message};
    if (!DateTime::TryParse(announced.StartTime, info.StartTime)) return {};
    if (!DateTime::TryParse(announced.EndTime, info.EndTime)) return {};
    if (info.EndTime <= info.StartTime) return {};
    return info;
}

} // namespace

InternetConnectivityService::InternetConnectivityService(ITime& time,
                                                         ServerDowntimeInfoSignal& serverDowntimeInfoSignal,
                                                         IHttpTransport& transport)
    : _time(time), _serverDowntimeInfoSignal(serverDowntimeInfoSignal), _transport(transport) {}

Promise<bool> InternetConnectivityService::CheckConnection() {
    Promise<bool> result;
    const auto ping = [this, result](float start) {
        return Ping()
            .Progress(this, [result, start](float value) { result.ReportProgress(start + value / 2); })
            .Then(this, [](bool isConnected) { return isConnected; }); // which has no progress of its own
    };
    result.Follow(ping(0).Then(this, [result, ping](bool isConnected) {
        result.ReportProgress(0.5f);
        return isConnected ? Promise<bool>::Resolved(true) : ping(0.5f);
    }));
    return result;
}

Promise<bool> InternetConnectivityService::Ping() {
    const Promise<HttpResponse> request =
        _transport.Send({.Url = ResolveUri(Configuration::CurApiManifestUrl(), "ping"), .TimeoutSeconds = 5});
    const Promise<bool> result =
        request.Then(this, [this, sentAt = _time.SystemUtcTime()](const HttpResponse& response) {
            const bool isOffline = response.End != HttpEnd::Finished;
            if (std::exchange(_isOffline, isOffline) && !isOffline) _transport.GiveUpSilent(SecondsToAnswer);
            if (isOffline) return false;
            const bool isPong = response.Body == "pong";
            const auto downtime = isPong ? std::nullopt : ReadDowntime(response.Body);
            // An error page or a login page of the network says nothing of the server.
            if (!isPong && !downtime) return false;
            NoteServerDate(_time, sentAt, response); // which tells whether it is down now
            _serverDowntimeInfoSignal.Fire(downtime ? &*downtime : nullptr);
            return true;
        });
    request.Progress(this, [result](float value) { result.ReportProgress(value); });
    return result;
}

void InternetConnectivityService::Tick() {
    if (!_hasSlowNetworkWarning) return;
    _slowNetworkWarningTimer -= _time.DeltaTime();
    if (_slowNetworkWarningTimer <= 0) SetHasSlowNetworkWarning(false);
}

void InternetConnectivityService::SetHasSlowNetworkWarning(bool hasSlowNetworkWarning) {
    const bool hasChanged = _hasSlowNetworkWarning != hasSlowNetworkWarning;
    _hasSlowNetworkWarning = hasSlowNetworkWarning;
    if (hasChanged)
        RaiseLogged("InternetConnectivityService.HasSlowNetworkWarning Set OnSlowNetworkWarningChanged event "
                    "invoke failed!",
                    OnSlowNetworkWarningChanged, hasSlowNetworkWarning);
    _slowNetworkWarningTimer = SecondsOfWarning;
}

} // namespace Palvo
