#include "modules/outside/ads/LocalAdNetwork.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "core/Uri.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/Configuration.h"
#include "modules/outside/ads/AdVerification.h"
#include "modules/outside/ads/AdViewModel.h"
#include "stores/CommandNews.h"

namespace Palvo {
namespace {

constexpr float LongestConfirmation = 3; // seconds, for whoever has closed the ad

} // namespace

LocalAdNetwork::LocalAdNetwork(IHttpTransport& transport, AdVerification& verification, AdViewModel& page,
                               PromiseTimerRunner& timers)
    : _transport(transport), _verification(verification), _page(page), _timers(timers) {
    _page.OnClosed.Subscribe(this, [this] { Close(); });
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
        Confirm(payload).Then(this, [this, ad = _shown] {
            if (ad != _shown) return CommandNews::Instance().DoneAfterAll.Raise();
            Reward();
            if (!_page.GetIsActive()) Hide();
        });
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

// Whoever closes the ad finds that the server knows of it, unless there is no answer.
void LocalAdNetwork::Close() {
    if (!_isOver) return Hide();
    _timers.Wait(&_showing, LongestConfirmation).Then(&_showing, [this] {
        CommandNews::Instance().InDoubt.Raise();
        Hide();
    });
}

void LocalAdNetwork::Hide() {
    ++_shown;
    _showing.Renew();
    Reward();
    OnHidden.Raise();
}

} // namespace Palvo
