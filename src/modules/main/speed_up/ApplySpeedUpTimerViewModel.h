#pragma once

#include "core/Ref.h"
#include "modules/main/speed_up/SpeedUpTimerListItems.h"
#include "modules/main/speed_up/SpeedUpTimerMeterSubViewModel.h"
#include "ui/OwnedRows.h"

#include <functional>

namespace Palvo {

class BaseViewStateSignal;
class EmpireCityStateSignal;
class IBarracksRecruitingQueue;
class IPlayerInventory;
class ITextProvider;
class MappingStateSignal;
enum class BaseViewState : int32_t;
enum class EmpireCityState : int32_t;
enum class MappingState : int32_t;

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
                               MappingStateSignal& mappingStateSignal,
                               BaseViewStateSignal& baseViewStateSignal,
                               EmpireCityStateSignal& empireCityStateSignal);

    // Each takes the screen to which the exit button returns.
    void SetupBuildingUpgradeSpeedup(BaseViewState lastBaseViewState,
                                     const Ref<ParcelBuilding>& parcelBuilding);
    void SetupRecruitmentSpeedup(MappingState lastMappingState);
    void SetupRecruitmentSpeedup(BaseViewState lastBaseViewState);
    void SetupRecruitmentSpeedup(EmpireCityState lastEmpireCityState);
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void Setup(const Ref<ParcelBuilding>& parcelBuilding);
    void FillTimers();
    void ShowTimers(const std::vector<InventoryItem>& owned, const std::vector<Ref<InventoryItemStats>>& all);

    ISpeedUpService& _speedUpService;
    IPlayerInventory& _playerInventory;
    ITextProvider& _textProvider;
    MappingStateSignal& _mappingStateSignal;
    BaseViewStateSignal& _baseViewStateSignal;
    EmpireCityStateSignal& _empireCityStateSignal;
    Owned<Palvo::SpeedUpTimerMeterSubViewModel> _meter;

    Ref<ParcelBuilding> _building; // empty for troops
    std::function<void()> _exit;
    Scope _latest; // what was asked for the target on show
};

} // namespace Palvo
