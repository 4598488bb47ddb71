/*
 * Declares a state machine over AuthenticationState together with two structs of references, one
 * for the services it calls and one for the screens it shows. The machine takes both structs by
 * reference and keeps them so, which means that whoever builds it has to keep the structs, and
 * what they refer to, alive for as long as it runs. Work for entering, updating or leaving a state
 * sits in private methods, beside helpers that several steps can share. One counter belongs to the
 * process instead of the machine, so it outlives a machine that is replaced.
 */
#pragma once

#include "core/DateTime.h"
#include "modules/startup/Authentication.h"
#include "screens/ModuleMachine.h"

#include <initializer_list>
#include <string>

namespace Palvo {

class AndroidBackButtonExitAppViewModel;
class AuthenticationBackgroundViewModel;
class AuthenticationUIViewModel;
class ContentDownload;
class ErrorViewModel;
class GameStartupFailureViewModel;
class GameStateSignal;
class IAlertIconService;
class IAssetBundleCache;
class IAssetBundleProvider;
class IAssetBundleUpdateInfo;
class IAvatarChoice;
class IDeepLinkService;
class IDialogService;
class IGameResetManager;
class IInternetConnectivityService;
class IJwtProvider;
class ILoadingScreenService;
class IPushNotificationService;
class IRequestInfoService;
class IServerDowntimeService;
class ISettings;
class ITextProvider;
class ITime;
class ITutorialFlow;
class IGreatHallProvider;
class ITutorialInfoService;
class ITutorialProvider;
class ITutorialService;
class InternetConnectivityViewModel;
class LoadingScreenViewModel;
class LoggedOutViewModel;
class LoggingInViewModel;
class LoyaltyRewardViewModel;
class MainUIViewModel;
class SearchingForLocationScreenViewModel;
class ServerDowntimeViewModel;
class TutorialFirstScreenViewModel;
class UpgradeRequiredViewModel;
class UserAgreementViewModel;
// The underlying type is stated so that Remind can take the enum by value without its definition.
// It has to match the definition, or the two declarations conflict.
enum class LocalPushNotificationType : int32_t;
struct ResetSignal;

// The services that the road into the game uses.
struct AuthenticationServices {
    // These are references, so each must be bound when the struct is made and none can be pointed
    // elsewhere later. The order of the members matters to code that fills the struct by position.
    AuthenticationStateSignal& StateSignal;
    IJwtProvider& Jwt;
    GameStateSignal& GameState;
    ILoadingScreenService& Loading;
    IDialogService& Dialogs;
    ResetSignal& Reset;
    ITutorialService& Tutorial;
    IUserAgreementProvider& Agreement;
    ITutorialProvider& TutorialFlows;
    ITutorialInfoService& TutorialInfo;
    IGreatHallProvider& GreatHall;
    IRequestInfoService& RequestInfo;
    ITime& Time;
    IInternetConnectivityService& Connectivity;
    ITextProvider& Texts;
    IAssetBundleProvider& Bundles;
    IAssetBundleCache& BundleCache;
    IAlertIconService& Alerts;
    IGameResetManager& Resets;
    IServerDowntimeService& Downtime;
    ISettings& Settings;
    IPushNotificationService& PushNotifications;
    IDeepLinkService& DeepLinks;
    ContentDownload& Download;
    PromiseTimerRunner& Timers;
};

// Its screens.
struct AuthenticationScreens {
    AuthenticationUIViewModel& Root;
    MainUIViewModel& Main;
    LoggingInViewModel& LoggingIn;
    LoggedOutViewModel& LoggedOut;
    ErrorViewModel& Error;
    UpgradeRequiredViewModel& UpgradeRequired;
    UserAgreementViewModel& UserAgreement;
    InternetConnectivityViewModel& InternetConnectivity;
    GameStartupFailureViewModel& StartupFailure;
    LoyaltyRewardViewModel& LoyaltyReward;
    SearchingForLocationScreenViewModel& SearchingForLocation;
    TutorialFirstScreenViewModel& TutorialFirst;
    AuthenticationBackgroundViewModel& Background;
    ServerDowntimeViewModel& ServerDowntime;
    LoadingScreenViewModel& LoadingScreen;
    AndroidBackButtonExitAppViewModel& ExitQuestion;
    IAvatarChoice& Avatars;
};

// Takes the client from launch into the game: it checks the connection and the servers, downloads the
// content, has the player agree and sign in, and opens the map or the first tutorial.
class AuthenticationStateMachine final : public ModuleMachine<AuthenticationState> {
public:
    AuthenticationStateMachine(AuthenticationServices& services, AuthenticationScreens& screens,
                               Parts& parts);

    // The empty body overrides the base, so a request for a wanted screen does not disturb the
    // state in progress.
    void OpenWantedScreen() override {} // the road goes on

private:
    void OnEntered() override;
    void Go(AuthenticationState state);
    // A caller can name several screens in one call. The array behind an initializer_list lives
    // only as long as that call, so pointers needed later have to be copied out.
    void Show(std::initializer_list<class ViewModel*> screens);
    void Complete(const std::string& loadingTask);
    void CompleteDownloadSoon();
    void Restart();
    void GoToSignIn();

    void DecideInDowntime();
    void DecideOutsideDowntime();
    void NoInternetConnection_Update();
    void LoggedOut_Enter();
    void LoggingIn_Enter();
    void ClientRequiresUpdate_Enter();
    void EnterIntoGame_Enter();
    void EnterIntoGameWithTutorialCheck();
    // The checkpoint comes as a promise, so the caller has to go on in a handler instead of
    // reading it on return.
    Promise<uint32_t> CheckpointOf(const ITutorialFlow& flow, uint32_t told);
    void Remind(LocalPushNotificationType type, TimeSpan after);
    void EnterMap();
    void StartTutorial(const std::string& flow, uint32_t checkpoint);
    void LoyaltyReward_Enter();

    void DownloadAssetBundles_Enter();
    void DownloadAssetBundles_Exit();
    void DownloadAssetBundlesProgressReportingFailure();
    void ClientVersionCheck_Enter();
    void CheckBundleUpdates();
    void AssetBundleRequiresUpdate_Enter();
    void AskForBundleUpdate(const std::vector<std::string>& texts, const Ref<IAssetBundleUpdateInfo>& info);
    void DownloadAssetBundlesFailure_Enter();

    void RestInTutorial();
    void ShowTutorialPage(int page);

    // Failed and stalled downloads of this process, across resets.
    static inline uint32_t _downloadFailures = 0;

    AuthenticationServices& _services;
    AuthenticationScreens& _screens;
    // Starts false for each machine, unlike the static counter above, so a new machine does not
    // inherit it.
    bool _hasLoadedAssetBundles = false;
    // Being a member, this scope ends with the machine at the latest.
    Scope _manifestWait;
};

} // namespace Palvo
