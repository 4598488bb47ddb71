#include "modules/base/screens/upgrade/UpgradeProviderBridge.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IUpgradedBuildingsProvider.h"
#include "modules/base/screens/upgrade/UpgradeStatistics.h"
#include "modules/base/screens/upgrade/UpgradeViewModel.h"
#include "stores/Lists.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ResourceProductionInfo.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

#include <algorithm>

namespace Palvo {
namespace {

using Type = ParcelBuildingTypeEnum;

uint32_t GreatHallLevelFor(const ParcelBuilding& building, uint32_t level) {
    const uint32_t* required = building.UpgradeGHLevelRequired.Find(level);
    return required ? *required : 0;
}

template <class T, class Kind, class Amount>
void AddCost(std::vector<T>& sum, const ByLevel<std::vector<T>>& costs, uint32_t level, Kind T::*kind,
             Amount T::*amount) {
    const std::vector<T>* cost = costs.Find(level);
    if (!cost) return;
    for (const T& one : *cost) {
        T* present = FindBy(sum, kind, one.*kind);
        if (!present) {
            sum.emplace_back().*kind = one.*kind;
            present = &sum.back();
        }
        present->*amount += one.*amount;
    }
}

} // namespace

UpgradeProviderBridge::UpgradeProviderBridge(const Needs& needs) : _needs(needs) {
    needs.UpgradeSignal.Subscribe(this, &UpgradeProviderBridge::UpgradeBuilding);
    needs.ResourcesCollectedSignal.Subscribe(this, [this](ItemTypeEnum, const Buildings& parcelBuildings) {
        OnResourcesCollectedSignalReceived(parcelBuildings);
    });
    needs.PlayerInventory.OnResourceItemsChanged.Subscribe(this,
                                                           &UpgradeProviderBridge::UpdateEnableUpgradeButton);
    needs.PlayerInventory.OnInventoryItemsChanged.Subscribe(
        this, &UpgradeProviderBridge::UpdateEnableUpgradeButton);
}

void UpgradeProviderBridge::SetBuildingToUpgrade(const Ref<ParcelBuilding>& building) {
    _buildingToUpgrade = building;
    _previouslySelectedBuilding.reset(); // the player has chosen anew
}

// The level that the building has or, in the upgrade mode, would get.
uint32_t UpgradeProviderBridge::LevelToUse(const ParcelBuilding& building) const {
    return building.BuildingLevel - building.IsUpgrading() + _needs.UpgradeViewModel.GetIsUpgrading();
}

// One building

void UpgradeProviderBridge::Setup() {
    if (_previouslySelectedBuilding)
        _buildingToUpgrade = *std::exchange(_previouslySelectedBuilding, std::nullopt);
    if (!_buildingToUpgrade && !_buildingsToUpgrade.empty()) {
        Setup(Buildings(_buildingsToUpgrade)).Catch(this, [](const std::exception&) {}); // in the mode of now
        return;
    }
    if (!_buildingToUpgrade)
        return Log::Exception("UpgradeProviderBridge Setup being called but no building(s) selected??",
                              "UpgradeProviderBridge.Setup()");
    _buildingsToUpgrade.clear();
    try {
        ShowBuilding();
    } catch (const std::exception& error) {
        Log::Exception(std::string("Failed to setup upgrade provider: ") + error.what(),
                       "UpgradeProviderBridge.Setup()");
    }
}

void UpgradeProviderBridge::ShowBuilding() {
    _latest.Renew();
    const Ref<ParcelBuilding> building = _buildingToUpgrade;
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
    ShowCitizenTimer();

    _needs.UpgradeViewModel.SetCurrentLevel(int(building->BuildingLevel - building->IsUpgrading()));
    _needs.UpgradeViewModel.SetBuildingKind(int(building->ParcelBuildingType));
    _needs.UpgradeViewModel.SetSpecialDefenseEndAt(building->SpecialDefenseEndAt);
    const TimeSpan* time = building->BuildWaitTime.Find(level);
    _needs.UpgradeViewModel.SetTimeToBuild(time ? time->TotalSeconds() : 0);
    _needs.GreatHallProvider.GetGreatHallLevel().Then(&_latest, [this, building](uint32_t greatHallLevel) {
        CheckGreatHall(*building, greatHallLevel);
        SetUpgradeRequirements();
    });
    SetAdBoost();
}

void UpgradeProviderBridge::ShowCitizenTimer() {
    CitizenTimerViewModel& timer = *_needs.UpgradeViewModel.GetCitizenTimerSubViewModel();
    const bool isHouse = _buildingToUpgrade->ParcelBuildingType == Type::House;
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

void UpgradeProviderBridge::CheckGreatHall(const ParcelBuilding& building, uint32_t greatHallLevel) {
    const uint32_t required = GreatHallLevelFor(building, LevelToUse(building));
    _needs.UpgradeViewModel.SetGHUpgradeRequired(greatHallLevel < required);
    _needs.UpgradeViewModel.SetGHLevelRequired(int(required));
    _needs.UpgradeViewModel.SetIsMaxLevel(building.IsMaxLevel());
}

// A row of walls

Promise<> UpgradeProviderBridge::Setup(const Buildings& upgradeBuildings) {
    if (upgradeBuildings.empty()) return Promise<>::Rejected(Error("No buildings provider"));
    _latest.Renew();
    SetBuildingToUpgrade(nullptr);
    _buildingsToUpgrade = upgradeBuildings;
    _needs.UpgradeViewModel.SetGreatHallUpgrade(false);
    _needs.UpgradeViewModel.GetCitizenTimerSubViewModel()->SetShowCitizenTimerTab(false);
    _needs.UpgradeViewModel.SetBuildingKind(int(upgradeBuildings[0]->ParcelBuildingType));
    _needs.UpgradeViewModel.SetIsAdBoosted(false);
    return GetUpgradeValidBuildings(upgradeBuildings).Then(&_latest, [this](const Buildings& valid) {
        ShowRow(valid);
    });
}

Promise<UpgradeProviderBridge::Buildings>
UpgradeProviderBridge::GetUpgradeValidBuildings(const Buildings& upgradeBuildings) {
    return _needs.GreatHallProvider.GetGreatHallLevel().Then(this, [upgradeBuildings](
                                                                       uint32_t greatHallLevel) {
        Buildings valid = upgradeBuildings;
        std::erase_if(valid, [greatHallLevel](const Ref<ParcelBuilding>& wall) {
            return wall->IsMaxLevel() || GreatHallLevelFor(*wall, wall->BuildingLevel + 1) > greatHallLevel;
        });
        return valid;
    });
}

void UpgradeProviderBridge::ShowRow(const Buildings& valid) {
    _validBuildings = valid;
    const Ref<ParcelBuilding>& first = valid.empty() ? _buildingsToUpgrade[0] : valid[0];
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

UpgradeProviderBridge::Cost UpgradeProviderBridge::CalculateBuildingCost() const {
    Cost cost;
    for (const Ref<ParcelBuilding>& building :
         _buildingToUpgrade ? Buildings{_buildingToUpgrade} : _validBuildings) {
        const uint32_t level = building->BuildingLevel + 1;
        AddCost(cost.Resources, building->BuildCost, level, &Resource::ResourceType,
                &Resource::ResourceValue);
        AddCost(cost.Items, building->RequiredItems, level, &InventoryItem::ItemType, &InventoryItem::Count);
    }
    return cost;
}

void UpgradeProviderBridge::SetUpgradeRequirements() {
    const Cost cost = CalculateBuildingCost();
    OwnedRows<UpgradeRequirementViewModel>::List rows;
    const auto add = [&](auto type, auto amount) {
        rows.push_back(MakeOwned<UpgradeRequirementViewModel>(ItemTypeEnum(type), uint32_t(amount),
                                                              _needs.PlayerInventory));
    };
    for (const Resource& resource : cost.Resources) add(resource.ResourceType, resource.ResourceValue);
    for (const InventoryItem& item : cost.Items) add(item.ItemType, item.Count);
    _needs.UpgradeViewModel.UpgradeRequirementsList().Set(std::move(rows));
    UpdateEnableUpgradeButton();
}

void UpgradeProviderBridge::UpdateEnableUpgradeButton() {
    _latestPrice.Renew();
    const bool isChosen =
        _buildingToUpgrade ? _buildingToUpgrade->IsDoneBuilding() : !_validBuildings.empty();
    if (!isChosen || _needs.UpgradeViewModel.GetGHUpgradeRequired() ||
        _needs.UpgradeViewModel.GetIsMaxLevel())
        return _needs.UpgradeViewModel.SetCanPressUpgradeButton(false);
    const Cost cost = CalculateBuildingCost();
    All(std::vector{_needs.PlayerInventory.CanAfford(cost.Resources),
                    _needs.PlayerInventory.CanAfford(cost.Items)})
        .Catch(&_latestPrice, [](const std::exception&) { return std::vector{false}; })
        .Then(&_latestPrice, [this](const std::vector<bool>& canAfford) {
            _needs.UpgradeViewModel.SetCanPressUpgradeButton(std::ranges::all_of(canAfford, std::identity()));
        });
}

void UpgradeProviderBridge::SetAdBoost() {
    const ResourceItemTypeEnum resource = _buildingToUpgrade->GetProductionResourceItemType();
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

void UpgradeProviderBridge::UpgradeBuilding() {
    if (_buildingToUpgrade)
        UpgradeOne();
    else if (!_validBuildings.empty())
        UpgradeRow();
}

void UpgradeProviderBridge::UpgradeOne() {
    const GridPosition cell = _buildingToUpgrade->GridPos();
    _needs.BaseProvider.UpgradeBuilding(_buildingToUpgrade)
        .Then(this,
              [this, cell](const Ref<IBase>& base) {
                  IBaseBuildingController* controller = _needs.BaseViewer->TryGetBaseBuildingController(cell);
                  const Ref<ParcelBuilding>* upgraded = base->ParcelBuildings.Find(cell);
                  if (!controller || !upgraded)
                      return Log::Exception(
                          "Failed To Upgrade Building: Controller missing?!",
                          "BaseView UpgradeProviderBridge.UpgradeBuilding controller missing");
                  const Ref<ParcelBuilding> building = *upgraded;
                  if (_buildingToUpgrade && _buildingToUpgrade->BuildingId == building->BuildingId)
                      _buildingToUpgrade = building;
                  controller->SetParcelBuilding(building);
                  const Type type = building->ParcelBuildingType;
                  if (type == Type::CenterTower)
                      _needs.GreatHallProvider.SetGreatHallLevel(building->BuildingLevel,
                                                                 building->BuildingAvailableAt);
                  PlayConstructionSounds();
                  if (type == Type::CenterTower || type == Type::TrainingGround || type == Type::LumberMill ||
                      type == Type::StoneQuarry)
                      _needs.HideResourceCollectionBubbleSignal.Fire(building);
              })
        .Catch(this, [this](const std::exception_ptr& error) { TellOfFailure(error); });
}

void UpgradeProviderBridge::UpgradeRow() {
    std::vector<Resource> expectedTotalCost;
    for (const auto& row : _needs.UpgradeViewModel.UpgradeRequirementsList())
        expectedTotalCost.push_back(
            {ResourceItemTypeEnum(row->GetResourceType()), int32_t(row->GetRequiredAmount())});
    _needs.BaseProvider.UpgradeBuildings(_validBuildings, expectedTotalCost)
        .Then(this,
              [this, row = _validBuildings](const Ref<IBase>& base) {
                  Buildings upgraded;
                  for (const Ref<ParcelBuilding>& wall : row) {
                      IBaseBuildingController* controller =
                          _needs.BaseViewer->TryGetBaseBuildingController(wall->GridPos());
                      const Ref<ParcelBuilding>* now = base->ParcelBuildings.Find(wall->GridPos());
                      if (!controller || !now) continue;
                      upgraded.push_back(*now);
                      controller->SetParcelBuilding(upgraded.back());
                      PlayConstructionSounds();
                  }
                  // The player may have chosen something else meanwhile.
                  return _buildingToUpgrade || upgraded.empty() ? Promise<>::Resolved() : Setup(upgraded);
              })
        .Catch(this, [this](const std::exception_ptr& error) { TellOfFailure(error); });
}

void UpgradeProviderBridge::TellOfFailure(const std::exception_ptr& error) {
    Log::Exception("Failed To Upgrade Building: " + MessageOf(error),
                   "BaseView UpgradeProviderBridge.UpgradeBuilding failed");
    _needs.Notices->ShowReason(error);
}

void UpgradeProviderBridge::PlayConstructionSounds() {
    _needs.SoundProvider.SoundsEffects()
        .Then(this,
              [this](const Ref<SoundsEffects>& sounds) {
                  return _needs.SoundService.PlayEffect(sounds->ConstructionSounds);
              })
        .Then(this, [this](const Sound& sound) { return _needs.SoundService.FadeOut(sound, 1, 2.5f); })
        .Catch(this, [](const std::exception&) {});
}

void UpgradeProviderBridge::OnResourcesCollectedSignalReceived(const Buildings& parcelBuildings) {
    if (!_buildingToUpgrade) return;
    const auto collected = std::ranges::find(parcelBuildings, _buildingToUpgrade->BuildingId,
                                             [](const auto& building) { return building->BuildingId; });
    if (collected == parcelBuildings.end()) return;
    _buildingToUpgrade = *collected;
    Setup();
}

// While all builders are busy

void UpgradeProviderBridge::SetupBuildingToUpgrade() {
    if (_buildingToUpgrade || !_buildingsToUpgrade.empty()) _previouslySelectedBuilding = _buildingToUpgrade;
    _buildingToUpgrade = nullptr;
    for (const auto& [cell, building] : _needs.BaseProvider.LoadedBase()->ParcelBuildings)
        if (!building->IsDoneBuilding() &&
            (!_buildingToUpgrade || building->BuildingAvailableAt < _buildingToUpgrade->BuildingAvailableAt))
            _buildingToUpgrade = building;
}

void UpgradeProviderBridge::StartUpgradeOnPreviousBuilding() {
    if (!_buildingToUpgrade || !_previouslySelectedBuilding || !_buildingToUpgrade->IsDoneBuilding()) return;
    _buildingToUpgrade = *std::exchange(_previouslySelectedBuilding, std::nullopt);
    UpgradeBuilding();
}

void UpgradeProviderBridge::ResetUpgradingBuildings() {
    _buildingToUpgrade = nullptr;
    _previouslySelectedBuilding.reset();
}

} // namespace Palvo
