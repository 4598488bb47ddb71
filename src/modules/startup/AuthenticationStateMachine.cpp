#include "modules/startup/AuthenticationStateMachine.h"

#include "api/contracts/IRequestInfoService.h"
#include "api/records/ApiRoute.h"
#include "core/Errors.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "foundation/contracts/IDeepLinkService.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/IInternetConnectivityService.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/IPushNotificationService.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/ITutorialProvider.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/downtime/ServerDowntimeService.h"
#include "modules/startup/ContentDownload.h"
#include "modules/startup/Screens.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/connectivity/InternetConnectivityViewModel.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "screens/main/MainScreens.h"
#include "screens/player/IAvatarChoice.h"
#include "screens/session/BackButton.h"
#include "screens/session/IGameResetManager.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/player/ITutorialInfoService.h"
#include "ui/Texts.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <QLocale>

namespace Palvo {
namespace {

using State = AuthenticationState;

const std::string downloadTask = "Download_ALL_AssetBundle";
const std::string enterTask = "AuthenticationEnterIntoGame";
const std::string connectionTask = "AuthenticationInitConnectionCheck";
const std::string versionTask = "ClientVersionCheck";

} // namespace

AuthenticationStateMachine::AuthenticationStateMachine(AuthenticationServices& services,
                                                       AuthenticationScreens& screens, Parts& parts)
    : ModuleMachine(GameState::AuthenticationView, State::LoggedOut, services.StateSignal, parts),
      _services(services), _screens(screens) {
    const auto clear = [this] { _screens.Root.RemoveAllViews(); };
    On(State::NoInternetConnection,
       {.Enter = [this] { _screens.InternetConnectivity.SetScreenIsActive(true); },
        .Update = [this] { NoInternetConnection_Update(); }});
    On(State::DownloadAssetBundles,
       {.Enter = [this] { DownloadAssetBundles_Enter(); }, .Exit = [this] { DownloadAssetBundles_Exit(); }});
    On(State::ClientVersionCheck, {.Enter = [this] { ClientVersionCheck_Enter(); }});
    On(State::AssetBundleRequiresUpdate, {.Enter = [this] { AssetBundleRequiresUpdate_Enter(); }});
    On(State::DownloadAssetBundlesFailure, {.Enter = [this] { DownloadAssetBundlesFailure_Enter(); }});
    On(State::ClientRequiresUpdate, {.Enter = [this] { ClientRequiresUpdate_Enter(); }});
    On(State::ServerDowntime, {.Enter =
                                   [this] {
                                       Show({&_screens.ServerDowntime});
                                       _screens.ServerDowntime.Run();
                                   },
                               .Exit = [this] { _screens.ServerDowntime.Stop(); }});
    On(State::UserAgreement, {.Enter = [this] { Show({&_screens.UserAgreement}); }});
    On(State::LoggedOut, {.Enter = [this] { LoggedOut_Enter(); }});
    On(State::LoggingIn, {.Enter = [this] { LoggingIn_Enter(); }, .Exit = clear});
    On(State::Error, {.Enter = [this] { Show({&_screens.Error}); }});
    On(State::EnterIntoGame, {.Enter = [this] { EnterIntoGame_Enter(); }});
    On(State::LoyaltyReward, {.Enter = [this] { LoyaltyReward_Enter(); },
                              .Exit =
                                  [this, clear] {
                                      AttributionEvents::Log("LoyaltyRewardLeft");
                                      clear();
                                  }});
    On(State::TutorialDynamic,
       {.Enter = [] { Log::Trace("TutorialDynamic_Enter", "AuthenticationStateMachine"); }});
    On(State::SearchForLocationConfirmScreen, {.Enter = [this] {
           _screens.SearchingForLocation.Show();
           Show({&_screens.SearchingForLocation});
       }});
    On(State::SearchForLocationConfirmPress, {.Enter = [this] {
           _screens.Root.RemoveView(_screens.SearchingForLocation);
           RestInTutorial();
       }});
    On(State::TutorialShowFirstScreen, {.Enter = [this] { ShowTutorialPage(1); }});
    On(State::TutorialShowSecondScreen, {.Enter = [this] { ShowTutorialPage(2); }});
    On(State::TutorialShowThirdScreen, {.Enter = [this] { ShowTutorialPage(3); }});
    On(State::TutorialShowFourthScreen, {.Enter = [this] { ShowTutorialPage(4); }});
    On(State::TutorialUserAvatarSelection,
       {.Enter =
            [this] {
                Remind(LocalPushNotificationType::PlayerHasNotCompletedTutorialPushNotification,
                       TimeSpan::FromHours(24));
                _screens.Background.SetIsActive(false); // the avatars stand on a stage
                _screens.Avatars.Begin().Then(this, [this] { RestInTutorial(); });
            },
        .Exit =
            [this] {
                // They stand there until the next picture covers them.
                _services.Timers.Wait(this, 0.4f).Then(this, [this] {
                    if (CurrentState() == State::TutorialUserAvatarSelection) return; // again
                    _screens.Avatars.End();
                    _screens.Background.SetIsActive(true);
                });
            }});
    // It has nothing to show; a flow that asks for it goes on.
    On(State::TutorialShowFifthScreen, {.Enter = [this] { RestInTutorial(); }});
    On(State::TutorialTransitionToMapping, {.Enter = [this] {
           _screens.LoadingScreen.SetShouldShowClouds(true);
           _screens.LoadingScreen.SetIsActive(false);
           FinishTutorialStep();
       }});
}

void AuthenticationStateMachine::Go(AuthenticationState state) { _services.StateSignal.Fire(state); }

void AuthenticationStateMachine::Show(std::initializer_list<ViewModel*> screens) {
    _screens.Root.SetActiveViews(QList<ViewModel*>(screens));
}

void AuthenticationStateMachine::Complete(const std::string& loadingTask) {
    _services.Loading.ReportProgress(loadingTask, 1);
}

void AuthenticationStateMachine::CompleteDownloadSoon() {
    if (_services.Loading.HasLoadingScreen(downloadTask))
        _services.Timers.Wait(this, 2.5f).Then(this, [this] { Complete(downloadTask); });
}

void AuthenticationStateMachine::Restart() {
    // Once the resets are used up, nobody answers the signal.
    if (_services.Resets.CanReset())
        _services.Reset.Fire();
    else
        Go(AuthenticationState::DownloadAssetBundlesFailure);
}

void AuthenticationStateMachine::GoToSignIn() {
    if (_services.Jwt.HasJwt())
        Go(AuthenticationState::LoggingIn);
    else
        Go(_services.Agreement.HasAgreed() ? AuthenticationState::LoggedOut
                                           : AuthenticationState::UserAgreement);
}

// Connection and servers

void AuthenticationStateMachine::OnEntered() {
    // A log-out enters this state again while the player still holds a token: answers that come later than
    // the state lasts must not open the game.
    const auto whileHere = [this](auto step) {
        return [this, step](const auto&... answer) {
            if (CurrentState() == AuthenticationState::Init) step(answer...);
        };
    };
    _services.Loading.Create(connectionTask);
    _services.Connectivity.CheckConnection()
        .Progress(this,
                  [this](float progress) { _services.Loading.ReportProgress(connectionTask, progress); })
        .Finally(this, [this] { Complete(connectionTask); })
        .Then(this,
              [this](bool isConnected) {
                  if (!isConnected) throw Error("The servers cannot be reached");
                  return ServerDowntimeServiceExtentions::IsCurrentlyInDowntime(_services.Downtime,
                                                                                _services.Time.NtpUtcTime());
              })
        .Then(this, whileHere([this](bool isInDowntime) {
                  if (isInDowntime)
                      DecideInDowntime();
                  else
                      DecideOutsideDowntime();
              }))
        .Catch(this, [this](const std::exception&) {
            if (CurrentState() == AuthenticationState::Init) Go(AuthenticationState::NoInternetConnection);
        });
}

void AuthenticationStateMachine::DecideInDowntime() {
    Go(AuthenticationState::ServerDowntime);
    _services.RequestInfo.GetBaseApiUri().Then(this, [this](const Ref<ApiRoute>& route) {
        if (route->UpgradeRequired && CurrentState() == AuthenticationState::ServerDowntime)
            Go(AuthenticationState::ClientRequiresUpdate);
    });
}

void AuthenticationStateMachine::DecideOutsideDowntime() {
    if (!_services.Resets.CanReset())
        Go(AuthenticationState::DownloadAssetBundlesFailure);
    else if (!_hasLoadedAssetBundles)
        Go(AuthenticationState::DownloadAssetBundles);
    else
        GoToSignIn();
}

void AuthenticationStateMachine::NoInternetConnection_Update() {
    if (_screens.InternetConnectivity.GetScreenIsActive()) return;
    if (!_hasLoadedAssetBundles)
        Go(AuthenticationState::DownloadAssetBundles);
    else
        GoToSignIn();
}

void AuthenticationStateMachine::ClientRequiresUpdate_Enter() {
    Show({&_screens.UpgradeRequired});
    AttributionEvents::Log("UpdateRequiredShown");
}

// Sign-in

void AuthenticationStateMachine::LoggedOut_Enter() {
    _screens.LoggedOut.SetLastLoginProvider(
        QString::fromStdString(ToString(_services.Settings.LastUsedLoginProvider())));
    Show({&_screens.LoggedOut, &_screens.ExitQuestion});
    AttributionEvents::Log("SignInShown");
    AttributionEvents::Log("SignInShownAgain");
}

void AuthenticationStateMachine::LoggingIn_Enter() {
    Show({&_screens.LoggingIn});
    if (_services.Jwt.HasJwt()) Go(AuthenticationState::EnterIntoGame);
}

void AuthenticationStateMachine::EnterIntoGame_Enter() {
    _services.Loading.Create(enterTask);
    if (!_services.Resets.CanReset()) {
        Go(AuthenticationState::DownloadAssetBundlesFailure);
        return;
    }
    _services.Alerts.CheckActiveAlertIcons({AlertTypeEnum::RecievedLoyaltyRewards})
        .Catch(this, [](const std::exception&) { return 0; })
        .Then(this, [this](int32_t rewards) {
            if (rewards > 0)
                Go(AuthenticationState::LoyaltyReward);
            else
                EnterIntoGameWithTutorialCheck();
        });
}

void AuthenticationStateMachine::EnterIntoGameWithTutorialCheck() {
    const auto quarter = [this](int number) {
        return [this, number](float progress) {
            _services.Loading.ReportProgress(enterTask, 0.25f * (float(number) + progress));
        };
    };
    const auto chosen = std::make_shared<Ref<ITutorialFlow>>();
    _services.TutorialInfo.GetAssignedTutorialId()
        .Progress(this, quarter(0))
        .Then(this,
              [this, quarter](const std::string& id) {
                  return _services.TutorialFlows.GetTutorialFlow(id).Progress(this, quarter(1));
              })
        .Then(this,
              [this, quarter, chosen](const Ref<ITutorialFlow>& flow) {
                  *chosen = flow;
                  return _services.TutorialInfo.GetTutorialCheckpoint().Progress(this, quarter(2));
              })
        .Then(this, [this, chosen](uint32_t told) { return CheckpointOf(**chosen, told); })
        .Then(this,
              [this, chosen](uint32_t checkpoint) {
                  Remind(LocalPushNotificationType::TwoDaysSincePlayingPushNotification,
                         TimeSpan::FromHours(48));
                  if (checkpoint == (*chosen)->FinalStage())
                      EnterMap();
                  else
                      StartTutorial((*chosen)->Identifier(), checkpoint);
              })
        .Catch(this, [this](const std::exception& error) {
            Log::Exception(error, "RealAuthenticator.EnterIntoGame() Failed");
            EnterMap();
        });
}

// An old checkpoint may have been told again after the end. It would lead the player back to what they have
// done long ago.
Promise<uint32_t> AuthenticationStateMachine::CheckpointOf(const ITutorialFlow& flow, uint32_t told) {
    return _services.GreatHall.GetGreatHallLevel()
        .Catch(this, [](const std::exception&) { return 0u; })
        .Then(this, [this, told, end = flow.FinalStage()](uint32_t greatHall) {
            if (told == end || greatHall < GreatHallPastTutorials) return told;
            _services.TutorialInfo.UpdateCheckpoint(end).Catch(this, [](const std::exception&) {});
            return end;
        });
}

// A device that cannot remind is no reason to keep the player waiting.
void AuthenticationStateMachine::Remind(LocalPushNotificationType type, TimeSpan after) {
    const auto attempt = [](auto call) {
        try {
            call();
        } catch (const std::exception&) {
        }
    };
    attempt([&] { _services.PushNotifications.CancelLocalPushNotification(type); });
    attempt([&] { _services.PushNotifications.CreateLocalPushNotification(type, after); });
}

// Or wherever the link leads by which the player came.
void AuthenticationStateMachine::EnterMap() {
    if (_services.DeepLinks.HasWaitingActivation())
        _services.DeepLinks.RunWaitingActivation();
    else
        _services.GameState.Fire(GameState::MappingView);
    CompleteDownloadSoon();
    Complete(enterTask);
}

void AuthenticationStateMachine::StartTutorial(const std::string& flow, uint32_t checkpoint) {
    Go(AuthenticationState::TutorialDynamic);
    _services.Tutorial.StartTutorial(flow, checkpoint)
        .Progress(
            this,
            [this](float progress) { _services.Loading.ReportProgress(enterTask, 0.75f + 0.25f * progress); })
        .Finally(this, [this] { Complete(enterTask); })
        .Catch(this,
               [this](const std::exception& error) {
                   Log::Exception(error, "Failed To Start Tutorial");
                   _services.GameState.Fire(GameState::MappingView);
               })
        .Then(this, [this] { _services.DeepLinks.RunWaitingActivation(); });
    CompleteDownloadSoon();
}

void AuthenticationStateMachine::LoyaltyReward_Enter() {
    AttributionEvents::Log("LoyaltyRewardShown");
    _screens.LoyaltyReward.OnOpened();
    Show({&_screens.LoyaltyReward});
    CompleteDownloadSoon();
    Complete(enterTask);
}

// Content

void AuthenticationStateMachine::DownloadAssetBundles_Enter() {
    Show({&_screens.LoggingIn});
    _screens.LoggingIn.SetLoggingInText("Initializing Veyra Realms...");
    _services.Loading.Create(downloadTask);
    _services.Download.Run(downloadTask, _services.Jwt.HasJwt() ? 0.5f : 0.98f)
        .Then(
            this, [this] { Go(AuthenticationState::ClientVersionCheck); },
            [this](const std::exception_ptr& error) {
                Log::Exception(MessageOf(error), "Issue Downloading asset bundles!");
                DownloadAssetBundlesProgressReportingFailure();
            });
}

void AuthenticationStateMachine::DownloadAssetBundles_Exit() {
    _screens.LoggingIn.SetLoggingInText("Logging in...");
}

void AuthenticationStateMachine::DownloadAssetBundlesProgressReportingFailure() {
    if (_downloadFailures > 1) {
        Go(AuthenticationState::DownloadAssetBundlesFailure);
        return;
    }
    ++_downloadFailures;
    Restart();
}

void AuthenticationStateMachine::ClientVersionCheck_Enter() {
    _services.Loading.Create(versionTask);
    // The servers' pings answer all along: only the wait tells that the manifest cannot be had.
    _services.Timers.Wait(&_manifestWait, 5).Then(&_manifestWait, [this] {
        _screens.InternetConnectivity.SetScreenIsActive(true);
    });
    _services.RequestInfo.GetBaseApiUri()
        .Progress(this, [this](float progress) { _services.Loading.ReportProgress(versionTask, progress); })
        .Finally(this, [this] { Complete(versionTask); })
        .Then(this,
              [this](const Ref<ApiRoute>& route) {
                  _manifestWait.Renew();
                  _screens.InternetConnectivity.Dismiss();
                  if (route->UpgradeRequired) {
                      Complete(downloadTask);
                      Go(AuthenticationState::ClientRequiresUpdate);
                  } else {
                      _hasLoadedAssetBundles = true;
                      CheckBundleUpdates();
                  }
              })
        .Catch(this, [this](const std::exception&) { Restart(); });
}

void AuthenticationStateMachine::CheckBundleUpdates() {
    _services.Bundles.GetAssetBundleUpdateInfo()
        .Then(this,
              [this](const Ref<IAssetBundleUpdateInfo>& info) {
                  const bool needsUpdate = info->RequiresUpdates();
                  // With a token the bar stands at the download's share until the game is entered.
                  if (needsUpdate || !_services.Jwt.HasJwt()) Complete(downloadTask);
                  if (needsUpdate)
                      Go(AuthenticationState::AssetBundleRequiresUpdate);
                  else
                      GoToSignIn();
              })
        .Catch(this, [this](const std::exception& error) {
            Complete(downloadTask);
            Log::Exception(error, "AuthenticationStateMachine.ClientVersionCheck_Enter() - "
                                  "AssetBundleProvider.GetAssetBundleUpdateInfo() Failed!");
            Go(AuthenticationState::AssetBundleRequiresUpdate);
        });
}

void AuthenticationStateMachine::AssetBundleRequiresUpdate_Enter() {
    _screens.Root.RemoveAllViews();
    const auto info = std::make_shared<Ref<IAssetBundleUpdateInfo>>();
    _services.Bundles.GetAssetBundleUpdateInfo()
        .Then(this,
              [info](const Ref<IAssetBundleUpdateInfo>& known) {
                  *info = known;
                  return known->GetTotalUpdateSize();
              })
        .Catch(this, [](const std::exception&) { return int64_t(0); })
        .Then(this, [this, info](int64_t bytes) {
            const std::string size = QLocale::system().toString(double(bytes) * 1e-6, 'f', 2).toStdString();
            const std::vector<std::string> builtIn = {
                "New content available!",
                "You need to download the additional content. The download size is " + size +
                    "MB. \n \n A strong internet connection is recommended",
                "Start Download"};
            _services.Timers.Wait(this, 1)
                .Then(this,
                      [this, size] {
                          return _services.Texts.GetText(
                              std::vector<TextWithArgs>{{"AssetBundleRequiresUpdate.Title"},
                                                        {"AssetBundleRequiresUpdate.Message", {size}},
                                                        {"AssetBundleRequiresUpdate.Button"}});
                      })
                .Catch(this, [builtIn](const std::exception&) { return builtIn; })
                .Then(this, [this, info](const std::vector<std::string>& texts) {
                    AskForBundleUpdate(texts, *info);
                });
        });
}

void AuthenticationStateMachine::AskForBundleUpdate(const std::vector<std::string>& texts,
                                                    const Ref<IAssetBundleUpdateInfo>& info) {
    _services.Dialogs.DisplayAlert(texts[0], texts[1], texts[2], false).Then(this, [this, info] {
        if (info)
            for (const std::string& name : info->NeededAssetBundleNames())
                _services.BundleCache.SetAssetBundleCacheVersion(
                    name, _services.BundleCache.GetAssetBundleCacheVersion(name) + 1);
        Restart();
    });
}

void AuthenticationStateMachine::DownloadAssetBundlesFailure_Enter() {
    Show({&_screens.StartupFailure});
    for (const std::string& task : _services.Loading.AllLoadingScreens()) Complete(task);
}

// The tutorial's screens

void AuthenticationStateMachine::RestInTutorial() {
    Go(AuthenticationState::TutorialDynamic);
    FinishTutorialStep();
}

void AuthenticationStateMachine::ShowTutorialPage(int page) {
    _screens.Background.SetIsActive(false); // they are pictures of their own
    _screens.Main.SetActiveViews({&_screens.TutorialFirst});
    _screens.TutorialFirst.ShowPage(page);
    const auto frames = std::make_shared<int>(0);
    _services.Timers.Until(this, [frames] { return ++*frames > 1; }).Then(this, [this] { RestInTutorial(); });
}

} // namespace Palvo
