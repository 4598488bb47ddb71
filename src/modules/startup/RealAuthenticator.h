#pragma once

#include "core/Owner.h"

namespace Palvo {

class AuthenticationStateSignal;
class ErrorViewModel;
class GameStateSignal;
class IFacebookLoginService;
class IGoogleLoginService;
class IJwtProvider;
class ILoadingScreenService;
class LoadingScreenViewModel;
class LoggingInViewModel;
class PromiseTimerRunner;
struct LoginSignal;
struct LogoutSignal;
struct ResetSignal;

// Enters the game after a sign-in, and signs the player out, which ends in a reset.
class RealAuthenticator final : private Owner {
public:
    struct Needs {
        Palvo::LoginSignal& LoginSignal;
        Palvo::LogoutSignal& LogoutSignal;
        Palvo::AuthenticationStateSignal& AuthenticationStateSignal;
        Palvo::GameStateSignal& GameStateSignal;
        IJwtProvider& JwtProvider;
        ILoadingScreenService& LoadingScreenService;
        Palvo::LoggingInViewModel& LoggingInViewModel;
        Palvo::ErrorViewModel& ErrorViewModel;
        Palvo::LoadingScreenViewModel& LoadingScreenViewModel;
        Palvo::ResetSignal& ResetSignal;
        IFacebookLoginService& FacebookLoginService;
        IGoogleLoginService& GoogleLoginService;
        PromiseTimerRunner& Timers;
    };
    explicit RealAuthenticator(const Needs& needs);

private:
    void OnLoginSignal();
    void OnLogoutSignal();
    void EnterIntoGame();
    void ShowLoggingOut();

    Needs _needs;
};

} // namespace Palvo
