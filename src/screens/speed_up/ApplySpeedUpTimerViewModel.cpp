#include "screens/speed_up/ApplySpeedUpTimerViewModel.h"

#include "api/records/base/ParcelBuilding.h"
#include "api/records/inventory/Inventory.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ITextProvider.h"
#include "foundation/contracts/ITutorialService.h"
#include "screens/Navigator.h"
#include "screens/army/IBarracksHandler.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

#include <algorithm>

namespace Palvo {

ApplySpeedUpTimerViewModel::ApplySpeedUpTimerViewModel(
    ISpeedUpService& speedUpService, IPlayerInventory& playerInventory, ITextProvider& textProvider,
    IBarracksRecruitingQueue& recruitingQueue, Navigator& navigator, ITutorialService& tutorialService,
    PromiseTimerRunner& timers, ErrorNotices& notices)
    : _speedUpService(speedUpService), _recruits(recruitingQueue), _playerInventory(playerInventory),
      _textProvider(textProvider), _navigator(navigator), _tutorialService(tutorialService), _timers(timers),
      _notices(notices), _meter(MakeOwned<Palvo::SpeedUpTimerMeterSubViewModel>()) {
    SetSpeedUpTimerMeterSubViewModel(_meter.get());
    SetBarracksRecruitingQueueViewModel(&recruitingQueue.RecruitingQueue());
    speedUpService.OnBuildingAvailableAtChanged.Subscribe(this, [this](const Ref<ParcelBuilding>& building) {
        if (!_building || building->BuildingId != _building->BuildingId) return;
        _building = building;
        _meter->UpdateFinishTime(building->BuildingAvailableAt);
    });
}

void ApplySpeedUpTimerViewModel::OnExitButtonPressed() { _navigator.Back(); }

bool ApplySpeedUpTimerViewModel::GetShowSpeedUpTimerMeter() const { return _building != nullptr; }

void ApplySpeedUpTimerViewModel::Setup(const Ref<ParcelBuilding>& parcelBuilding) {
    _latest.Renew();
    _building = parcelBuilding;
    OnPropertyChanged("ShowSpeedUpTimerMeter");
    if (_building) {
        SetBuildingKind(int(_building->ParcelBuildingType));
        SetBuildingLevel(int(_building->BuildingLevel));
        const std::string kind = ToString(_building->ParcelBuildingType);
        GetTextOr(_textProvider, &_latest, kind, kind).Then(&_latest, [this](const std::string& name) {
            SetBuildingNameText(QString::fromStdString(name + " Time remaining:"));
        });
        auto& originals = _speedUpService.OriginalBuildingAvailableAts;
        if (!originals.Contains(_building->BuildingId))
            originals.Add(_building->BuildingId, _building->BuildingAvailableAt);
        _meter->Setup(*_building, originals.At(_building->BuildingId));
    }
    LeaveOnceItIsDone();
    SpeedUpTimers().Clear();
    FillTimers();
}

void ApplySpeedUpTimerViewModel::LeaveOnceItIsDone() {
    // A new level of the great hall is celebrated.
    const bool isGreatHall =
        _building && _building->ParcelBuildingType == ParcelBuildingTypeEnum::CenterTower;
    if (_tutorialService.IsInTutorial() || isGreatHall) return;
    const auto isAnyTraining = [this] { return _recruits.IsAnyTraining(); };
    const auto isDone = [this, isAnyTraining] {
        return (_building ? _building->IsDoneBuilding() : !isAnyTraining()) &&
               !_speedUpService.Orders.HasAny();
    };
    // The recruits themselves may still be on their way here.
    (_building ? Promise<>::Resolved() : _timers.Until(&_latest, isAnyTraining))
        .Then(&_latest, [this, isDone] { return _timers.Until(&_latest, isDone); })
        .Then(&_latest, [this] {
            if (!_navigator.IsOn("ApplySpeedUpTimer")) return;
            _building ? _navigator.Home() : _navigator.Back("Barracks");
        });
}

void ApplySpeedUpTimerViewModel::FillTimers() {
    const auto log = [](const std::exception& error) {
        Log::Exception(error, "ApplySpeedUpTimerViewModel.FillTimers()");
    };
    using Items = std::vector<InventoryItem>;
    using Stats = std::vector<Ref<InventoryItemStats>>;
    const Promise<Items> owned = _playerInventory.GetInventoryItems().Catch(
        &_latest, [log](const std::exception& error) { return log(error), Items(); });
    const Promise<Stats> all = _playerInventory.GetAllInventoryItemStats().Catch(
        &_latest, [log](const std::exception& error) { return log(error), Stats(); });
    owned.Then(&_latest, [this, all](const Items& items) {
        all.Then(&_latest, [this, items](const Stats& stats) { ShowTimers(items, stats); });
    });
}

void ApplySpeedUpTimerViewModel::ShowTimers(const std::vector<InventoryItem>& owned,
                                            const std::vector<Ref<InventoryItemStats>>& all) {
    const auto type = [](const auto& row) { return row->Type(); };
    OwnedRows<SpeedUpTimerListItemViewModelBase>::List rows;
    for (const InventoryItem& item : owned) {
        if (item.ItemType < InventoryItemTypeEnum::SpeedupTimerCommon ||
            item.ItemType > InventoryItemTypeEnum::SpeedupTimerUltra || item.Count == 0)
            continue;
        auto row = MakeOwned<SpeedUpTimerListItemViewModel>(item, _building, _speedUpService, _textProvider,
                                                            _playerInventory);
        row->OnUsedUp.Subscribe(&_latest, [this] { FillTimers(); });
        rows.push_back(std::move(row));
    }
    std::ranges::sort(rows, {}, type);
    const auto ownedCount = ptrdiff_t(rows.size());
    for (const Ref<InventoryItemStats>& item : all)
        if (item->InventoryCategory == InventoryCategoryTypeEnum::SpeedupTimers &&
            item->IsPurchasableForSingleUse)
            rows.push_back(MakeOwned<SpeedUpTimerRuneListItemViewModel>(item, _building, _speedUpService,
                                                                        _textProvider));
    std::ranges::sort(rows.begin() + ownedCount, rows.end(), {}, type);
    for (const auto& row : rows)
        row->OnFailed.Subscribe(this,
                                [this](const std::exception_ptr& error) { _notices.ShowReason(error); });
    SpeedUpTimers().Set(std::move(rows));
}

} // namespace Palvo

#include "moc_ApplySpeedUpTimerViewModel.cpp"
