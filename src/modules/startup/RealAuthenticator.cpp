#include "modules/startup/RealAuthenticator.h"

#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/startup/Screens.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "ui/contracts/ILoadingScreenService.h"

namespace Palvo {

RealAuthenticator::RealAuthenticator(AuthenticationUIViewModel& moduleMainViewModel,
                                     IStateMachineBase& moduleStateMachine, LoginSignal& loginSignal,
                                     LogoutSignal& logoutSignal,
                                     AuthenticationStateSignal& authenticationStateSignal,
                                     GameStateSignal& gameStateSignal, IJwtProvider& jwtProvider,
                                     ILoadingScreenService& loadingScreenService,
                                     LoggingInViewModel& loggingInViewModel, ErrorViewModel& errorViewModel,
                                     LoadingScreenViewModel& loadingScreenViewModel, ResetSignal& resetSignal,
                                     IFacebookLoginService& facebookLoginService,
                                     IGoogleLoginService& googleLoginService, PromiseTimerRunner& timers)
    : _moduleMainViewModel(moduleMainViewModel), _moduleStateMachine(moduleStateMachine),
      _logoutSignal(logoutSignal), _authenticationStateSignal(authenticationStateSignal),
      _gameStateSignal(gameStateSignal), _jwtProvider(jwtProvider),
      _loadingScreenService(loadingScreenService), _loggingInViewModel(loggingInViewModel),
      _errorViewModel(errorViewModel), _loadingScreenViewModel(loadingScreenViewModel),
      _resetSignal(resetSignal), _facebookLoginService(facebookLoginService),
      _googleLoginService(googleLoginService), _timers(timers) {
    loginSignal.Subscribe(this, &RealAuthenticator::OnLoginSignal);
    logoutSignal.Subscribe(this, &RealAuthenticator::OnLogoutSignal);
}

MainViewModel& RealAuthenticator::ModuleMainViewModel() { return _moduleMainViewModel; }

bool RealAuthenticator::IsLoggedIn() { return _jwtProvider.HasJwt(); }

void RealAuthenticator::OnLoginSignal() {
    _loggingInViewModel.SetLoggingInText("Success!");
    if (_jwtProvider.HasJwt()) {
        EnterIntoGame();
        return;
    }
    _authenticationStateSignal.Fire(AuthenticationState::Error);
    _errorViewModel.SetLoginErrorText("Uh Oh! Failed to login!");
}

void RealAuthenticator::EnterIntoGame() {
    AttributionEvents::Log("GameEnteredAfterSignIn");
    _authenticationStateSignal.Fire(AuthenticationState::EnterIntoGame);
}

void RealAuthenticator::OnLogoutSignal() {
    // Once in the life of a scene: the reset at the end makes a new authenticator.
    _logoutSignal.Unsubscribe(this, &RealAuthenticator::OnLogoutSignal);
    const auto frames = std::make_shared<int>(0);
    _timers.Until(this, [frames] { return ++*frames > 1; })
        .Then(this,
              [this] {
                  ShowLoggingOut();
                  return All({_facebookLoginService.Logout(), _googleLoginService.Logout()});
              })
        .Catch(this, [](const std::exception&) {}) // the tokens go in any case
        .Then(this,
              [this] {
                  _authenticationStateSignal.Fire(AuthenticationState::LoggedOut);
                  _loadingScreenService.ReportProgress("LoggingOut", 1);
                  return _timers.Wait(this, 0.4f);
              })
        .Then(this, [this] {
            _jwtProvider.SetJwt("", "");
            _resetSignal.Fire();
        });
}

void RealAuthenticator::ShowLoggingOut() {
    _loadingScreenViewModel.SetBackgroundArt(int(LoadingScreenArtType::Default));
    _gameStateSignal.Fire(GameState::AuthenticationView);
    _loadingScreenService.Create("LoggingOut");
}

} // namespace Palvo
