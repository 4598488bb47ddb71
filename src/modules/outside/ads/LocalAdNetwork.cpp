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
    _timers.Wait(&_showing, AdViewModel::Length).Then(&_showing, [this, payload] {
        // Whoever closes the ad finds that the server knows of it.
        _verification.Confirm(payload)
            .Catch(this,
                   [](const std::exception_ptr& error) {
                       Log::Exception(error, "LocalAdNetwork - The server has not heard of the ad");
                   })
            .Then(&_showing, [this] {
                _page.SetIsWatched(true);
                OnRewarded.Raise();
            });
    });
}

void LocalAdNetwork::Hide() {
    _showing.Renew();
    OnHidden.Raise();
}

} // namespace Palvo
