#pragma once

#include "engine/scene/Component.h"
#include "modules/contracts/IGameModule.h"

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
    RealAuthenticator(AuthenticationUIViewModel& moduleMainViewModel, IStateMachineBase& moduleStateMachine,
                      LoginSignal& loginSignal, LogoutSignal& logoutSignal,
                      AuthenticationStateSignal& authenticationStateSignal, GameStateSignal& gameStateSignal,
                      IJwtProvider& jwtProvider, ILoadingScreenService& loadingScreenService,
                      LoggingInViewModel& loggingInViewModel, ErrorViewModel& errorViewModel,
                      LoadingScreenViewModel& loadingScreenViewModel, ResetSignal& resetSignal,
                      IFacebookLoginService& facebookLoginService, IGoogleLoginService& googleLoginService,
                      PromiseTimerRunner& timers);

    SceneObject& ModuleObject() override { return Object(); }
    IStateMachineBase& ModuleStateMachine() override { return _moduleStateMachine; }
    MainViewModel& ModuleMainViewModel() override;
    bool IsLoggedIn() override;

private:
    void OnLoginSignal();
    void OnLogoutSignal();
    void EnterIntoGame();
    void ShowLoggingOut();

    AuthenticationUIViewModel& _moduleMainViewModel;
    IStateMachineBase& _moduleStateMachine;
    LogoutSignal& _logoutSignal;
    AuthenticationStateSignal& _authenticationStateSignal;
    GameStateSignal& _gameStateSignal;
    IJwtProvider& _jwtProvider;
    ILoadingScreenService& _loadingScreenService;
    LoggingInViewModel& _loggingInViewModel;
    ErrorViewModel& _errorViewModel;
    LoadingScreenViewModel& _loadingScreenViewModel;
    ResetSignal& _resetSignal;
    IFacebookLoginService& _facebookLoginService;
    IGoogleLoginService& _googleLoginService;
    PromiseTimerRunner& _timers;
};

} // namespace Palvo
