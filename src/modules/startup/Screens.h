#pragma once

#include "core/Lifecycle.h"
#include "engine/views/ViewModel.h"
#include "foundation/contracts/ISettings.h"
#include "modules/startup/Authentication.h"
#include "ui/ComponentViewModel.h"
#include "ui/MainViewModel.h"

// The screens between launch and game. The authentication state machine chooses which of them show.
namespace Palvo {

class IAlertIconService;
class IApplication;
class IDialogService;
class IGameResetManager;
class IPlayerInventory;
class IPlayerProfile;
class IRequestInfoService;
class IServerDowntimeService;
class ITextProvider;
class ITime;
struct LoginSignal;
struct LogoutSignal;

class AuthenticationUIViewModel final : public MainViewModel {
    Q_OBJECT
};

// The picture behind them, while the module is active.
class AuthenticationBackgroundViewModel final : public ComponentViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, true)
    QUIET_PROPERTY(bool, IsModuleActive, false)
protected:
    void OnEnable() override { SetIsModuleActive(true); }
    void OnDisable() override { SetIsModuleActive(false); }
};

class LoggingInViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, LoggingInText, "Logging in...")
};

class ErrorViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, LoginErrorText, "There has been an error! Please try again.")
public:
    explicit ErrorViewModel(AuthenticationStateSignal& authenticationStateSignal)
        : _authenticationStateSignal(authenticationStateSignal) {}
    Q_INVOKABLE void OnErrorButtonClicked() {
        _authenticationStateSignal.Fire(AuthenticationState::LoggedOut);
    }

private:
    AuthenticationStateSignal& _authenticationStateSignal;
};

class UserAgreementViewModel final : public ViewModel {
    Q_OBJECT
public:
    UserAgreementViewModel(IUserAgreementProvider& userAgreementProvider,
                           AuthenticationStateSignal& authenticationStateSignal)
        : _userAgreementProvider(userAgreementProvider),
          _authenticationStateSignal(authenticationStateSignal) {}
    Q_INVOKABLE void OnTermsOfServicePressed() { _userAgreementProvider.OpenTermsOfService(); }
    Q_INVOKABLE void OnPrivacyPolicyPressed() { _userAgreementProvider.OpenPrivacyPolicy(); }
    Q_INVOKABLE void OnAgreeButtonPressed();

private:
    IUserAgreementProvider& _userAgreementProvider;
    AuthenticationStateSignal& _authenticationStateSignal;
};

class UpgradeRequiredViewModel final : public ViewModel {
    Q_OBJECT
public:
    UpgradeRequiredViewModel(IRequestInfoService& requestInfoService, IApplication& application)
        : _requestInfoService(requestInfoService), _application(application) {}
    Q_INVOKABLE void OnUpgradeButtonClicked();

private:
    IRequestInfoService& _requestInfoService;
    IApplication& _application;
};

class GameStartupFailureViewModel final : public ViewModel {
    Q_OBJECT
public:
    explicit GameStartupFailureViewModel(IGameResetManager& resetManager) : _resetManager(resetManager) {}
    Q_INVOKABLE void OnRetryButtonPressed();

private:
    IGameResetManager& _resetManager;
};

class LoyaltyRewardViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QVariantList, Rewards) // of each the kind of item and how many
public:
    LoyaltyRewardViewModel(AuthenticationStateSignal& authenticationStateSignal,
                           IAlertIconService& alertIconService, IPlayerProfile& playerProfile,
                           IPlayerInventory& playerInventory)
        : _authenticationStateSignal(authenticationStateSignal), _alertIconService(alertIconService),
          _playerProfile(playerProfile), _playerInventory(playerInventory) {}
    void OnOpened();
    Q_INVOKABLE void OnCollectPressed();

private:
    AuthenticationStateSignal& _authenticationStateSignal;
    IAlertIconService& _alertIconService;
    IPlayerProfile& _playerProfile;
    IPlayerInventory& _playerInventory;
};

// Asks for the message about once a second while it is shown.
class ServerDowntimeViewModel final : public ViewModel, public ITickable {
    Q_OBJECT
    QUIET_PROPERTY(
        QString, Message,
        "Our servers are currently down for maintenance.\nDon't worry, we'll be back soon.\nThis screen "
        "will automatically refresh.")
public:
    ServerDowntimeViewModel(IServerDowntimeService& serverDowntimeService, ITime& time)
        : _serverDowntimeService(serverDowntimeService), _time(time) {}
    void Run() { _isRunning = true; }
    void Stop() { _isRunning = false; }
    void Tick() override;

private:
    IServerDowntimeService& _serverDowntimeService;
    ITime& _time;
    bool _isRunning = false;
    float _nextRunTime = 0;
};

class SearchingForLocationScreenViewModel final : public ViewModel {
    Q_OBJECT
public:
    SearchingForLocationScreenViewModel(AuthenticationStateSignal& authenticationStateSignal,
                                        IDialogService& dialogService, ITextProvider& textProvider,
                                        LogoutSignal& logoutSignal)
        : _authenticationStateSignal(authenticationStateSignal), _dialogService(dialogService),
          _textProvider(textProvider), _logoutSignal(logoutSignal) {}
    // Its buttons work again.
    void Show() { _buttonPressed = false; }
    Q_INVOKABLE void OnAcceptClick();
    Q_INVOKABLE void OnDontPlayClick();

private:
    AuthenticationStateSignal& _authenticationStateSignal;
    IDialogService& _dialogService;
    ITextProvider& _textProvider;
    LogoutSignal& _logoutSignal;
    bool _buttonPressed = false;
};

class LoggedOutViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(bool, ShowAppleLogin, false)
    QUIET_PROPERTY(QString, LastLoginProvider, "None") // a LoginProviderEnum; None offers every provider
public:
    struct Needs {
        IFacebookLoginService& FacebookLoginService;
        Palvo::AuthenticationStateSignal& AuthenticationStateSignal;
        Palvo::LoggingInViewModel& LoggingInViewModel;
        Palvo::LoginSignal& LoginSignal;
        Palvo::ErrorViewModel& ErrorViewModel;
        IGoogleLoginService& GoogleLoginService;
        IAppleLoginService& AppleLoginService;
        IApplication& Application;
        IDialogService& DialogService;
        ITextProvider& TextProvider;
    };
    explicit LoggedOutViewModel(const Needs& needs);
    Q_INVOKABLE void OnFacebookLoginButtonClicked();
    Q_INVOKABLE void OnGoogleLoginButtonClicked();
    Q_INVOKABLE void OnAppleLoginButtonClicked();
    Q_INVOKABLE void OnUseAnotherLoginButtonPressed();

private:
    void LogInWith(ILoginService& service);

    Needs _needs;
    bool _isAttemptingLogin = false;
};

} // namespace Palvo
