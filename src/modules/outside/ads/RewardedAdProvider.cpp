#include "modules/outside/ads/RewardedAdProvider.h"

#include "core/PromiseTimer.h"
#include "foundation/AdCallbackConverter.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IJwtProvider.h"
#include "modules/outside/ads/IAdNetwork.h"
#include "protocol/messages/Shop.h"
#include "ui/contracts/ISoundService.h"

#include <algorithm>
#include <cmath>

namespace Palvo {

RewardedAdProvider::RewardedAdProvider(IApiClientPlayer& api, IAdNetwork& network, IJwtProvider& jwtProvider,
                                       ISoundService& soundService, GameStateSignal& gameState,
                                       PromiseTimerRunner& timers)
    : AdBonuses(api, timers), _network(network), _jwtProvider(jwtProvider), _soundService(soundService),
      _gameState(gameState) {
    network.OnLoaded.Subscribe(this, [this] { _retryAttempt = 0; });
    network.OnLoadFailed.Subscribe(this, [this] { LoadLater(); });
    network.OnDisplayFailed.Subscribe(this, [this] {
        LoadLater();
        End(std::make_exception_ptr(AdNotWatchedException()));
    });
    network.OnRewarded.Subscribe(this, [this] { _approvedVideo = true; });
    network.OnHidden.Subscribe(this, [this] {
        _network.Load();
        RaiseLogged("RewardedAdProvider.OnAdClosedHandler Invoke Failed!", OnAdClosedHandler);
        End(_approvedVideo ? nullptr : std::make_exception_ptr(AdClosedException()));
    });
}

void RewardedAdProvider::Initialize() { _network.Load(); }

void RewardedAdProvider::LoadLater() {
    ++_retryAttempt;
    _nextLoad.Renew();
    _timers.Wait(&_nextLoad, std::pow(1.25f, float(std::min(8, _retryAttempt)))).Then(this, [this] {
        _network.Load();
    });
}

Promise<bool> RewardedAdProvider::HasAdReady() {
    const bool isReady = _network.IsReady();
    if (!isReady) _network.Load();
    return Promise<bool>::Resolved(isReady);
}

PlayerPlace RewardedAdProvider::Here() const { return _gameState.Here(); }

Promise<> RewardedAdProvider::ShowAd(const std::string& adInstanceId, const PlayerPlace& asked) {
    if (_showing) return Promise<>::Rejected(Error("Can only show one ad at a time"));
    if (asked.IsLeft()) return Promise<>::Rejected(AdClosedException());
    if (!_network.IsReady()) {
        _network.Load();
        return Promise<>::Rejected(Error("Ad not ready!"));
    }
    const std::string payload =
        AdCallbackConverter::ToAdPayload({.PlayerId = _jwtProvider.PlayerId(), .AdInstanceId = adInstanceId});
    const Promise<> show;
    _showing = show;
    _approvedVideo = false;
    // The player's settings stay as they are: a game that dies now is not silent for ever.
    _soundService.SetMuted(true);
    _network.Show(payload);
    return show;
}

void RewardedAdProvider::End(const std::exception_ptr& failure) {
    if (!_showing) return;
    const Promise<> show = *std::exchange(_showing, std::nullopt);
    _soundService.SetMuted(false);
    if (failure)
        show.Reject(failure);
    else
        show.Resolve();
}

} // namespace Palvo
