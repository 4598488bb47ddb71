#include "modules/base/screens/upgrade/UpgradeProviderBridge.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/ConstructionSound.h"
#include "modules/base/contracts/IUpgradedBuildingsProvider.h"
#include "modules/base/screens/upgrade/UpgradeStatistics.h"
#include "modules/base/screens/upgrade/UpgradeViewModel.h"
#include "stores/Lists.h"
#include "stores/PaidCommand.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ResourceProductionInfo.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

using Type = ParcelBuildingTypeEnum;

uint32_t GreatHallLevelFor(const ParcelBuilding& building, uint32_t level) {
    const uint32_t* required = building.UpgradeGHLevelRequired.Find(level);
    return required ? *required : 0;
}

} // namespace

UpgradeProviderBridge::UpgradeProviderBridge(const Needs& needs) : _needs(needs) {
    needs.UpgradeSignal.Subscribe(this, &UpgradeProviderBridge::Start);
    needs.BaseProvider.OnBuildingChanged.Subscribe(this, &UpgradeProviderBridge::Replace);
    needs.ResourcesCollectedSignal.Subscribe(this, [this](ItemTypeEnum, const Buildings& collected) {
        const Ref<ParcelBuilding> building = _previouslySelected ? nullptr : BuildingToUpgrade();
        if (building && FindBy(collected, &ParcelBuilding::BuildingId, building->BuildingId)) Setup();
    });
    needs.PlayerProduction.OnResourceProductionChanged.Subscribe(this, [this] {
        // The boost that is on show may have ended.
        if (_needs.UpgradeViewModel.GetIsAdBoosted() && !_previouslySelected && BuildingToUpgrade()) Setup();
    });
    needs.PlayerInventory.OnResourceItemsChanged.Subscribe(this,
                                                           &UpgradeProviderBridge::UpdateEnableUpgradeButton);
    needs.PlayerInventory.OnInventoryItemsChanged.Subscribe(
        this, &UpgradeProviderBridge::UpdateEnableUpgradeButton);
}

void UpgradeProviderBridge::Choose(const Buildings& buildings) {
    _latest.Renew();
    _upgrade = std::make_shared<PlannedUpgrade>(PlannedUpgrade{buildings, buildings, {}});
    // It has no price yet: that of the last one must neither be shown nor be paid.
    _needs.UpgradeViewModel.UpgradeRequirementsList().Clear();
    UpdateEnableUpgradeButton();
}

Ref<ParcelBuilding> UpgradeProviderBridge::BuildingToUpgrade() {
    return _upgrade->Chosen.size() == 1 ? _upgrade->Chosen[0] : nullptr;
}

void UpgradeProviderBridge::SetBuildingToUpgrade(const Ref<ParcelBuilding>& building) {
    ResetUpgradingBuildings(); // the player has chosen anew
    if (building) Choose({building});
}

void UpgradeProviderBridge::Replace(const Ref<ParcelBuilding>& building) {
    for (const Ref<PlannedUpgrade>& upgrade : {_upgrade, _previouslySelected})
        if (upgrade)
            for (Buildings* buildings : {&upgrade->Chosen, &upgrade->Buildings})
                if (auto* known = FindBy(*buildings, &ParcelBuilding::BuildingId, building->BuildingId))
                    *known = building;
    if (_previouslySelected || !FindBy(_upgrade->Chosen, &ParcelBuilding::BuildingId, building->BuildingId))
        return;
    Refresh();
}

void UpgradeProviderBridge::Refresh() {
    // The page may have been opened while an earlier upgrade was on its way.
    const bool isOutdated = !_upgrade->Levels.empty() && _upgrade->Levels != _upgrade->LevelsNow();
    if (isOutdated && !_upgrade->IsUnderWay())
        Setup();
    else
        UpdateEnableUpgradeButton();
}

// The level that the building has or, in the upgrade mode, would get.
uint32_t UpgradeProviderBridge::LevelToUse(const ParcelBuilding& building) const {
    return building.BuildingLevel - building.IsUpgrading() + _needs.UpgradeViewModel.GetIsUpgrading();
}

