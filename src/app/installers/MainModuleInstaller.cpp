/*
 * Registers the services used across modules and puts shared view models on scene objects.
 * BindOnObject adds a named object for each view model it binds, while the resource bar view
 * models are bound without one. EmbeddedClip supplies the start sounds from the program's
 * resources. Some classes are bound to contracts such as ITickable or IApplicationFocusHandler,
 * through which code can reach them without knowing the class.
 */
#include "app/connectivity/InternetConnectivityViewModel.h"
#include "app/installers/ModuleInstallers.h"
#include "app/loading/LoadingScreenViewModel.h"
#include "app/loading/StartupSoundHandler.h"
#include "app/main/MainScreens.h"
#include "app/permissions/AndroidPermissionService.h"
#include "app/permissions/LocationScreens.h"
#include "app/platform/ConsoleLoggingHandler.h"
#include "app/platform/LumoraApiAccessTokenProvider.h"
#include "app/session/BackButton.h"
#include "app/session/ResetManager.h"
#include "app/session/SessionEvents.h"
#include "app/session/SessionTimeoutHandler.h"
#include "core/Container.h"
#include "core/Errors.h"
#include "engine/scene/Scene.h"
#include "engine/sound/VorbisStream.h"
#include "modules/main/resource_bars/FullResourceOverlayViewModel.h"
#include "modules/main/resource_bars/ResourceBarsViewModel.h"

#include <QFile>

namespace Palvo {
namespace {

// A view model that stands on an object of its own.
template <class T, class... Contracts>
void BindOnObject(Container& container, Scene& scene, const char* name) {
    // The scene object is added at once, during installation, as it is an argument of AddedTo. The
    // word template is needed because the type that Bind returns depends on T.
    container.Bind<T, Contracts...>().template ToMethod<T>(AddedTo<T>(scene.Add(name)));
}

// The prefix ":/" makes Qt read from the resources built into the program, so "Fanfare" is looked
// up as ":/sounds/Fanfare.ogg". A sound that cannot be opened throws, which ends the installation.
Ref<AudioClip> EmbeddedClip(const char* name) {
    QFile file(QString(":/sounds/%1.ogg").arg(name));
    if (!file.open(QFile::ReadOnly)) throw Error(std::string("There is no sound ") + name);
    // The bytes are copied into a shared string, so the clip does not depend on the file, which
    // closes when this function returns.
    return ReadClip(name, std::make_shared<const std::string>(file.readAll().toStdString()));
}

} // namespace

void InstallMainModule(Container& container, Scene& scene) {
    container.Bind<ILoggingSystemHandler>().To<ConsoleLoggingHandler>();
    container.BindSelf<Log>().Eager();
    container.Bind<IGameResetManager>().To<ResetManager>().Eager();
    // SessionEvents below is bound to the same contract, so a focus change has more than one
    // handler to reach.
    container.Bind<IApplicationFocusHandler>().To<SessionTimeoutHandler>();
    container.Bind<IInitializable, IDisposable, IApplicationFocusHandler>().To<SessionEvents>();

    BindOnObject<MainUIViewModel>(container, scene, "MainCanvas");
    BindOnObject<NotificationPopupMainViewModel>(container, scene, "NotificationPopupCanvas");
    BindOnObject<LoadingScreenViewModel, ILoadingScreenArt>(container, scene, "LoadingScreen");
    BindOnObject<SlowNetworkWarningViewModel>(container, scene, "SlowNetworkWarning");
    BindOnObject<LocationPermissionDeniedViewModel>(container, scene, "LocationPermissionDenied");
    BindOnObject<LocationSettingsViewModel>(container, scene, "LocationSettings");
    // Both clips are read right here, as arguments are evaluated before the call. A missing sound
    // therefore shows during installation and not when it is first played.
    container.Bind<StartupSoundHandler>().ToMethod<StartupSoundHandler>(AddedTo<StartupSoundHandler>(
        scene.Add("StartupSound"),
        StartupSoundHandler::Clips{EmbeddedClip("Fanfare"), EmbeddedClip("CardDealerLoop")}));
    container.BindSelf<RaycastBlockerViewModel>();
    container.BindSelf<ResourceBarsPopupSubViewModel>();
    container.BindSelf<ResourceBarsViewModel>();
    container.BindSelf<FullResourceOverlayViewModel>();
    container.BindSelf<AndroidBackButtonExitAppViewModel>();
    container.Bind<ILumoraApiAccessTokenProvider>().To<LumoraApiAccessTokenProvider>();
    container.Bind<ISystemPermissions>().To<DesktopPermissions>();
    container.Bind<IPermissionService>().To<AndroidPermissionService>();
    container.Bind<ILocationSettingsService>().To<AndroidLocationSettingsService>();
    container.Bind<AndroidBackButtonUIStackHandler, ITickable>().To<AndroidBackButtonUIStackHandler>();
}

} // namespace Palvo
