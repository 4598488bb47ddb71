/*
 * Registers the state machine of the startup module, its screens, the login services and the
 * structs that hand them over. The module object is made first, because the background and the
 * root view model are added to it, while the connectivity view model gets a scene object of its
 * own. The login services are bound by interface, and the sign-in kits they take in their
 * constructors are bound beside them.
 */
#include "modules/startup/InstallStartup.h"
#include "core/Container.h"
#include "engine/scene/Scene.h"
#include "modules/startup/AuthenticationStateMachine.h"
#include "modules/startup/ContentDownload.h"
#include "modules/startup/LocalSignIn.h"
#include "modules/startup/LoginServices.h"
#include "modules/startup/PlayerPrefsUserAgreementProvider.h"
#include "modules/startup/RealAuthenticator.h"
#include "modules/startup/Screens.h"
#include "screens/connectivity/InternetConnectivityViewModel.h"
#include "screens/main/MainScreens.h"

namespace Palvo {

void InstallStartup(Container& container, Scene& scene) {
    SceneObject& module = BindModule<AuthenticationStateMachine>(container, scene, "Authentication");
    container.BindSelf<AuthenticationStateSignal>();
    container.BindSelf<LoggedOutViewModel>();
    container.BindSelf<ErrorViewModel>();
    container.BindSelf<LoggingInViewModel>();
    container.BindSelf<UpgradeRequiredViewModel>();
    container.BindSelf<UserAgreementViewModel>();
    container.BindSelf<GameStartupFailureViewModel>();
    container.BindSelf<LoyaltyRewardViewModel>();
    container.BindSelf<SearchingForLocationScreenViewModel>();
    container.BindSelf<TutorialFirstScreenViewModel>();
    container.Bind<AuthenticationBackgroundViewModel>().ToMethod<AuthenticationBackgroundViewModel>(
        AddedTo<AuthenticationBackgroundViewModel>(module));
    // Bound under both types, so that the screen the machine shows can also be ticked.
    container.Bind<ServerDowntimeViewModel, ITickable>().To<ServerDowntimeViewModel>();
    // It watches over the connection in every module.
    container.Bind<InternetConnectivityViewModel>().ToMethod<InternetConnectivityViewModel>(
        AddedTo<InternetConnectivityViewModel>(scene.Add("InternetConnectivity")));
    container.Bind<AuthenticationUIViewModel>().ToMethod<AuthenticationUIViewModel>(
        AddedTo<AuthenticationUIViewModel>(module));
    // Eager, so it is created without waiting for something to ask for it.
    container.BindSelf<RealAuthenticator>().Eager();
    container.Bind<IUserAgreementProvider>().To<PlayerPrefsUserAgreementProvider>();
    container.Bind<IFacebookLoginService>().To<FacebookLoginService>();
    container.Bind<IGoogleLoginService>().To<GoogleLoginService>();
    container.Bind<IAppleLoginService>().To<AppleLoginService>();
    // One class answers for all three kits. Its SignIn does not look at which interface was asked,
    // so each provider leads to the same list of players.
    container.Bind<IGoogleSignIn, IFacebookSignIn, IAppleSignIn>().To<LocalSignIn>().StandIn();
    // AuthenticationServices holds a ContentDownload reference, so the container has to be able to
    // supply that one as well.
    container.BindEach<ContentDownload, AuthenticationServices, AuthenticationScreens>();
}

} // namespace Palvo
