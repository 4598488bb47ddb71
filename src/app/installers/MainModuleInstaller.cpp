#include "app/connectivity/InternetConnectivityViewModel.h"
#include "app/installers/ModuleInstallers.h"
#include "app/loading/LoadingScreenViewModel.h"
#include "app/main/MainScreens.h"
#include "app/platform/ConsoleLoggingHandler.h"
#include "app/session/ResetManager.h"
#include "app/session/SessionEvents.h"
#include "app/session/SessionTimeoutHandler.h"
#include "core/Container.h"
#include "engine/scene/Scene.h"
#include "modules/main/resource_bars/ResourceBarsViewModel.h"

namespace Palvo {
namespace {

// A view model that stands on an object of its own.
template <class T> void BindOnObject(Container& container, Scene& scene, const char* name) {
    container.Bind<T>().template ToMethod<T>(AddedTo<T>(scene.Add(name)));
}

} // namespace

void InstallMainModule(Container& container, Scene& scene) {
    container.Bind<ILoggingSystemHandler>().To<ConsoleLoggingHandler>();
    container.BindSelf<Log>().Eager();
    container.Bind<IGameResetManager>().To<ResetManager>().Eager();
    container.Bind<IApplicationFocusHandler>().To<SessionTimeoutHandler>();
    container.Bind<IInitializable, IDisposable, IApplicationFocusHandler>().To<SessionEvents>();

    BindOnObject<MainUIViewModel>(container, scene, "MainCanvas");
    BindOnObject<NotificationPopupMainViewModel>(container, scene, "NotificationPopupCanvas");
    BindOnObject<LoadingScreenViewModel>(container, scene, "LoadingScreen");
    BindOnObject<SlowNetworkWarningViewModel>(container, scene, "SlowNetworkWarning");
    container.BindSelf<RaycastBlockerViewModel>();
    container.BindSelf<ResourceBarsPopupSubViewModel>();
    container.BindSelf<ResourceBarsViewModel>();
}

} // namespace Palvo
