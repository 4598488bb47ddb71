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
    _celebration.Renew();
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
        if (isGreatHall)
            PlaceAfterCelebration();
        else // a wall finds its place at once, while this screen is still being left
            _timers.Wait(&_celebration, 0).Then(&_celebration, [this] { PlaceNewBuilding(); });
    }
    _upgradeProvider.ResetUpgradingBuildings();
}

// A new level of the great hall has a screen of its own, as soon as the base notices that it is finished.
void ApplySpeedUpTimerScreen::PlaceAfterCelebration() {
    _timers.Wait(&_celebration, 0.5f)
        .Then(&_celebration,
              [this] {
                  return _timers.While(&_celebration, [this] {
                      return _stateSignal.CurrentState() == BaseViewState::LevelUp;
                  });
              })
        .Then(&_celebration, [this] { PlaceNewBuilding(); });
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
