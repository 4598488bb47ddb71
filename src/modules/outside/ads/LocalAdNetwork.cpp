#include "modules/outside/ads/LocalAdNetwork.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "core/Uri.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/Configuration.h"
#include "modules/outside/ads/AdVerification.h"
#include "modules/outside/ads/AdViewModel.h"

namespace Palvo {

LocalAdNetwork::LocalAdNetwork(IHttpTransport& transport, AdVerification& verification, AdViewModel& page,
                               PromiseTimerRunner& timers)
    : _transport(transport), _verification(verification), _page(page), _timers(timers) {
    _page.OnClosed.Subscribe(this, [this] { Hide(); });
}

void LocalAdNetwork::Load() {
    if (_isReady || _isLoading) return;
    _isLoading = true;
    _transport
        .Send({.Url = ResolveUri(Configuration::CurApiManifestUrl(), "../ads/next"), .TimeoutSeconds = 10})
        .Then(this, [this](const HttpResponse& answer) {
            _isLoading = false;
            _isReady = answer.IsSuccess();
            _willFail = answer.Body == "damaged";
            (_isReady ? OnLoaded : OnLoadFailed).Raise();
        });
}

void LocalAdNetwork::Show(const std::string& payload) {
    _isReady = false;
    if (_willFail) return OnDisplayFailed.Raise();
    _page.Start();
    _isOver = false;
    _timers.Wait(&_showing, AdViewModel::Length).Then(&_showing, [this, payload] {
        _isOver = true;
        // Whoever closes the ad finds that the server knows of it, unless there is no answer.
        Confirm(payload).Then(&_showing, [this] { Reward(); });
    });
}

Promise<> LocalAdNetwork::Confirm(const std::string& payload) {
    return _verification.Confirm(payload).Catch(this, [this, payload](const std::exception_ptr& error) {
        Log::Exception(error, "LocalAdNetwork - The server has not heard of the ad");
        return _timers.Wait(this, 3).Then(this, [this, payload] { return Confirm(payload); });
    });
}

void LocalAdNetwork::Reward() {
    if (!std::exchange(_isOver, false)) return;
    _page.SetIsWatched(true);
    OnRewarded.Raise();
}

void LocalAdNetwork::Hide() {
    _showing.Renew();
    Reward();
    OnHidden.Raise();
}

} // namespace Palvo
