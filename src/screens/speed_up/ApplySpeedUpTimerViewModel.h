#pragma once

#include "core/Ref.h"
#include "screens/speed_up/SpeedUpTimerListItems.h"
#include "screens/speed_up/SpeedUpTimerMeterSubViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo {

class ErrorNotices;
class IBarracksRecruitingQueue;
class IPlayerInventory;
class ITextProvider;
class ITutorialService;
class Navigator;
class PromiseTimerRunner;

// What can shorten the construction of a building, or the training of the troops. Three modules show it.
class ApplySpeedUpTimerViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(Palvo::SpeedUpTimerMeterSubViewModel*, SpeedUpTimerMeterSubViewModel)
    PROPERTY(Palvo::ViewModel*, BarracksRecruitingQueueViewModel)
    COMPUTED(bool, ShowSpeedUpTimerMeter) // else the troops in training
    PROPERTY(QString, BuildingNameText)
    PROPERTY(int, BuildingKind, 1)
    PROPERTY(int, BuildingLevel, 1)
    OWNED_ROWS(SpeedUpTimerListItemViewModelBase,
               SpeedUpTimers) // what the player owns, then what is for sale
public:
    ApplySpeedUpTimerViewModel(ISpeedUpService& speedUpService, IPlayerInventory& playerInventory,
                               ITextProvider& textProvider, IBarracksRecruitingQueue& recruitingQueue,
                               Navigator& navigator, ITutorialService& tutorialService,
                               PromiseTimerRunner& timers, ErrorNotices& notices);

    void SetupBuildingUpgradeSpeedup(const Ref<ParcelBuilding>& parcelBuilding) { Setup(parcelBuilding); }
    void SetupRecruitmentSpeedup() { Setup(nullptr); }
    void OnOpened() { SetupRecruitmentSpeedup(); } // outside the base only troops wait
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void Setup(const Ref<ParcelBuilding>& parcelBuilding);
    void LeaveOnceItIsDone();
    void FillTimers();
    void ShowTimers(const std::vector<InventoryItem>& owned, const std::vector<Ref<InventoryItemStats>>& all);

    ISpeedUpService& _speedUpService;
    IBarracksRecruitingQueue& _recruits;
    IPlayerInventory& _playerInventory;
    ITextProvider& _textProvider;
    Navigator& _navigator;
    ITutorialService& _tutorialService;
    PromiseTimerRunner& _timers;
    ErrorNotices& _notices;
    Owned<Palvo::SpeedUpTimerMeterSubViewModel> _meter;

    Ref<ParcelBuilding> _building; // empty for troops
    Scope _latest;                 // what was asked for the target on show
};

} // namespace Palvo
