#include "screens/speed_up/SpeedUpService.h"

#include "api/contracts/IApiClientTile.h"
#include "api/records/army/Army.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/inventory/Inventory.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/ITutorialService.h"
#include "screens/Navigator.h"
#include "screens/army/IBarracksHandler.h"
#include "stores/Lists.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BaseTurns.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IShopProvider.h"

#include <algorithm>

namespace Palvo {

SpeedUpService::SpeedUpService(const Needs& needs)
    : _needs(needs), _runes(needs.TextProvider, needs.DialogService, needs.Navigator) {}

void SpeedUpService::Initialize() {
    _needs.PlayerInventory.GetAllInventoryItemStats()
        .Then(this,
              [this](const std::vector<Ref<InventoryItemStats>>& all) {
                  for (const Ref<InventoryItemStats>& item : all)
                      if (item->InventoryCategory == InventoryCategoryTypeEnum::SpeedupTimers &&
                          item->IsPurchasableForSingleUse)
                          _items[item->ItemType] = item;
              })
        .Catch(this,
               [](const std::exception& error) { Log::Exception(error, "SpeedUpService.Initialize()"); });
}

SpeedUpService::Answer SpeedUpService::SpeedUpBuildingUpgrade(bool isPurchasableForSingleUse,
                                                              const Ref<ParcelBuilding>& parcelBuilding,
                                                              InventoryItemTypeEnum itemType) {
    if (!MaySpeedUpBuildings()) return Answer::Rejected(Error("Already used speed up for barracks!"));
    if (!parcelBuilding) return Answer::Rejected(Error("There is no building to speed up"));
    return SpeedUp(isPurchasableForSingleUse, parcelBuilding, itemType);
}

bool SpeedUpService::MaySpeedUpBuildings() const {
    return !_needs.TutorialService.IsInTutorial() || !_alreadySpedUpBarracksInTutorial;
}

Promise<bool> SpeedUpService::CanFinish(SpeedupTargetTypeEnum target, DateTime end,
                                        InventoryItemTypeEnum itemType) {
    const auto item = _items.find(itemType);
    const bool isEnough = item != _items.end() && end - item->second->Duration <= PalvoTime::UtcNow() &&
                          (target != SpeedupTargetTypeEnum::ParcelBuilding || MaySpeedUpBuildings());
    return isEnough ? CanAfford(false, itemType) : Promise<bool>::Resolved(false);
}

SpeedUpService::Answer SpeedUpService::SpeedUpRecruitment(bool isPurchasableForSingleUse,
                                                          InventoryItemTypeEnum itemType) {
    return SpeedUp(isPurchasableForSingleUse, nullptr, itemType);
}

SpeedUpService::Answer SpeedUpService::SpeedUp(bool isPurchasableForSingleUse,
                                               const Ref<ParcelBuilding>& building,
                                               InventoryItemTypeEnum itemType) {
    const auto send = [this, isPurchasableForSingleUse, building, itemType](const Question&) {
        return CanAfford(isPurchasableForSingleUse, itemType)
            .Then(this, [this, isPurchasableForSingleUse, building, itemType](bool canAfford) {
                if (!canAfford) {
                    if (isPurchasableForSingleUse) _runes.Show();
                    throw Error("Cannot afford item");
                }
                if (!_items.contains(itemType))
                    throw Error("The duration for " + ToString(itemType) + " is unknown.");
                return Apply(isPurchasableForSingleUse, building, itemType);
            });
    };
    return _speedUps
        .RunNoting(
            this, "", [this, building] { return NoteEnds(building); }, send,
            [](const Question& findOut) { return findOut(); },
            (building ? building->BuildingId : "") + ToString(itemType))
        .Then(this,
              [this, building](const Ref<AppliedInventoryItem>& applied) {
                  _alreadySpedUpBarracksInTutorial = true;
                  try {
                      HandleAppliedInventoryItem(*applied, building);
                  } catch (const std::exception& error) {
                      Log::Exception(error, "SpeedUpService.HandleAppliedInventoryItem Failed!");
                  }
                  return applied;
              })
        .Catch(this, [this, building](const std::exception_ptr& error) {
            if (building || IsStillUnderWay(error)) return Answer::Rejected(error);
            return FetchArmy().Then(this, [error] { return Answer::Rejected(error); });
        });
}

// The barracks may show the recruits as soldiers already.
Promise<> SpeedUpService::FetchArmy() {
    return _needs.ArmyProvider.Setup().Catch(this, [](const std::exception&) {}).Then(this, [this] {
        _needs.BarracksHandler->TryRefreshBarracks();
    });
}

Promise<bool> SpeedUpService::CanAfford(bool isPurchasableForSingleUse,
                                        InventoryItemTypeEnum itemType) const {
    if (!isPurchasableForSingleUse)
        return _needs.PlayerInventory.CanAfford(std::vector<InventoryItem>{{itemType, 1}});
    const auto item = _items.find(itemType);
    return _needs.PlayerInventory.CanAfford(item == _items.end() ? std::vector<Resource>()
                                                                 : item->second->SingleUseCost);
}

SpeedUpService::Answer SpeedUpService::Apply(bool isPurchasableForSingleUse,
                                             const Ref<ParcelBuilding>& building,
                                             InventoryItemTypeEnum itemType) {
    ApplyInventoryItemArgs args;
    args.ItemType = ItemTypeEnum(itemType);
    args.IsPurchasingSingleUse = isPurchasableForSingleUse;
    args.SpeedupTargetType = building ? SpeedupTargetTypeEnum::ParcelBuilding : SpeedupTargetTypeEnum::Troop;
    if (!building) return _needs.PlayerInventory.ApplyInventoryItem(args);

    // It shows at once. Only the server's refusal takes it back.
    args.ParcelBuildingId = building->BuildingId;
    const DateTime before = building->BuildingAvailableAt;
    SetAvailableAt(building, before - _items.at(itemType)->Duration);
    return _needs.Turns
        .Take(this, {BaseTurns::Builders}, // who may be free for the next building then
              [this, args] { return _needs.PlayerInventory.ApplyInventoryItem(args); })
        .Then(this,
              [](const Ref<AppliedInventoryItem>& applied) {
                  if (!applied->UpdatedParcelBuilding)
                      throw UnreadableAnswerException("The answer lacks its building");
                  return applied;
              })
        .Catch(this, [this, building, before](const std::exception_ptr& error) {
            SetAvailableAt(building, before);
            return Answer::Rejected(error);
        });
}

Promise<SpeedUpService::Found>
SpeedUpService::FindSpedUp(const BaseInfo& place, const std::string& buildingId, DateTime doneBefore) {
    return _needs.TileApi->Parcel.Base.Get(place.TileX, place.TileY, place.ParcelID, place.BaseID)
        .Then(this, [=](const Ref<ParcelBase>& base) -> Found {
            for (const auto& [cell, building] : base->ParcelBuildings) {
                if (building->BuildingId != buildingId || building->BuildingAvailableAt >= doneBefore)
                    continue;
                const auto applied = std::make_shared<AppliedInventoryItem>();
                applied->UpdatedParcelBuilding = building;
                return applied;
            }
            return {};
        });
}

// Whoever is trained sooner than before. More may have joined them meanwhile.
Promise<SpeedUpService::Found> SpeedUpService::FindSpedUpTroops(const std::vector<BarrackUnit>& before) {
    const auto find = [before](const IArmyProvider::BarrackUnits& now) {
        const bool isSpedUp = std::ranges::any_of(now, [&](const Ref<BarrackUnit>& unit) {
            const BarrackUnit* recruit = FindBy(before, &BarrackUnit::Id, unit->Id);
            return recruit && !unit->Id.empty() && unit->AvailableAfter < recruit->AvailableAfter;
        });
        return isSpedUp ? Found(std::make_shared<AppliedInventoryItem>()) : Found();
    };
    return _needs.ArmyProvider.Setup()
        .Then(this, [this] { return _needs.ArmyProvider.GetRecruitingBarrackUnits(); })
        .Then(this, [this, find](const IArmyProvider::BarrackUnits& recruits) {
            if (const Found found = find(recruits)) return Promise<Found>::Resolved(found);
            return _needs.ArmyProvider.GetAvailableBarrackUnits().Then(this, find);
        });
}

Promise<SpeedUpService::Question> SpeedUpService::NoteEnds(const Ref<ParcelBuilding>& building) {
    if (building) {
        // The player may visit another base when it is asked for.
        const Ref<BaseInfo> place = _needs.BaseProvider.LoadedBaseInfo();
        return Promise<Question>::Resolved(
            Question([this, place, id = building->BuildingId, doneBefore = building->BuildingAvailableAt] {
                return FindSpedUp(*place, id, doneBefore).Then(this, [this](const Found& found) {
                    if (found) TakeBuilding((*found)->UpdatedParcelBuilding); // its page may still be open
                    return found;
                });
            }));
    }
    // Whoever is on the way home must not become a soldier first: a soldier's gold does not come back.
    return _needs.Timers.Until(this, [this] { return !_needs.ArmyProvider.Commands.HasAny(); })
        .Then(this, [this] { return _needs.ArmyProvider.GetRecruitingBarrackUnits(); })
        .Then(this, [this](const IArmyProvider::BarrackUnits& recruits) -> Question {
            std::vector<BarrackUnit> before;
            for (const Ref<BarrackUnit>& recruit : recruits) before.push_back(*recruit);
            return [this, before] { return FindSpedUpTroops(before); };
        });
}

void SpeedUpService::SetAvailableAt(const Ref<ParcelBuilding>& building, DateTime availableAt) {
    building->BuildingAvailableAt = availableAt;
    const Ref<IBase> base = _needs.BaseProvider.LoadedBase();
    const Ref<ParcelBuilding> shown = base ? FindBuilding(*base, building->BuildingId) : nullptr;
    if (!shown) return;
    shown->BuildingAvailableAt = availableAt;
    RaiseLogged("SpeedUpService.SpeedUp()", _needs.BaseProvider.OnBuildingChanged, shown);
    RaiseLogged("SpeedUpService.SpeedUp()", OnBuildingAvailableAtChanged, shown);
}

// What the server has answered

void SpeedUpService::HandleAppliedInventoryItem(const AppliedInventoryItem& applied,
                                                const Ref<ParcelBuilding>& building) {
    if (applied.UpdatedShopResetAt) _needs.ShopProvider.SetShopResetTime(*applied.UpdatedShopResetAt);
    const bool isNextCitizen =
        !applied.UpdatedNextCitizenStartAt ||
        _needs.GreatHallProvider.SetNextCitizenStartAt(*applied.UpdatedNextCitizenStartAt);
    if (isNextCitizen && applied.UpdatedCitizenAvailableAt)
        _needs.GreatHallProvider.SetNextCitizenAvailableAt(*applied.UpdatedCitizenAvailableAt);
    if (!building) return TakeTroops(applied);
    if (applied.UpdatedParcelBuilding) TakeBuilding(applied.UpdatedParcelBuilding);
}

void SpeedUpService::TakeBuilding(const Ref<ParcelBuilding>& updated) {
    ParcelBuildingUpdateInfo info;
    info.UpdatedParcelBuilding = updated;
    _needs.BaseProvider.UpdateBuildingInfo(info).Then(this, [this](const Ref<ParcelBuilding>& building) {
        RaiseLogged("SpeedUpService.HandleAppliedInventoryItem OnBuildingAvailableAtChanged Invoke Failed!",
                    OnBuildingAvailableAtChanged, building);
    });
}

void SpeedUpService::TakeTroops(const AppliedInventoryItem& applied) {
    // An empty list does not arrive at all: then everybody is ready.
    if (applied.TrainingTroopUnits || applied.AvailableTroopUnits)
        _needs.ArmyProvider.ReSetupRecruitingBarrackUnits(
            applied.TrainingTroopUnits.value_or(IArmyProvider::BarrackUnits()));
    if (applied.AvailableTroopUnits)
        _needs.ArmyProvider.ReSetupAvailableBarrackUnits(*applied.AvailableTroopUnits);
    _needs.BarracksHandler->TryRefreshBarracks();
}

} // namespace Palvo
