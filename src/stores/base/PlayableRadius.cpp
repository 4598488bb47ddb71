#include "stores/base/PlayableRadius.h"

#include "api/records/inventory/ResourceBoostItem.h"
#include "foundation/PalvoTime.h"

namespace Palvo {

Promise<double> PlayableRadius::Boosted(const double& radius) {
    return WhenSetup([this, &radius] {
        return _currentBoostItem ? _currentBoostItem->ApplyBoostToValue(radius) : radius;
    });
}

Promise<bool> PlayableRadius::GetPlayableRadiusAvailable() {
    return Promise<bool>::Resolved(_playableRadiusAvailableAt <= PalvoTime::UtcNow());
}

Promise<bool> PlayableRadius::IsBoosted() {
    return Promise<bool>::Resolved(_currentBoostItem && _currentBoostItem->IsBoostActive());
}

void PlayableRadius::SetBasePlayableRadius(double previousPlayableRadius, double currentPlayableRadius,
                                           DateTime playableRadiusAvailableAt) {
    const bool isKnown = _currentPlayableRadius == currentPlayableRadius &&
                         _playableRadiusAvailableAt == playableRadiusAvailableAt;
    _previousPlayableRadius = previousPlayableRadius;
    _currentPlayableRadius = currentPlayableRadius;
    _playableRadiusAvailableAt = playableRadiusAvailableAt;
    _isToCome = playableRadiusAvailableAt > PalvoTime::UtcNow();
    FinishSetup();
    if (!isKnown) Announce();
}

void PlayableRadius::SetPlayableRadiusBoost(const Ref<ResourceBoostItem>& resourceBoostItem) {
    _currentBoostItem = resourceBoostItem;
    Announce();
}

void PlayableRadius::Announce() {
    RaiseLogged("PlayableRadius.OnPlayableRadiusUpdated Invoke Failed", OnPlayableRadiusUpdated);
}

void PlayableRadius::Tick() {
    if (_currentBoostItem && !_currentBoostItem->IsBoostActive()) SetPlayableRadiusBoost(nullptr);
    if (!_isToCome || _playableRadiusAvailableAt > PalvoTime::UtcNow()) return;
    _isToCome = false;
    Announce();
}

} // namespace Palvo
