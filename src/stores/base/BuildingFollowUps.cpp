#include "stores/base/BuildingFollowUps.h"

#include "api/records/army/Army.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "foundation/contracts/ISettings.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/shop/IShopProvider.h"

namespace Palvo {

void BuildingFollowUps::OnChange(const ParcelBuildingUpdateInfo& info) {
    const bool isNextCitizen = _greatHallProvider.SetNextCitizenStartAt(info.UpdatedNextCitizenStartAt);
    if (isNextCitizen && info.UpdatedNextCitizenAvailableAt != DateTime::MinValue())
        _greatHallProvider.SetNextCitizenAvailableAt(info.UpdatedNextCitizenAvailableAt);
    if (info.UpdatedShopResetAt) _shopProvider.SetShopResetTime(*info.UpdatedShopResetAt);

    const ParcelBuilding& building = *info.UpdatedParcelBuilding;
    if (building.ParcelBuildingType == ParcelBuildingTypeEnum::CenterTower) TakeGreatHall(info);
    if (building.ParcelBuildingType != ParcelBuildingTypeEnum::Barrack) return;
    PlayerBarrack barrack;
    barrack.BuildingId = building.BuildingId;
    barrack.LevelAvailableAt = building.BuildingAvailableAt;
    barrack.LevelStartAt = building.BuildingStartAt;
    barrack.BuildingLevel = building.BuildingLevel;
    barrack.BuildingSize = building.BuildingSize;
    barrack.LotId = building.LotId;
    barrack.Rotation = uint32_t(building.Rotation);
    _armyProvider.UpdateBarrack(std::make_shared<PlayerBarrack>(barrack));
}

// A new level comes with a wider reach, of which only the answer to the upgrade tells.
void BuildingFollowUps::TakeGreatHall(const ParcelBuildingUpdateInfo& info) {
    const ParcelBuilding& greatHall = *info.UpdatedParcelBuilding;
    const DateTime end = greatHall.BuildingAvailableAt;
    const bool isNews = _greatHallProvider.SetGreatHallLevel(greatHall.BuildingLevel, end);
    if (isNews) PlanRatePrompt(greatHall);
    if (info.PreviousPlayableRadius && info.CurrentPlayableRadius)
        _playableRadius.SetBasePlayableRadius(*info.PreviousPlayableRadius, *info.CurrentPlayableRadius, end);
    else if (isNews)
        _playableRadius.OnGreatHallChanged(end);
}

// The game asks for a rating when the great hall has come to level 3, unless the player wants no such
// question.
void BuildingFollowUps::PlanRatePrompt(const ParcelBuilding& building) {
    if (building.BuildingLevel != 3) return;
    try {
        if (_settings.RateGameAtTime() != DateTime::MaxValue())
            _settings.SetRateGameAtTime(building.BuildingAvailableAt);
    } catch (...) {
        Log::Exception(
            std::current_exception(),
            "BaseProviderBridge.UpgradeBuilding - Failed to update time to call the Review/Rate Screen "
            "when the great hall upgraded!");
    }
}

} // namespace Palvo
