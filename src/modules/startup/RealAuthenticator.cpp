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

RealAuthenticator::RealAuthenticator(const Needs& needs) : _needs(needs) {
    needs.LoginSignal.Subscribe(this, &RealAuthenticator::OnLoginSignal);
    needs.LogoutSignal.Subscribe(this, &RealAuthenticator::OnLogoutSignal);
}

void RealAuthenticator::OnLoginSignal() {
    _needs.LoggingInViewModel.SetLoggingInText("Success!");
    if (_needs.JwtProvider.HasJwt()) {
        EnterIntoGame();
        return;
    }
    _needs.AuthenticationStateSignal.Fire(AuthenticationState::Error);
    _needs.ErrorViewModel.SetLoginErrorText("Uh Oh! Failed to login!");
}

void RealAuthenticator::EnterIntoGame() {
    AttributionEvents::Log("GameEnteredAfterSignIn");
    _needs.AuthenticationStateSignal.Fire(AuthenticationState::EnterIntoGame);
}

void RealAuthenticator::OnLogoutSignal() {
    // Once in the life of a scene: the reset at the end makes a new authenticator.
    _needs.LogoutSignal.Unsubscribe(this, &RealAuthenticator::OnLogoutSignal);
    const auto frames = std::make_shared<int>(0);
    _needs.Timers.Until(this, [frames] { return ++*frames > 1; })
        .Then(this,
              [this] {
                  ShowLoggingOut();
                  return All({_needs.FacebookLoginService.Logout(), _needs.GoogleLoginService.Logout()});
              })
        .Catch(this, [](const std::exception&) {}) // the tokens go in any case
        .Then(this,
              [this] {
                  _needs.AuthenticationStateSignal.Fire(AuthenticationState::LoggedOut);
                  _needs.LoadingScreenService.ReportProgress("LoggingOut", 1);
                  return _needs.Timers.Wait(this, 0.4f);
              })
        .Then(this, [this] {
            _needs.JwtProvider.SetJwt("", "");
            _needs.ResetSignal.Fire();
        });
}

void RealAuthenticator::ShowLoggingOut() {
    _needs.LoadingScreenViewModel.SetBackgroundArt(int(LoadingScreenArtType::Default));
    _needs.GameStateSignal.Fire(GameState::AuthenticationView);
    _needs.LoadingScreenService.Create("LoggingOut");
}

} // namespace Palvo
