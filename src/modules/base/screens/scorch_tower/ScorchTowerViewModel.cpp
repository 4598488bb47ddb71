#include "modules/base/screens/scorch_tower/ScorchTowerViewModel.h"

#include "api/records/base/ParcelBuilding.h"
#include "api/records/shop/Ads.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "screens/shop/ReadyAd.h"
#include "stores/Lists.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {
namespace {

const TimeSpan MostToRefill = TimeSpan::FromMinutes(47 * 60 + 50);

} // namespace

ScorchTowerViewModel::ScorchTowerViewModel(const Needs& needs) : _needs(needs) {
    needs.BaseProvider.OnBuildingUpdated.Subscribe(this, [this](const Ref<ParcelBuilding>& building) {
        if (_tower && building->BuildingId == _tower->BuildingId) ShowTower(building);
    });
    needs.Inventory.OnInventoryItemsChanged.Subscribe(this, &ScorchTowerViewModel::CountLogs);
}

void ScorchTowerViewModel::OnOpened(std::string_view previous) {
    _exit = previous == "EditingBase" ? BaseViewState::EditingBase : BaseViewState::PlayerBaseView;
    Load();
}

void ScorchTowerViewModel::Load() {
    const Ref<IBase> base = _needs.BaseProvider.LoadedBase();
    if (base && _selected) ShowTower(FindBuilding(*base, _selected->BuildingId));
    _needs.Ads.GetAdBonusTypeStats(AdTypeEnum::EnableBonfire)
        .Then(this,
              [this](const AdBonusTypeStats& bonus) {
                  SetAdBoostHourCount(int(bonus.BonusDuration.TotalHours()));
              })
        .Catch(this, [](const std::exception&) {}); // the last figure stays
    _needs.Inventory.GetInventoryItems().Then(
        this, [this](const std::vector<InventoryItem>& items) { CountLogs(items); });
}

void ScorchTowerViewModel::ShowTower(const Ref<ParcelBuilding>& tower) {
    _tower = tower;
    if (!tower) return; // the figures stay, and nothing can be burned
    _burnsUntil = tower->SpecialDefenseEndAt;
    for (const char* name : {"IsActive", "SecondsLeft"}) OnPropertyChanged(name);
    const TimeSpan* duration = tower->SpecialDefenseDuration.Find(tower->BuildingLevel);
    SetStandardDefenseHourCount(duration ? int(duration->TotalHours()) : 0);
    if (const auto* cost = tower->SpecialDefenseItemCost.Find(tower->BuildingLevel))
        if (const InventoryItem* logs =
                FindBy(*cost, &InventoryItem::ItemType, InventoryItemTypeEnum::FireWood))
            SetLogsNeededToActivate(int(logs->Count));
}

void ScorchTowerViewModel::CountLogs(const std::vector<InventoryItem>& items) {
    if (const InventoryItem* logs = FindBy(items, &InventoryItem::ItemType, InventoryItemTypeEnum::FireWood))
        SetLogCount(int(logs->Count));
}

bool ScorchTowerViewModel::GetIsActive() const { return _burnsUntil > PalvoTime::UtcNow(); }
double ScorchTowerViewModel::GetSecondsLeft() const {
    return (_burnsUntil - PalvoTime::UtcNow()).TotalSeconds();
}

bool ScorchTowerViewModel::CanRefill() {
    if (_burnsUntil - PalvoTime::UtcNow() <= MostToRefill) return _tower != nullptr;
    _needs.Notices.Show("ScorchTower.TimerNearMax",
                        "Cannot add more fuel to the fire! It is already near max time.");
    return false;
}

template <class Action> void ScorchTowerViewModel::RefillBy(Action action) {
    SetIsRefilling(true);
    action().Finally(this, [this] { SetIsRefilling(false); });
}

void ScorchTowerViewModel::OnRefillButtonPressed() {
    if (GetIsRefilling() || !CanRefill()) return;
    const auto* cost = _tower->SpecialDefenseItemCost.Find(_tower->BuildingLevel);
    if (!cost) return;
    RefillBy([this, cost] {
        return _needs.Inventory.CanAfford(*cost).Then(this, [this](bool canAfford) {
            if (canAfford) return Refill(false);
            _needs.Notices.ShowItem("NeedMore", "Need more {0}!", ItemTypeEnum::FireWood);
            return Promise<>::Resolved();
        });
    });
}

void ScorchTowerViewModel::OnAdButtonPressed() {
    if (GetIsRefilling() || !CanRefill()) return;
    RefillBy([this] {
        return FindReadyAd(_needs.Ads, _needs.Notices, this)
            .Then(this, [this] { return Refill(true); })
            .Catch(this, [](const UserCanceledException&) {});
    });
}

Promise<> ScorchTowerViewModel::Refill(bool withAd) {
    return _needs.BaseProvider.EnableSpecialDefense(_tower, withAd)
        .Then(this, [this] { Load(); })
        .Catch(this, [this](const std::exception_ptr& error) { _needs.Notices.ShowReason(error); });
}

void ScorchTowerViewModel::OnExitButtonPressed() { _needs.StateSignal.Fire(_exit); }

} // namespace Palvo

#include "moc_ScorchTowerViewModel.cpp"
