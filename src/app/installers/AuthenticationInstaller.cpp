/*
 * Fills the container with the view models, login services and state machine of authentication.
 * What is bound through AddedTo becomes a component of a scene object: the module's own object for
 * all but the connection view model, which gets a separate one. The other types are bound without
 * an object.
 */
#include "app/authentication/AuthenticationStateMachine.h"
#include "app/authentication/LoginServices.h"
#include "app/authentication/PlayerPrefsUserAgreementProvider.h"
#include "app/authentication/RealAuthenticator.h"
#include "app/authentication/Screens.h"
#include "app/connectivity/InternetConnectivityViewModel.h"
#include "app/installers/ModuleInstallers.h"
#include "app/main/MainScreens.h"
#include "app/platform/LocalSignIn.h"
#include "core/Container.h"
#include "engine/scene/Scene.h"

namespace Palvo {

void InstallAuthentication(Container& container, Scene& scene) {
    // The components added to this object share its active state, so switching the module on or
    // off reaches them together.
    SceneObject& module = scene.Add("Authentication", false);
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
    // The second contract lets code that knows only ITickable find this view model, while the
    // screens can still ask for it by its own type.
    container.Bind<ServerDowntimeViewModel, ITickable>().To<ServerDowntimeViewModel>();
    // It watches over the connection in every module.
    container.Bind<InternetConnectivityViewModel>().ToMethod<InternetConnectivityViewModel>(
        AddedTo<InternetConnectivityViewModel>(scene.Add("InternetConnectivity")));
    container.Bind<AuthenticationUIViewModel>().ToMethod<AuthenticationUIViewModel>(
        AddedTo<AuthenticationUIViewModel>(module));
    container.Bind<IAuthenticator>().ToMethod<RealAuthenticator>(AddedTo<RealAuthenticator>(module));
    container.Bind<IUserAgreementProvider>().To<PlayerPrefsUserAgreementProvider>();
    container.Bind<IFacebookLoginService>().To<FacebookLoginService>();
    container.Bind<IGoogleLoginService>().To<GoogleLoginService>();
    container.Bind<IAppleLoginService>().To<AppleLoginService>();
    // One class answers for all three sign-in contracts, whereas the login services above have a
    // class each.
    container.Bind<IGoogleSignIn, IFacebookSignIn, IAppleSignIn>().To<LocalSignIn>().StandIn();
    container.BindSelf<AuthenticationServices>();
    container.BindSelf<AuthenticationScreens>();
    // Every module's state machine offers this contract, so the binding is narrowed to the
    // authenticator. Without that, another module asking for IStateMachineBase could be given the
    // authentication machine.
    container.Bind<IStateMachineBase>()
        .ToMethod<AuthenticationStateMachine>(AddedTo<AuthenticationStateMachine>(module))
        .OnlyFor<RealAuthenticator>();
}

} // namespace Palvo