// One building

void UpgradeProviderBridge::Setup() {
    if (_previouslySelected) _upgrade = std::exchange(_previouslySelected, nullptr);
    if (_upgrade->IsRow()) {
        Setup(Buildings(_upgrade->Chosen)).Catch(this, [](const std::exception&) {}); // in the mode of now
        return;
    }
    const Ref<ParcelBuilding> building = BuildingToUpgrade();
    if (!building)
        return Log::Exception("UpgradeProviderBridge Setup being called but no building(s) selected??",
                              "UpgradeProviderBridge.Setup()");
    try {
        ShowBuilding(building);
    } catch (const std::exception& error) {
        Log::Exception(std::string("Failed to setup upgrade provider: ") + error.what(),
                       "UpgradeProviderBridge.Setup()");
    }
}

void UpgradeProviderBridge::ShowBuilding(const Ref<ParcelBuilding>& building) {
    _latest.Renew();
    const uint32_t level = LevelToUse(*building);
    _needs.UpgradeViewModel.SetIsUpgradingAssortedMultiSelectedWalls(false);
    _needs.UpgradeViewModel.SetBuildingCount(1);
    _needs.UpgradeViewModel.SetGreatHallUpgrade(building->ParcelBuildingType == Type::CenterTower);
    OwnedRows<UnlockedUpgradeBuildingViewModel>::List unlocked;
    if (_needs.UpgradeViewModel.GetShowNewBuildings())
        for (const UnlockedUpgradeBuilding& one : _needs.UpgradedBuildingsProvider.SetUnlockedBuildings(1))
            unlocked.push_back(MakeOwned<UnlockedUpgradeBuildingViewModel>(one));
    _needs.UpgradeViewModel.UnlockedUpgradeBuildingsList().Set(std::move(unlocked));
    _needs.Statistics.Show(building, level);
    ShowCitizenTimer(*building);

    _needs.UpgradeViewModel.SetCurrentLevel(int(building->BuildingLevel - building->IsUpgrading()));
    _needs.UpgradeViewModel.SetBuildingKind(int(building->ParcelBuildingType));
    _needs.UpgradeViewModel.SetSpecialDefenseEndAt(building->SpecialDefenseEndAt);
    const TimeSpan* time = building->BuildWaitTime.Find(level);
    _needs.UpgradeViewModel.SetTimeToBuild(time ? time->TotalSeconds() : 0);
    _needs.GreatHallProvider.GetGreatHallLevel().Then(&_latest, [this, building](uint32_t greatHallLevel) {
        const uint32_t required = GreatHallLevelFor(*building, LevelToUse(*building));
        _needs.UpgradeViewModel.SetGHUpgradeRequired(greatHallLevel < required);
        _needs.UpgradeViewModel.SetGHLevelRequired(int(required));
        _needs.UpgradeViewModel.SetIsMaxLevel(building->IsMaxLevel());
        SetUpgradeRequirements();
    });
    SetAdBoost(*building);
}

void UpgradeProviderBridge::ShowCitizenTimer(const ParcelBuilding& building) {
    CitizenTimerViewModel& timer = *_needs.UpgradeViewModel.GetCitizenTimerSubViewModel();
    const bool isHouse = building.ParcelBuildingType == Type::House;
    timer.SetShowCitizenTimerTab(isHouse);
    if (!isHouse) return;
    _needs.PlayerInventory.GetResourceItem(ResourceItemTypeEnum::Citizen)
        .Then(&_latest,
              [this](const Resource& citizens) {
                  return citizens.ResourceValue >= citizens.ResourceMaxCapacity
                             ? Promise<DateTime>::Resolved(DateTime::MaxValue())
                             : _needs.GreatHallProvider.GetNextCitizenAvailableAt();
              })
        .Then(
            &_latest, [&timer](DateTime next) { timer.SetNextAvailableTime(next); },
            [](const std::exception& error) {
                Log::Exception(error.what(), "UpgradeProviderBridge Setup GetNextCitizenAvailableAt Failed!");
            });
}

// A row of walls

