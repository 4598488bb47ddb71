#include "modules/startup/Screens.h"

#include "api/contracts/IRequestInfoService.h"
#include "api/records/ApiRoute.h"
#include "api/records/inventory/Resource.h"
#include "core/Errors.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "engine/contracts/IApplication.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/IServerDowntimeService.h"
#include "foundation/contracts/SessionSignals.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/session/IGameResetManager.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/Texts.h"

namespace Palvo {
namespace {

std::string StorePage(IApplication& application) { return "market://details?id=" + application.Identifier(); }

} // namespace

void UserAgreementViewModel::OnAgreeButtonPressed() {
    _userAgreementProvider.SetHasAgreed(true);
    _authenticationStateSignal.Fire(AuthenticationState::LoggedOut);
    AttributionEvents::Log("AgreementAccepted");
}

void UpgradeRequiredViewModel::OnUpgradeButtonClicked() {
    _requestInfoService.GetBaseApiUri()
        .Then(this,
              [this](const Ref<ApiRoute>& route) {
                  const std::string& link = route->GetStoreUri(_application.Platform());
                  _application.OpenURL(link.empty() ? StorePage(_application) : link);
              })
        .Catch(this, [this](const std::exception&) { _application.OpenURL(StorePage(_application)); });
}

void GameStartupFailureViewModel::OnRetryButtonPressed() {
    try {
        _resetManager.ForceReset();
    } catch (const std::exception& error) {
        Log::Exception(error, "GameStartupFailureViewModel.OnRetryButtonPressed() Failed!");
    }
}

void LoyaltyRewardViewModel::OnOpened() {
    _playerProfile.GetLoyaltyRewards().Then(this, [this](const std::vector<Resource>& rewards) {
        QVariantList shown;
        for (const Resource& reward : rewards)
            shown.push_back(QVariant(QVariantList{int(reward.ResourceType), reward.ResourceValue}));
        SetRewards(shown);
    });
}

void LoyaltyRewardViewModel::OnCollectPressed() {
    _alertIconService.DismissAlertIcons({AlertTypeEnum::RecievedLoyaltyRewards})
        .Then(this, [this] { return _playerInventory.Setup(); }) // the answer does not tell of the reward
        .Catch(this, [](const std::exception&) {});
    _authenticationStateSignal.Fire(AuthenticationState::EnterIntoGame);
    AttributionEvents::Log("LoyaltyRewardCollected");
}

void ServerDowntimeViewModel::Tick() {
    if (!_isRunning || _time.Time() < _nextRunTime) return;
    _nextRunTime = _time.Time() + 1;
    _serverDowntimeService.GetMessage().Then(
        this, [this](const std::string& message) { SetMessage(QString::fromStdString(message)); });
}

void SearchingForLocationScreenViewModel::OnAcceptClick() {
    if (std::exchange(_buttonPressed, true)) return;
    _authenticationStateSignal.Fire(AuthenticationState::SearchForLocationConfirmPress);
}

void SearchingForLocationScreenViewModel::OnDontPlayClick() {
    if (std::exchange(_buttonPressed, true)) return;
    GetTextsOr(_textProvider, this,
               {"Tutorial.LocationDontPlayAreYouSure", "Tutorial.LocationDontPlayConfirm",
                "Tutorial.LocationDontPlayShareLocation"},
               {"Are you sure? This will log you out", "Exit", "Accept"})
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _dialogService.DisplayAlert("", texts[0], texts[1], texts[2], false);
              })
        .Then(this, [this](bool exits) {
            _buttonPressed = false;
            if (exits)
                _logoutSignal.Fire();
            else
                _authenticationStateSignal.Fire(AuthenticationState::SearchForLocationConfirmPress);
        });
}

LoggedOutViewModel::LoggedOutViewModel(const Needs& needs) : _needs(needs) {
    SetShowAppleLogin(needs.Application.Platform() == ApplicationPlatform::IPhonePlayer);
}

void LoggedOutViewModel::OnFacebookLoginButtonClicked() { LogInWith(_needs.FacebookLoginService); }

void LoggedOutViewModel::OnGoogleLoginButtonClicked() { LogInWith(_needs.GoogleLoginService); }

void LoggedOutViewModel::OnAppleLoginButtonClicked() { LogInWith(_needs.AppleLoginService); }

void LoggedOutViewModel::LogInWith(ILoginService& service) {
    if (std::exchange(_isAttemptingLogin, true)) return;
    _needs.AuthenticationStateSignal.Fire(AuthenticationState::LoggingIn);
    _needs.LoggingInViewModel.SetLoggingInText("Logging in...");
    service.Login()
        .Then(this,
              [this] {
                  _needs.LoginSignal.Fire();
                  _isAttemptingLogin = false;
              })
        .Catch(this, [this, &service](const std::exception_ptr& error) {
            const QString text = "Uh Oh! " + QString::fromStdString(MessageOf(error));
            _needs.LoggingInViewModel.SetLoggingInText(text);
            service.Logout().Catch(this, [](const std::exception&) {}).Then(this, [this, text] {
                _needs.AuthenticationStateSignal.Fire(AuthenticationState::Error);
                _needs.ErrorViewModel.SetLoginErrorText(text);
                _isAttemptingLogin = false;
            });
        });
}

void LoggedOutViewModel::OnUseAnotherLoginButtonPressed() {
    AttributionEvents::Log("UseAnotherLoginPressed");
    GetTextsOr(
        _needs.TextProvider, this,
        {"Authorization.UseAnotherLogin.Head", "Authorization.UseAnotherLogin.Message"},
        {"Using another account!",
         "Looks like you're logging in with a different account than the one you used last time you played "
         "Veyra Realms. This may create a new account for you. Would you like to proceed?"})
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _needs.DialogService.DisplayAlert(texts[0], texts[1], true, false);
              })
        .Then(this, [this](bool proceeds) {
            if (proceeds) SetLastLoginProvider("None");
        });
}

} // namespace Palvo

#include "moc_Screens.cpp"
