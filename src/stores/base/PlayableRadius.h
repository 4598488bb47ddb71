#pragma once

#include "core/Lifecycle.h"
#include "stores/Store.h"
#include "stores/base/IPlayableRadius.h"

namespace Palvo {

struct IApiClientPlayer;

class PlayableRadius final : public IPlayableRadius, public ITickable, private Store {
public:
    PlayableRadius(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    Promise<double> GetPlayableRadius() override { return Boosted(_currentPlayableRadius); }
    Promise<double> GetPreviousPlayableRadius() override { return Boosted(_previousPlayableRadius); }
    Promise<bool> GetPlayableRadiusAvailable() override;
    void SetBasePlayableRadius(double previousPlayableRadius, double currentPlayableRadius,
                               DateTime playableRadiusAvailableAt) override;
    void OnGreatHallChanged(DateTime levelAvailableAt) override;
    void SetPlayableRadiusBoost(const Ref<ResourceBoostItem>& resourceBoostItem) override;
    Promise<bool> IsBoosted() override;
    void Tick() override; // drops the boost when it has ended, and tells when the current radius applies

private:
    Promise<double> Boosted(const double& radius);
    void Announce();

    IApiClientPlayer& _api;
    double _previousPlayableRadius = 0;
    double _currentPlayableRadius = 0;
    DateTime _playableRadiusAvailableAt;
    bool _isToCome = false; // the current radius
    Ref<ResourceBoostItem> _currentBoostItem;
};

} // namespace Palvo
