#pragma once

#include "core/Lifecycle.h"
#include "stores/shop/AdBonuses.h"

#include <optional>

namespace Palvo {

class IAdNetwork;
class IJwtProvider;
class ISoundService;

// Ads of a network. The game is silent meanwhile.
class RewardedAdProvider final : public AdBonuses, public IInitializable {
public:
    RewardedAdProvider(IApiClientPlayer& api, IAdNetwork& network, IJwtProvider& jwtProvider,
                       ISoundService& soundService, PromiseTimerRunner& timers);

    void Initialize() override;
    Promise<bool> HasAdReady() override;
    Promise<> ShowAd(const std::string& adInstanceId) override;

private:
    void LoadLater();
    void End(const std::exception_ptr& failure); // none: it was watched

    IAdNetwork& _network;
    IJwtProvider& _jwtProvider;
    ISoundService& _soundService;
    std::optional<Promise<>> _showing;
    bool _approvedVideo = false;
    int _retryAttempt = 0;
    Scope _nextLoad;
};

} // namespace Palvo
