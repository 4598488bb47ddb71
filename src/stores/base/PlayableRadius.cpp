#include "stores/base/PlayableRadius.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/player/Player.h"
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
    // An answer may be an older one.
    const bool isNews = currentPlayableRadius > _currentPlayableRadius ||
                        (currentPlayableRadius == _currentPlayableRadius &&
                         playableRadiusAvailableAt < _playableRadiusAvailableAt);
    if (isNews) {
        _previousPlayableRadius = previousPlayableRadius;
        _currentPlayableRadius = currentPlayableRadius;
        _playableRadiusAvailableAt = playableRadiusAvailableAt;
        _isToCome = playableRadiusAvailableAt > PalvoTime::UtcNow();
    }
    FinishSetup();
    if (isNews) Announce();
}

void PlayableRadius::OnGreatHallChanged(DateTime levelAvailableAt) {
    if (_isToCome)
        return SetBasePlayableRadius(_previousPlayableRadius, _currentPlayableRadius, levelAvailableAt);
    Reload([this] { return _api.Get(); },
           [this](const Ref<PlayerRetrieve>& player) {
               const PlayerInfo& info = *player->PlayerInfo;
               SetBasePlayableRadius(info.PreviousPlayableRadius, info.CurrentPlayableRadius,
                                     info.RadiusAvailableAt);
           });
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