Promise<> UpgradeProviderBridge::Setup(const Buildings& upgradeBuildings) {
    if (upgradeBuildings.empty()) return Promise<>::Rejected(Error("No buildings provider"));
    ResetUpgradingBuildings();
    Choose(upgradeBuildings);
    _needs.UpgradeViewModel.SetGreatHallUpgrade(false);
    _needs.UpgradeViewModel.GetCitizenTimerSubViewModel()->SetShowCitizenTimerTab(false);
    _needs.UpgradeViewModel.SetBuildingKind(int(upgradeBuildings[0]->ParcelBuildingType));
    _needs.UpgradeViewModel.SetIsAdBoosted(false);
    return _needs.GreatHallProvider.GetGreatHallLevel().Then(&_latest, [this](uint32_t greatHallLevel) {
        std::erase_if(_upgrade->Buildings, [greatHallLevel](const Ref<ParcelBuilding>& wall) {
            return wall->IsMaxLevel() || GreatHallLevelFor(*wall, wall->BuildingLevel + 1) > greatHallLevel;
        });
        ShowRow();
    });
}

void UpgradeProviderBridge::ShowRow() {
    const Buildings& valid = _upgrade->Buildings;
    const Ref<ParcelBuilding>& first = valid.empty() ? _upgrade->Chosen[0] : valid[0];
    const bool isAssorted = std::ranges::any_of(valid, [&first](const Ref<ParcelBuilding>& wall) {
        return wall->BuildingLevel != first->BuildingLevel;
    });
    _needs.UpgradeViewModel.SetIsUpgradingAssortedMultiSelectedWalls(isAssorted);
    _needs.UpgradeViewModel.SetBuildingCount(int(valid.size()));
    _needs.UpgradeViewModel.SetIsMaxLevel(first->IsMaxLevel());
    _needs.UpgradeViewModel.SetGHUpgradeRequired(valid.empty() && !first->IsMaxLevel());
    _needs.UpgradeViewModel.SetGHLevelRequired(int(GreatHallLevelFor(*first, first->BuildingLevel + 1)));
    if (isAssorted) {
        _needs.Statistics.Clear();
        _needs.UpgradeViewModel.SetTimeToBuild(0);
    } else {
        const uint32_t level = LevelToUse(*first);
        const TimeSpan* time = first->BuildWaitTime.Find(level);
        _needs.UpgradeViewModel.SetTimeToBuild(time ? time->TotalSeconds() : 0);
        _needs.UpgradeViewModel.SetCurrentLevel(int(first->BuildingLevel));
        _needs.Statistics.Show(first, level);
    }
    SetUpgradeRequirements();
}

// The price

void UpgradeProviderBridge::SetUpgradeRequirements() {
    _upgrade->Cost = CalculateBuildingCost(_upgrade->Buildings);
    _upgrade->Levels = _upgrade->LevelsNow();
    _needs.UpgradeViewModel.Upgrade = _upgrade;
    OwnedRows<UpgradeRequirementViewModel>::List rows;
    const auto add = [&](auto type, auto amount) {
        rows.push_back(MakeOwned<UpgradeRequirementViewModel>(ItemTypeEnum(type), uint32_t(amount),
                                                              _needs.PlayerInventory));
    };
    for (const Resource& resource : _upgrade->Cost.Resources)
        add(resource.ResourceType, resource.ResourceValue);
    for (const InventoryItem& item : _upgrade->Cost.Items) add(item.ItemType, item.Count);
    _needs.UpgradeViewModel.UpgradeRequirementsList().Set(std::move(rows));
    UpdateEnableUpgradeButton();
}

