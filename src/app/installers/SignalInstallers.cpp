/*
 * Binds the signals between modules and the runner of the promise timers. The three installers do
 * not call each other, so each has to be run for its own bindings. A further shared signal only
 * needs its type added to the list given to Declare.
 */
#include "app/installers/SignalInstallers.h"

#include "core/Container.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/Signals.h"

namespace Palvo {
namespace {

// Folds over the comma operator, which keeps the order of the list: Declare<LogoutSignal,
// LoginSignal>(container) binds LogoutSignal and then LoginSignal.
template <class... Signals> void Declare(Container& container) { (container.BindSelf<Signals>(), ...); }

} // namespace

void InstallSharedSignals(Container& container) {
    Declare<BaseInfoSignal, LogoutSignal, LoginSignal, ResetSignal, NoInternetConnectionSignal,
            RetaliationSignal, MapEntryIntentSignal, EmpireCityEntryIntentSignal, CardDealerEntryIntentSignal,
            DisplayNextAlertSignal, OnLoadingNewTileSignal, UpdateOutpostCommandSignal,
            ResetTextAssetBundleSignal, UpdateEmpireCommandSignal, ParcelBuildingUpdateSignal,
            RefreshCurrentTileSignal, ResourcesCollectedSignal, UpdatedActiveBoostsSignal,
            RefreshImperialBuildingCommandSignal, ServerDowntimeInfoSignal, RefreshCardDealerDataSignal,
            RefreshBaseBuildingSignal, ResearchCompletedSignal, WebRequestInfoSignal,
            UpdatePlayerInventoryETagSignal, PetStatusUpdatedSignal, GoldValueSignal, StoneValueSignal,
            WoodValueSignal, RuneValueSignal>(container);
}

// GameStateSignal is not in the shared list above, so MainStateMachine and HomeViewModel depend on
// this call for it.
void InstallMainStateMachine(Container& container) { container.BindSelf<GameStateSignal>(); }

void InstallPromiseTimers(Container& container) {
    container.Bind<PromiseTimerRunner, ITickable>().To<PromiseTimerRunner>().Eager();
}

} // namespace Palvo
