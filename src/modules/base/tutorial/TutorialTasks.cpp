#include "modules/base/tutorial/TutorialTasks.h"

#include "api/records/base/ParcelBase.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ITutorialProvider.h"
#include "modules/base/contracts/IConstructionService.h"
#include "modules/base/data/upgrades/PlannedUpgrade.h"
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "protocol/enumerations/Items.h"
#include "screens/speed_up/ISpeedUpService.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "stores/inventory/IPlayerInventory.h"

#include <algorithm>

namespace Palvo {
namespace {

// The end of what has just begun is not known yet: the answer that tells it is on its way.
bool IsSoon(DateTime date) {
    return date <= PalvoTime::UtcNow() + TimeSpan::FromMinutes(1) || date == DateTime::MaxValue();
}

std::vector<Ref<ParcelBuilding>> BuildingsOn(const Ref<IBase>& base) {
    std::vector<Ref<ParcelBuilding>> buildings;
    if (base)
        for (const auto& [cell, building] : base->ParcelBuildings) buildings.push_back(building);
    return buildings;
}

Promise<bool> Answer(bool canBeDone) { return Promise<bool>::Resolved(canBeDone); }

} // namespace

TutorialTasks::TutorialTasks(const Needs& needs) : _needs(needs) {
    const auto announce = [this] { OnChanged.Raise(); };
    needs.Bases.OnBuildingAdded.Subscribe(this, announce);
    needs.Bases.OnBuildingChanged.Subscribe(this, announce);
    needs.Inventory.OnResourceItemsChanged.Subscribe(this, announce);
    needs.Inventory.OnInventoryItemsChanged.Subscribe(this, announce);
    needs.Army.OnRecruitingBarrackUnitsChanged.Subscribe(this, announce);
}

bool TutorialTasks::IsBuilderFreeFor(Type type) const {
    std::vector<Ref<ParcelBuilding>> underWay = BuildingsOn(_needs.Bases.LoadedBase());
    std::erase_if(underWay, [](const auto& building) { return building->IsDoneBuilding(); });
    return _needs.Builders->CanConstruct(type) || underWay.empty() ||
           std::ranges::any_of(underWay,
                               [](const auto& building) { return IsSoon(building->BuildingAvailableAt); });
}

Promise<bool> TutorialTasks::CanBuildFirst(Type type) {
    const Ref<IBase> base = _needs.Bases.LoadedBase();
    BuildListEntryViewModel* entry = _needs.BuildMenu.Find(type);
    if (!base || FindBuilding(*base, type) || !entry || !IsBuilderFreeFor(type)) return Answer(false);
    return entry->CanHaveOneMore();
}

Promise<bool> TutorialTasks::CanUpgradeGreatHall() {
    const Ref<IBase> base = _needs.Bases.LoadedBase();
    const Ref<ParcelBuilding> hall = base ? FindBuilding(*base, Type::CenterTower) : nullptr;
    if (!hall || !hall->IsDoneBuilding() || hall->BuildingLevel >= GreatHallPastTutorials ||
        hall->IsMaxLevel() || !IsBuilderFreeFor(Type::CenterTower))
        return Answer(false);
    const UpgradeCost cost = CalculateBuildingCost({hall});
    return All<bool>({_needs.Inventory.CanAfford(cost.Resources), _needs.Inventory.CanAfford(cost.Items)})
        .Then(this, [](const std::vector<bool>& answers) { return std::ranges::count(answers, false) == 0; });
}

bool TutorialTasks::IsSoonDone(Type type) const {
    return std::ranges::any_of(BuildingsOn(_needs.Bases.LoadedBase()), [type](const auto& building) {
        return building->ParcelBuildingType == type && IsSoon(building->BuildingAvailableAt);
    });
}

Promise<bool> TutorialTasks::CanWaitFor(Type type) { return Answer(IsSoonDone(type)); }

Promise<bool> TutorialTasks::CanFinish(Type type) {
    if (IsSoonDone(type)) return Answer(true);
    const Ref<IBase> base = _needs.Bases.LoadedBase();
    const Ref<ParcelBuilding> building = base ? FindBuilding(*base, type) : nullptr;
    return building ? CanSpeedUp(SpeedupTargetTypeEnum::ParcelBuilding, building->BuildingAvailableAt)
                    : Answer(false);
}

Promise<bool> TutorialTasks::CanFinishTraining(DateTime end) {
    return IsSoon(end) ? Answer(true) : CanSpeedUp(SpeedupTargetTypeEnum::Troop, end);
}

// By what a newcomer is given for it.
Promise<bool> TutorialTasks::CanSpeedUp(SpeedupTargetTypeEnum target, DateTime end) {
    return _needs.SpeedUps->CanFinish(target, end, InventoryItemTypeEnum::SpeedupTimerUncommon);
}

} // namespace Palvo
