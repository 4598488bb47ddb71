#pragma once

#include "core/Lifecycle.h"
#include "stores/shop/AdBonuses.h"

#include <optional>

namespace Palvo {

class GameStateSignal;
class IAdNetwork;
class IJwtProvider;
class ISoundService;

// Ads of a network. The game is silent meanwhile.
class RewardedAdProvider final : public AdBonuses, public IInitializable {
public:
    RewardedAdProvider(IApiClientPlayer& api, IAdNetwork& network, IJwtProvider& jwtProvider,
                       ISoundService& soundService, GameStateSignal& gameState, PromiseTimerRunner& timers);

    void Initialize() override;
    Promise<bool> HasAdReady() override;
    PlayerPlace Here() const override;
    Promise<> ShowAd(const std::string& adInstanceId, const PlayerPlace& asked) override;

private:
    void LoadLater();
    void End(const std::exception_ptr& failure); // none: it was watched

    IAdNetwork& _network;
    IJwtProvider& _jwtProvider;
    ISoundService& _soundService;
    GameStateSignal& _gameState;
    std::optional<Promise<>> _showing;
    bool _approvedVideo = false;
    int _retryAttempt = 0;
    Scope _nextLoad;
};

} // namespace Palvo
