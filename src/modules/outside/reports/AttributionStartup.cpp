#include "modules/outside/reports/AttributionStartup.h"

#include "api/contracts/IApiClientLog.h"
#include "api/contracts/IRequestInfoService.h"
#include "api/records/ApiRoute.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/IDeepLinkService.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/outside/notifications/IPushKit.h"
#include "modules/outside/reports/IReportingKit.h"

namespace Palvo {

AttributionStartup::AttributionStartup(const Needs& needs) : _needs(needs) {
    _needs.LoginSignal.Subscribe(this, [this] {
        WaitForJwt().Then(this, [this] { _needs.Kit.SetPlayer(_needs.JwtProvider.PlayerId().value_or("")); });
    });
    _needs.LogoutSignal.Subscribe(this, [this] { _needs.Kit.SetPlayer(""); });
    _needs.Kit.OnDeferredDeepLink.Subscribe(
        this, [this](const std::string& link) { _needs.DeepLinks.ReceiveDeepLink(link); });
    _needs.Kit.OnAttributionChanged.Subscribe(this, [this](const IAttributionKit::Attribution& attribution) {
        WaitForJwt()
            .Then(this, [this, attribution] { return _needs.Api.Attributions.Post(attribution); })
            .Catch(this, [](const std::exception& error) {
                Log::Exception(error.what(), "Failed to report attribution");
            });
    });
}

void AttributionStartup::Initialize() {
    _needs.RequestInfo.GetBaseApiUri().Then(this, [this](const Ref<ApiRoute>& manifest) {
        if (_needs.JwtProvider.HasJwt()) _needs.Kit.SetPlayer(_needs.JwtProvider.PlayerId().value_or(""));
        _needs.Kit.Start(manifest->AttributionProduction);
        _needs.Kit.SetDeviceToken(_needs.Push.PushId());
        _needs.Push.OnPushIdChanged.Subscribe(
            this, [this](const std::string& pushId) { _needs.Kit.SetDeviceToken(pushId); });
        _needs.Log.OnEventLogged.Subscribe(this, [this](const std::string& name, const std::string& message) {
            if (name == AttributionEvents::LogName) _needs.Kit.Track(message);
        });
    });
}

Promise<> AttributionStartup::WaitForJwt() {
    return _needs.Timers.Until(this, [this] { return _needs.JwtProvider.HasJwt(); }).Then(this, [this] {
        return _needs.Timers.Wait(this, 0);
    });
}

void ReportedAttributionKit::Track(const std::string& eventToken) {
    _kit.Report(ReportKind::Attribution, {{"Event", eventToken}, {"PlayerId", _playerId}});
}

} // namespace Palvo
