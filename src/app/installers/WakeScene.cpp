/*
 * Fills the window's layers and then starts the game's control flow. View models are resolved from
 * the container and shown on the layers of their canvases; after them the objects of five modules
 * are gathered and handed to the MainStateMachine on a new "Main" object. The container must
 * already hold a binding for every type resolved here.
 */
#include "app/MainStateMachine.h"
#include "app/authentication/Screens.h"
#include "app/connectivity/InternetConnectivityViewModel.h"
#include "app/installers/ModuleInstallers.h"
#include "app/loading/LoadingScreenViewModel.h"
#include "app/loading/StartupSoundHandler.h"
#include "app/main/MainScreens.h"
#include "app/permissions/LocationScreens.h"
#include "core/Container.h"
#include "engine/GameWindow.h"
#include "engine/scene/Scene.h"
#include "engine/views/Views.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "ui/dialogs/DialogServiceUIViewModel.h"

namespace Palvo {
namespace {

// The contract itself need not derive from Component: the cast goes by the object's real type. An
// implementation that is no Component ends in std::bad_cast, because a reference cast cannot yield
// null.
template <class T> SceneObject* ObjectOf(Container& container) {
    return &dynamic_cast<Component&>(container.Resolve<T>()).Object();
}

} // namespace

void WakeScene(Container& container, Scene& scene) {
    GameWindow& window = container.Resolve<GameWindow>();
    const auto layer = [&window](Canvas canvas, int above = 0) -> Views& {
        return window.Layer(int(canvas) + above);
    };
    container.Resolve<MainUIViewModel>().ShowIn(layer(Canvas::Main));
    container.Resolve<NotificationPopupMainViewModel>().ShowIn(layer(Canvas::NotificationPopup));
    container.Resolve<AuthenticationUIViewModel>().ShowIn(layer(Canvas::Authentication));
    container.Resolve<DialogServiceUIViewModel>().ShowIn(layer(Canvas::Dialog),
                                                         layer(Canvas::AboveLoadingScreen));
    // The offset of -1 puts the background one layer under the authentication screens; the +1
    // further down puts the warnings one above the loading screen.
    layer(Canvas::Authentication, -1).Show({&container.Resolve<AuthenticationBackgroundViewModel>()});
    layer(Canvas::LoadingScreen).Show({&container.Resolve<LoadingScreenViewModel>()});
    layer(Canvas::LoadingScreen, 1)
        .Show({&container.Resolve<SlowNetworkWarningViewModel>(),
               &container.Resolve<InternetConnectivityViewModel>(),
               &container.Resolve<LocationPermissionDeniedViewModel>(),
               &container.Resolve<LocationSettingsViewModel>()});
    // Resolved for its own sake: nothing here uses the result.
    container.Resolve<StartupSoundHandler>();

    const ModuleObjects objects{ObjectOf<IMapper>(container), ObjectOf<IBaseViewer>(container),
                                ObjectOf<IAuthenticator>(container), ObjectOf<ICardDealerModule>(container),
                                ObjectOf<IEmpireCityService>(container)};
    // Comes last, so that the layers are filled and the module objects exist before the machine is
    // constructed.
    scene.Add("Main").Add<MainStateMachine>(container, objects);
}

} // namespace Palvo
