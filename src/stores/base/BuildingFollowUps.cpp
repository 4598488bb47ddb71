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
    if (info.UpdatedNextCitizenAvailableAt != DateTime::MinValue())
        _greatHallProvider.SetNextCitizenAvailableAt(info.UpdatedNextCitizenAvailableAt);
    if (info.UpdatedNextCitizenStartAt != DateTime::MinValue())
        _greatHallProvider.SetNextCitizenStartAt(info.UpdatedNextCitizenStartAt);
    if (info.UpdatedShopResetAt) _shopProvider.SetShopResetTime(*info.UpdatedShopResetAt);

    const ParcelBuilding& building = *info.UpdatedParcelBuilding;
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

void BuildingFollowUps::OnUpgrade(const ParcelBuildingUpdateInfo& info) {
    PlanRatePrompt(*info.UpdatedParcelBuilding);
    if (info.PreviousPlayableRadius && info.CurrentPlayableRadius)
        _playableRadius.SetBasePlayableRadius(*info.PreviousPlayableRadius, *info.CurrentPlayableRadius,
                                              info.UpdatedParcelBuilding->BuildingAvailableAt);
}

void BuildingFollowUps::OnFinish(const ParcelBuilding& building) {
    if (building.ParcelBuildingType != ParcelBuildingTypeEnum::CenterTower) return;
    // Taxes and citizens change its record as well, and it has had its level before.
    _greatHallProvider.GetGreatHallLevel().Then(this, [this, building](uint32_t before) {
        if (before < building.BuildingLevel) PlanRatePrompt(building);
    });
    _greatHallProvider.SetGreatHallLevel(building.BuildingLevel, building.BuildingAvailableAt);
}

// The game asks for a rating when the great hall has come to level 3, unless the player wants no such
// question.
void BuildingFollowUps::PlanRatePrompt(const ParcelBuilding& building) {
    if (building.ParcelBuildingType != ParcelBuildingTypeEnum::CenterTower || building.BuildingLevel != 3)
        return;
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
