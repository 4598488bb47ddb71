#include "modules/base/screens/speed_up/ApplySpeedUpTimerScreen.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ClientExceptions.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/contracts/IUpgradeProvider.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/speed_up/ApplySpeedUpTimerViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void ApplySpeedUpTimerScreen::Enter(BaseViewState previous) {
    const bool isFromShop = previous == BaseViewState::InAppPurchaseShop; // where they have bought runes
    if (!isFromShop) _previous = previous;
    _way.Renew();
    _main.SetActiveViews({&_speedUp, &_resourceBars});
    switch (_previous) {
    case BaseViewState::Barracks:
        return _speedUp.SetupRecruitmentSpeedup();
    case BaseViewState::Upgrade:
    case BaseViewState::BuildMenu:
        if (!isFromShop) _upgradeProvider.SetupBuildingToUpgrade();
        [[fallthrough]];
    case BaseViewState::EditingBase:
        return _speedUp.SetupBuildingUpgradeSpeedup(_upgradeProvider.BuildingToUpgrade());
    default:
        return;
    }
}

void ApplySpeedUpTimerScreen::Exit(BaseViewState next) {
    if (next == BaseViewState::InAppPurchaseShop) return; // they come back
    if (_previous == BaseViewState::Upgrade) _upgradeProvider.StartUpgradeOnPreviousBuilding();
    if (_previous != BaseViewState::BuildMenu) return;
    const Ref<ParcelBuilding> blocking = _upgradeProvider.BuildingToUpgrade();
    if (!blocking || blocking->IsDoneBuilding()) {
        const bool isGreatHall =
            blocking && blocking->ParcelBuildingType == ParcelBuildingTypeEnum::CenterTower;
        PlaceOnArrival(isGreatHall);
    }
    _upgradeProvider.ResetUpgradingBuildings();
}

// On the screen to which this one leads. Before, a new level of the great hall is celebrated, as soon as the
// base notices that it is finished.
void ApplySpeedUpTimerScreen::PlaceOnArrival(bool isGreatHallFinished) {
    const auto isOn = [this](BaseViewState state) { return _stateSignal.CurrentState() == state; };
    _timers.Wait(&_way, isGreatHallFinished ? 0.5f : 0)
        .Then(&_way,
              [this, isOn] { return _timers.While(&_way, [isOn] { return isOn(BaseViewState::LevelUp); }); })
        .Then(&_way, [this, isOn] {
            if (isOn(BaseViewState::PlayerBaseView) || isOn(BaseViewState::BuildMenu)) PlaceNewBuilding();
        });
}

void ApplySpeedUpTimerScreen::PlaceNewBuilding() {
    _editingBase->EditNewBuilding()
        .Then(this,
              [this] {
                  if (_editingBase->IsEditingBuilding()) _stateSignal.Fire(BaseViewState::EditingBase);
              })
        .Catch(this, [](const UserCanceledException&) {})
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "ApplySpeedUpTimerScreen.Exit() Failed to edit new building");
        });
}

} // namespace Palvo
