/*
 * Shows the view models on the layers of the window and then adds the main state machine to the
 * scene. The window and the view models are resolved from the container, so their bindings must be
 * in place before the call. The state machine comes last, because it opens the first module, which
 * then finds the layers filled.
 */
#include "app/WakeScene.h"

#include "app/MainStateMachine.h"
#include "core/Container.h"
#include "engine/GameWindow.h"
#include "engine/scene/Scene.h"
#include "engine/views/Views.h"
#include "modules/startup/Screens.h"
#include "modules/tutorial/TutorialViewModel.h"
#include "screens/connectivity/InternetConnectivityViewModel.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "screens/loading/StartupSoundHandler.h"
#include "screens/main/MainScreens.h"
#include "screens/permissions/LocationScreens.h"
#include "screens/session/WayOutViewModel.h"
#include "ui/dialogs/DialogServiceUIViewModel.h"

namespace Palvo {

void WakeScene(Container& container, Scene& scene) {
    GameWindow& window = container.Resolve<GameWindow>();
    // A layer's number is the canvas value plus the offset: -1 with Authentication gives the layer
    // numbered just below that canvas, and 1 with LoadingScreen the one just after it.
    const auto layer = [&window](Canvas canvas, int above = 0) -> Views& {
        return window.Layer(int(canvas) + above);
    };
    // This concerns the main layer alone and is set before the first view is shown there.
    layer(Canvas::Main).MakeInSeveralFrames();
    container.Resolve<MainUIViewModel>().ShowIn(layer(Canvas::Main));
    container.Resolve<NotificationPopupMainViewModel>().ShowIn(layer(Canvas::NotificationPopup));
    container.Resolve<AuthenticationUIViewModel>().ShowIn(layer(Canvas::Authentication));
    container.Resolve<DialogServiceUIViewModel>().ShowIn(layer(Canvas::Dialog),
                                                         layer(Canvas::AboveLoadingScreen));
    layer(Canvas::Authentication, -1).Show({&container.Resolve<AuthenticationBackgroundViewModel>()});
    layer(Canvas::Tutorial).Show({&container.Resolve<TutorialViewModel>()});
    layer(Canvas::LoadingScreen).Show({&container.Resolve<LoadingScreenViewModel>()});
    layer(Canvas::LoadingScreen, 1)
        .Show({&container.Resolve<SlowNetworkWarningViewModel>(),
               &container.Resolve<InternetConnectivityViewModel>(),
               &container.Resolve<WayOutViewModel>(), // which leads past a lack of connection, too
               &container.Resolve<LocationPermissionDeniedViewModel>(),
               &container.Resolve<LocationSettingsViewModel>()});
    // Resolved for its effect alone; the handler that comes back is not used here.
    container.Resolve<StartupSoundHandler>();

    scene.Add("Main").Add<MainStateMachine>(container);
}

} // namespace Palvo
