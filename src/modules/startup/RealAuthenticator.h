#pragma once

#include "engine/scene/Component.h"
#include "screens/IGameModule.h"

namespace Palvo {

class AuthenticationStateSignal;
class AuthenticationUIViewModel;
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

// The authentication module as the rest of the game sees it. It enters the game after a sign-in, and signs
// the player out, which ends in a reset.
class RealAuthenticator final : public Component, public IAuthenticator {
public:
    struct Needs {
        AuthenticationUIViewModel& ModuleMainViewModel;
        IStateMachineBase& ModuleStateMachine;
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

    SceneObject& ModuleObject() override { return Object(); }
    IStateMachineBase& ModuleStateMachine() override { return _needs.ModuleStateMachine; }
    MainViewModel& ModuleMainViewModel() override;
    bool IsLoggedIn() override;

private:
    void OnLoginSignal();
    void OnLogoutSignal();
    void EnterIntoGame();
    void ShowLoggingOut();

    Needs _needs;
};

} // namespace Palvo