void UpgradeProviderBridge::UpdateEnableUpgradeButton() {
    _latestPrice.Renew();
    if (_upgrade->IsUnderWay()) // it may end while the page is open
        _needs.Timers.While(&_latestPrice, [upgrade = _upgrade] { return upgrade->IsUnderWay(); })
            .Then(&_latestPrice, [this] {
                if (!_upgrade->Levels.empty()) Setup();
            });
    if (_upgrade->Levels.empty() || _upgrade->Buildings.empty() || _upgrade->IsUnderWay() ||
        _needs.UpgradeViewModel.GetGHUpgradeRequired() || _needs.UpgradeViewModel.GetIsMaxLevel())
        return _needs.UpgradeViewModel.SetCanPressUpgradeButton(false);
    All(std::vector{_needs.PlayerInventory.CanAfford(_upgrade->Cost.Resources),
                    _needs.PlayerInventory.CanAfford(_upgrade->Cost.Items)})
        .Catch(&_latestPrice, [](const std::exception&) { return std::vector{false}; })
        .Then(&_latestPrice, [this](const std::vector<bool>& canAfford) {
            _needs.UpgradeViewModel.SetCanPressUpgradeButton(std::ranges::all_of(canAfford, std::identity()));
        });
}

void UpgradeProviderBridge::SetAdBoost(const ParcelBuilding& building) {
    const ResourceItemTypeEnum resource = building.GetProductionResourceItemType();
    _needs.UpgradeViewModel.SetIsAdBoosted(false);
    if (resource == ResourceItemTypeEnum::None) return;
    _needs.PlayerProduction.GetProductionInfo(resource)
        .Then(&_latest,
              [this](const Ref<ResourceProductionInfo>& info) {
                  _needs.UpgradeViewModel.SetIsAdBoosted(info->IsAdBoosted);
                  _needs.UpgradeViewModel.SetAdBoostEndsAt(info->AdBoostEndsAt);
              })
        .Catch(&_latest, [](const std::exception&) {});
}

// The upgrade

void UpgradeProviderBridge::Start(const Ref<PlannedUpgrade>& upgrade) {
    // What has been upgraded meanwhile would cost more than the player has seen.
    if (upgrade->Buildings.empty() || upgrade->Levels != upgrade->LevelsNow()) return;
    (upgrade->IsRow() ? _needs.BaseProvider.UpgradeBuildings(upgrade->Buildings, upgrade->Cost.Total())
                      : _needs.BaseProvider.UpgradeBuilding(upgrade->Buildings[0]))
        .Then(this,
              [this, upgrade](const Ref<IBase>& base) {
                  for (const Ref<ParcelBuilding>& before : upgrade->Buildings) {
                      const Ref<ParcelBuilding> building = FindBuilding(*base, before->BuildingId);
                      if (!building) continue; // the player has gone elsewhere
                      PlayConstructionSound(this, _needs.SoundProvider, _needs.SoundService);
                      _needs.HideResourceCollectionBubbleSignal.Fire(building);
                  }
                  // The player may have chosen something else meanwhile.
                  return upgrade->IsRow() && upgrade == _upgrade ? Setup(Buildings(upgrade->Chosen))
                                                                 : Promise<>::Resolved();
              })
        .Catch(this, [](const StillUnderWayException&) {})
        .Catch(this, [this](const std::exception_ptr& error) {
            Log::Exception("Failed To Upgrade Building: " + MessageOf(error),
                           "BaseView UpgradeProviderBridge.UpgradeBuilding failed");
            _needs.Notices->ShowReason(error);
        });
}

// While all builders are busy

void UpgradeProviderBridge::SetupBuildingToUpgrade() {
    if (!_upgrade->Chosen.empty()) _previouslySelected = _upgrade;
    Ref<ParcelBuilding> first;
    for (const auto& [cell, building] : _needs.BaseProvider.LoadedBase()->ParcelBuildings)
        if (!building->IsDoneBuilding() &&
            (!first || building->BuildingAvailableAt < first->BuildingAvailableAt))
            first = building;
    Choose(first ? Buildings{first} : Buildings());
}

void UpgradeProviderBridge::StartUpgradeOnPreviousBuilding() {
    const Ref<ParcelBuilding> building = BuildingToUpgrade();
    if (!building || !_previouslySelected || !building->IsDoneBuilding()) return;
    _upgrade = std::exchange(_previouslySelected, nullptr);
    UpgradeBuilding();
}

void UpgradeProviderBridge::ResetUpgradingBuildings() {
    Choose({});
    _previouslySelected = nullptr;
}

} // namespace Palvo
