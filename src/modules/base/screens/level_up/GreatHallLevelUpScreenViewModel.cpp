#include "modules/base/screens/level_up/GreatHallLevelUpScreenViewModel.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "foundation/contracts/ISettings.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IUpgradedBuildingsProvider.h"
#include "stores/base/IBaseProvider.h"

#include <algorithm>

namespace Palvo {

void GreatHallLevelUpScreenViewModel::Setup(BaseViewState exitIntent) {
    _exitIntent = exitIntent;
    uint32_t hall = 1;
    if (const Ref<IBase> base = _baseProvider.LoadedBase())
        for (const auto& [cell, building] : base->ParcelBuildings)
            if (building->ParcelBuildingType == ParcelBuildingTypeEnum::CenterTower)
                hall = std::max<uint32_t>(hall, building->BuildingLevel);
    SetGreatHallLevel(int(hall));

    const std::vector<UnlockedUpgradeBuilding> unlocked = _upgradedBuildingsProvider.SetUnlockedBuildings(0);
    const GreatHallLevelFanfare fanfare = _baseProvider.GetGreatHallLevelUpFanfare(int32_t(hall));
    OwnedRows<UnlockedTroopViewModel>::List troops;
    for (const TroopTypeEnum troop : fanfare.TroopsUnlocked)
        troops.push_back(MakeOwned<UnlockedTroopViewModel>(troop));
    UnlockedTroopList().Set(std::move(troops));

    OwnedRows<UnlockedBuildingViewModel>::List buildings;
    const auto add = [&](ParcelBuildingTypeEnum type, uint32_t otherwise) {
        const auto found = std::ranges::find_if(unlocked, [type](const UnlockedUpgradeBuilding& one) {
            return one.BuildingType->ParcelBuildingType == type && !one.IsBuildingCapacityIncrease;
        });
        const bool isKnown = found != unlocked.end();
        buildings.push_back(
            MakeOwned<UnlockedBuildingViewModel>(type, isKnown ? found->BuildingLevel : otherwise));
        buildings.back()->SetIsNewBuilding(isKnown && found->IsNewBuilding);
    };
    for (const ParcelBuildingTypeEnum type : fanfare.BuildingsUnlocked) add(type, 1);
    for (const ParcelBuildingTypeEnum type : fanfare.BuildingUpgradesUnlocked) add(type, hall);
    UnlockedBuildingList().Set(std::move(buildings));

    OwnedRows<BuildingCountsAddedViewModel>::List counts;
    for (const auto& [type, count] : fanfare.BuildingCountsAdded)
        counts.push_back(MakeOwned<BuildingCountsAddedViewModel>(count, type));
    BuildingCountsAddedList().Set(std::move(counts));
    _storage.SetGreatHallLevel(int32_t(hall));
}

void GreatHallLevelUpScreenViewModel::OnContinueButtonClicked() { _baseViewStateSignal.Fire(_exitIntent); }

} // namespace Palvo

#include "moc_GreatHallLevelUpScreenViewModel.cpp"
