#pragma once

#include "core/DateTime.h"
#include "core/Owner.h"
#include "ui/contracts/IInterstitialService.h"

#include <deque>

namespace Palvo {

class IRemoteSettings;
class ISettings;
class ISkinProvider;

// Shows the pictures in turn, each after some hours and some searches for an opponent. Skins that the player
// owns are not advertised.
class MatchmakingInterstitialService final : public IInterstitialService, private Owner {
public:
    MatchmakingInterstitialService(IRemoteSettings& remoteSettings,
                                   IInterstitialProvider& interstitialProvider, ISkinProvider& skinProvider,
                                   ISettings& settings);

    bool CanShowInterstitial() override;
    void IncrementTrigger() override;
    void ResetTrigger() override;
    Promise<Ref<InterstitialInfo>> GetInterstitial() override;

private:
    void SetupInterstitials();
    Promise<> Offer(const Ref<InterstitialInfo>& picture);

    IInterstitialProvider& _interstitialProvider;
    ISkinProvider& _skinProvider;
    ISettings& _settings;

    float _reShowDelay = 5; // hours
    int32_t _triggerAmount = 2;
    bool _isEnabledRemotely = true;
    Promise<> _hasLoadedInterstitials;
    std::deque<Ref<InterstitialInfo>> _interstitials;
    DateTime _lastShownInterstitial;
    int32_t _currentTriggerCount = 0;
};

} // namespace Palvo
