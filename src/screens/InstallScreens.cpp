#include "screens/InstallScreens.h"

#include "core/Container.h"
#include "core/Errors.h"
#include "engine/scene/Scene.h"
#include "engine/sound/VorbisStream.h"
#include "foundation/Configuration.h"
#include "screens/ModuleMachine.h"
#include "screens/Navigator.h"
#include "screens/PlainScreenViewModel.h"
#include "screens/Screen.h"
#include "screens/Travel.h"
#include "screens/TutorialLights.h"
#include "screens/army/InstallArmy.h"
#include "screens/connectivity/InternetConnectivityViewModel.h"
#include "screens/events/InstallEvents.h"
#include "screens/inventory/InstallInventory.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "screens/loading/StartupSoundHandler.h"
#include "screens/loot_crate/LootCrateScreens.h"
#include "screens/main/MainScreens.h"
#include "screens/matchmaking/InstallMatchmaking.h"
#include "screens/permissions/AndroidPermissionService.h"
#include "screens/permissions/FakePermissionService.h"
#include "screens/permissions/LocationScreens.h"
#include "screens/player/InstallPlayer.h"
#include "screens/player/UserProfileEntryIntentSignal.h"
#include "screens/resource_bars/FullResourceOverlayViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/session/BackButton.h"
#include "screens/session/BelatedNews.h"
#include "screens/session/ResetManager.h"
#include "screens/session/SessionEvents.h"
#include "screens/session/SessionTimeoutHandler.h"
#include "screens/session/WayOutViewModel.h"
#include "screens/shop/InstallShop.h"
#include "screens/social/InstallSocial.h"
#include "screens/speed_up/InstallSpeedUp.h"
#include "screens/trade/TradeShopViewModel.h"

#include <QFile>

namespace Palvo {
namespace {

// A view model that stands on an object of its own.
template <class T, class... Contracts>
void BindOnObject(Container& container, Scene& scene, const char* name) {
    container.Bind<T, Contracts...>().template ToMethod<T>(AddedTo<T>(scene.Add(name)));
}

Ref<AudioClip> EmbeddedClip(const char* name) {
    QFile file(QString(":/sounds/%1.ogg").arg(name));
    if (!file.open(QFile::ReadOnly)) throw Error(std::string("There is no sound ") + name);
    return ReadClip(name, std::make_shared<const std::string>(file.readAll().toStdString()));
}

void InstallPermissions(Container& container) {
    if (Configuration::CurConfig().UseFakePermissions) {
        container.Bind<IPermissionService>().To<FakePermissionService>();
        container.Bind<ILocationSettingsService>().To<FakeLocationSettingsService>();
        return;
    }
    container.Bind<ISystemPermissions>().To<QtPermissions>().StandIn();
    container.Bind<IPermissionService>().To<AndroidPermissionService>();
    container.Bind<ILocationSettingsService>().To<AndroidLocationSettingsService>();
}

} // namespace

void InstallScreens(Container& container, Scene& scene) {
    container.BindSelf<Log>().Eager();
    container.Bind<IGameResetManager>().To<ResetManager>().Eager();
    container.Bind<IApplicationFocusHandler>().To<SessionTimeoutHandler>();
    container.Bind<IInitializable, IDisposable, IApplicationFocusHandler>().To<SessionEvents>();
    container.Bind<IInitializable>().To<BelatedNews>();

    container.BindSelf<TutorialLights>();
    BindOnObject<MainUIViewModel>(container, scene, "MainCanvas");
    BindOnObject<NotificationPopupMainViewModel>(container, scene, "NotificationPopupCanvas");
    BindOnObject<LoadingScreenViewModel, ILoadingScreenArt>(container, scene, "LoadingScreen");
    BindOnObject<SlowNetworkWarningViewModel>(container, scene, "SlowNetworkWarning");
    BindOnObject<LocationPermissionDeniedViewModel>(container, scene, "LocationPermissionDenied");
    BindOnObject<LocationSettingsViewModel>(container, scene, "LocationSettings");
    container.Bind<StartupSoundHandler>().ToMethod<StartupSoundHandler>(AddedTo<StartupSoundHandler>(
        scene.Add("StartupSound"),
        StartupSoundHandler::Clips{EmbeddedClip("StartupIntro"), EmbeddedClip("Dwelling_score_1.3")}));
    container.BindEach<Navigator, Travel, UserProfileEntryIntentSignal, PlainScreenViewModel, ModuleServices,
                       RaycastBlockerViewModel>();
    // Each looks for an ad of its own.
    container.BindSelf<TradeBonusViewModel::Needs>().Transient();
    container.BindSelf<TradeShopViewModel::Needs>().Transient();
    InstallArmy(container);
    InstallInventory(container);
    InstallSpeedUp(container);
    InstallLootCrates(container, scene);
    InstallMatchmaking(container, scene);
    InstallEvents(container);
    InstallPlayer(container, scene);
    InstallShop(container);
    InstallSocial(container);
    container.BindSelf<ResourceBarsPopupSubViewModel>();
    container.BindSelf<ResourceBarsViewModel>();
    container.BindSelf<FullResourceOverlayViewModel>();
    container.BindSelf<AndroidBackButtonExitAppViewModel>();
    InstallPermissions(container);
    container.Bind<AndroidBackButtonUIStackHandler, ITickable>().To<AndroidBackButtonUIStackHandler>();
    container.Bind<WayOutViewModel, ITickable>().To<WayOutViewModel>();
}

} // namespace Palvo
