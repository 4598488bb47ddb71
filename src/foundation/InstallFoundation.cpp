/*
 * Tells a container which class stands behind which interface, so that code elsewhere can ask for
 * ITime or ISettings without naming EngineTime or PlayerPrefSettings. Signals, promise timers and
 * services are bound by separate functions, which leaves their order to the caller. Some services
 * carry IApplicationFocusHandler besides their own interface, so one binding serves both uses.
 */
#include "foundation/InstallFoundation.h"

#include "core/Container.h"
#include "core/PromiseTimer.h"
#include "foundation/ApplicationFocusHandlerManager.h"
#include "foundation/CultureProviderBridge.h"
#include "foundation/NoPushNotifications.h"
#include "foundation/PalvoTime.h"
#include "foundation/content/AssetBundleManifestProviderBridge.h"
#include "foundation/content/AssetBundleProvider.h"
#include "foundation/content/AssetBundleVFXProvider.h"
#include "foundation/content/BundleStore.h"
#include "foundation/content/BundleTrial.h"
#include "foundation/content/CreditsProvider.h"
#include "foundation/content/PlayerPrefAssetBundleCache.h"
#include "foundation/content/ResetTextAssetBundleSignal.h"
#include "foundation/content/TextAssetBundleUpdateService.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/device/EngineInput.h"
#include "foundation/device/EngineTouchScreenKeyboard.h"
#include "foundation/downtime/ServerDowntimeInfoSignal.h"
#include "foundation/downtime/ServerDowntimeService.h"
#include "foundation/settings/EngineRemoteSettings.h"
#include "foundation/settings/PlayerPrefSettings.h"
#include "foundation/settings/PlayerPrefStorage.h"
#include "foundation/settings/SavePlayerPrefsOnFocusLost.h"
#include "foundation/time/EngineTime.h"

namespace Palvo {

void InstallGameSignals(Container& container) {
    container
        .BindEach<GameStateSignal, MapEntryIntentSignal, EmpireCityEntryIntentSignal,
                  CardDealerEntryIntentSignal, LoginSignal, LogoutSignal, PlannedResetSignal, ResetSignal,
                  NoInternetConnectionSignal, ResetTextAssetBundleSignal, ServerDowntimeInfoSignal>();
}

// Bound as itself and as ITickable in one binding, so that both names lead to the runner.
void InstallPromiseTimers(Container& container) {
    container.Bind<PromiseTimerRunner, ITickable>().To<PromiseTimerRunner>().Eager();
}

void InstallFoundation(Container& container) {
    container.Bind<IInitializable, IAssetBundleProvider>().To<AssetBundleProvider>();
    container.BindSelf<BundleStore>();
    // IApplicationFocusHandler is bound here, for EngineTime and for SavePlayerPrefsOnFocusLost,
    // so whoever asks for it must expect more than one.
    container.Bind<BundleTrial, IApplicationFocusHandler>().To<BundleTrial>();
    container.BindSelf<ApplicationFocusHandlerManager>().Eager();
    container.Bind<IVfxProvider>().To<AssetBundleVFXProvider>();
    container.Bind<ICultureProvider>().To<CultureProviderBridge>();
    container.Bind<ITime, IApplicationFocusHandler>().To<EngineTime>();
    container.Bind<IInput>().To<EngineInput>();
    // PalvoTime is used through its static UtcNow, which asks the container for nothing. Without
    // Eager there might be no instance yet, and UtcNow would answer from the device's uncorrected
    // clock.
    container.BindSelf<PalvoTime>().Eager();
    container.Bind<ISettings>().To<PlayerPrefSettings>();
    container.Bind<IAssetBundleCache>().To<PlayerPrefAssetBundleCache>();
    container.Bind<IRemoteSettings>().To<EngineRemoteSettings>();
    container.Bind<ITouchScreenKeyboard>().To<EngineTouchScreenKeyboard>();
    // Bound under the handler interface alone, so its own name cannot be used to ask for it.
    container.Bind<IApplicationFocusHandler>().To<SavePlayerPrefsOnFocusLost>().Eager();
    container.Bind<IServerDowntimeService>().To<ServerDowntimeService>();
    container.Bind<ICreditsProvider>().To<CreditsProvider>();
    container.Bind<IAssetBundleManifestProvider>().To<AssetBundleManifestProviderBridge>();
    container.Bind<ITextAssetBundleUpdateService>().To<TextAssetBundleUpdateService>();
    // Answers requests for access with false and drops reminders, so that callers can use the
    // service without a device that supports it.
    container.Bind<IPushNotificationService>().To<NoPushNotifications>().StandIn();
    container.Bind<IStorage>().To<PlayerPrefStorage>();
}

} // namespace Palvo
