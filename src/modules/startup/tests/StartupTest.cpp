#include "modules/startup/tests/StartupFixture.h"

#include "foundation/contracts/GameState.h"
#include "modules/startup/Screens.h"

namespace Palvo {
namespace {

using State = AuthenticationState;

struct Launch {
    const char* Name;
    std::function<void(StartupFixture&)> Arrange;
    State End;
    const char* Module = ""; // that the game opens
};
std::ostream& operator<<(std::ostream& out, const Launch& launch) { return out << launch.Name; }

void Maintain(StartupFixture& client) {
    client.Downtime.Start = client.Time.Utc - TimeSpan::FromHours(1);
    client.Downtime.End = client.Time.Utc + TimeSpan::FromHours(1);
}
void DemandUpgrade(StartupFixture& client) { client.Manifest.Manifest->UpgradeRequired = true; }
void SignIn(StartupFixture& client) { client.Jwt.Jwt = "token"; }

const Launch launches[] = {
    {"Offline", [](StartupFixture& client) { client.Net.IsConnected = false; }, State::NoInternetConnection},
    {"Maintenance", Maintain, State::ServerDowntime},
    {"MaintenanceOfTheManifest",
     [](StartupFixture& client) {
         Maintain(client);
         client.Manifest.IsThere = {};
     },
     State::ServerDowntime},
    {"MaintenanceForAnOldClient",
     [](StartupFixture& client) {
         Maintain(client);
         DemandUpgrade(client);
     },
     State::ClientRequiresUpdate},
    {"OldClient", DemandUpgrade, State::ClientRequiresUpdate},
    {"NoResetsLeft", [](StartupFixture& client) { client.ResetManager.IsLeft = false; },
     State::DownloadAssetBundlesFailure},
    {"OldContent", [](StartupFixture& client) { client.Bundles.IsOld = true; },
     State::AssetBundleRequiresUpdate},
    {"NoPictures",
     [](StartupFixture& client) {
         client.Bundles.Bundles["Interstitials"] =
             IAssetBundleProvider::BundlePromise::Rejected(Error("There are none"));
     },
     State::UserAgreement},
    {"Newcomer", [](StartupFixture&) {}, State::UserAgreement},
    {"SignedOut", [](StartupFixture& client) { client.Get<IUserAgreementProvider>().SetHasAgreed(true); },
     State::LoggedOut},
    {"SignedIn", SignIn, State::EnterIntoGame, "MappingView"},
    {"Loyal",
     [](StartupFixture& client) {
         SignIn(client);
         client.Icons.Active = {AlertTypeEnum::RecievedLoyaltyRewards};
     },
     State::LoyaltyReward},
    {"InTheTutorial",
     [](StartupFixture& client) {
         SignIn(client);
         client.TutorialInfo.Checkpoint = 3;
         client.Tutorial.Started.Resolve();
     },
     State::TutorialDynamic},
    {"PastTheTutorial",
     [](StartupFixture& client) {
         SignIn(client);
         client.TutorialInfo.Checkpoint = 3;
         client.GreatHall.Level = 2;
     },
     State::EnterIntoGame, "MappingView"},
    {"BrokenTutorial",
     [](StartupFixture& client) {
         SignIn(client);
         client.TutorialInfo.Checkpoint = 3;
         client.Tutorial.Started.Reject(Error("There is no such flow"));
     },
     State::TutorialDynamic, "MappingView"},
};

struct LaunchTest : StartupFixture, testing::WithParamInterface<Launch> {};
INSTANTIATE_TEST_SUITE_P(Startup, LaunchTest, testing::ValuesIn(launches),
                         [](const auto& info) { return std::string(info.param.Name); });

TEST_P(LaunchTest, LeadsToAScreenThatCanBeSeen) {
    GetParam().Arrange(*this);
    EXPECT_EQ(ToString(Start()), ToString(GetParam().End));
    EXPECT_EQ(Led, GetParam().Module);
    EXPECT_FALSE(Loading.IsActive());
}

using StartupTest = StartupFixture;

TEST_F(StartupTest, GoesOnWhenTheConnectionIsBack) {
    Net.IsConnected = false;
    Start();
    Net.IsConnected = true;
    Get<InternetConnectivityViewModel>().OnRetryButtonPressed();
    Play(5);
    EXPECT_EQ(Machine().CurrentState(), State::UserAgreement);
}

// The servers answer, and yet nobody can tell where they are.
TEST_F(StartupTest, GoesOnWhenTheManifestIsBack) {
    Manifest.IsThere = {};
    Start(10);
    EXPECT_TRUE(Get<InternetConnectivityViewModel>().GetScreenIsActive());
    Manifest.IsThere.Resolve();
    Play(5);
    EXPECT_FALSE(Get<InternetConnectivityViewModel>().GetScreenIsActive());
    EXPECT_EQ(Machine().CurrentState(), State::UserAgreement);
}

TEST_F(StartupTest, GivesUpAfterThreeFailedDownloads) {
    Bundles.Bundles["Models"] = IAssetBundleProvider::BundlePromise::Rejected(Error("Cut off"));
    for (int launch = 0; launch < 3; ++launch) Start();
    EXPECT_EQ(Machine().CurrentState(), State::DownloadAssetBundlesFailure);
}

TEST_F(StartupTest, FetchesChangedContentAnew) {
    Bundles.IsOld = true;
    Start();
    EXPECT_NE(Dialogs.LastMessage.find("is 1.23MB"), std::string::npos) << Dialogs.LastMessage;
    EXPECT_EQ(Bundles.Raised + Led, "");
    Dialogs.Closed.Resolve();
    EXPECT_EQ(Bundles.Raised + Led, "models5reset");
}

TEST_F(StartupTest, CollectingTheRewardOpensTheGame) {
    SignIn(*this);
    Icons.Active = {AlertTypeEnum::RecievedLoyaltyRewards};
    Start();
    EXPECT_EQ(Get<LoyaltyRewardViewModel>().GetRewards(),
              QVariantList({QVariant(QVariantList{int(ItemTypeEnum::Rune), 10})}));
    Get<LoyaltyRewardViewModel>().OnCollectPressed();
    EXPECT_EQ(Led, "MappingView");
    EXPECT_EQ(Inventory.Requests, 1); // which shows it
}

TEST_F(StartupTest, ShowsTheTutorialsScreens) {
    SignIn(*this);
    TutorialInfo.Checkpoint = 3;
    Tutorial.Started.Resolve();
    Start();
    const auto ask = [this](State screen) {
        const auto watcher = std::make_shared<TutorialWantSubStateWatcher>();
        Tutorial.Wanted = uint32_t(screen);
        Tutorial.OnTutorialWantsSubState.Raise(watcher);
        Play(0.5f);
        return watcher;
    };
    Tutorial.Current->Module = GameState::MappingView;
    ask(State::TutorialShowFirstScreen);
    EXPECT_TRUE(Get<MainUIViewModel>().GetActiveViews().isEmpty()); // another module's affair

    Tutorial.Current->Module = GameState::AuthenticationView;
    EXPECT_TRUE(ask(State::TutorialShowThirdScreen)->IsDoneChangingToWantedState());
    EXPECT_EQ(Get<MainUIViewModel>().GetActiveViews().size(), 1);
    const auto choice = ask(State::TutorialUserAvatarSelection);
    EXPECT_TRUE(AvatarChoice.IsOpen);
    EXPECT_FALSE(choice->IsDoneChangingToWantedState());
    AvatarChoice.Decided.Resolve();
    Play(0.5f);
    EXPECT_TRUE(choice->IsDoneChangingToWantedState());
    EXPECT_FALSE(AvatarChoice.IsOpen);
    EXPECT_TRUE(ask(State::TutorialShowFifthScreen)->IsDoneChangingToWantedState());
    for (int visit = 0; visit < 2; ++visit) {
        const auto watcher = ask(State::SearchForLocationConfirmScreen);
        EXPECT_FALSE(watcher->IsDoneChangingToWantedState());
        Get<SearchingForLocationScreenViewModel>().OnAcceptClick();
        EXPECT_TRUE(watcher->IsDoneChangingToWantedState());
    }
    EXPECT_EQ(Machine().CurrentState(), State::TutorialDynamic);
}

} // namespace
} // namespace Palvo
