#include "api/records/army/Army.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/social/Friends.h"
#include "api/tests/ApiFakes.h"
#include "core/Base64.h"
#include "engine/scene/Scene.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/outside/links/IgnoreDeepLinkSignal.h"
#include "modules/outside/notifications/BattleResultViewModel.h"
#include "modules/outside/notifications/DesktopNotificationTray.h"
#include "modules/outside/notifications/INotificationTray.h"
#include "modules/outside/notifications/IPushKit.h"
#include "modules/outside/notifications/MerchantEventRewardViewModel.h"
#include "modules/outside/notifications/NotificationHandlers.h"
#include "modules/outside/notifications/PushNotificationService.h"
#include "protocol/messages/Inbox.h"
#include "screens/Navigator.h"
#include "stores/base/BaseSignals.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakeGreatHall.h"
#include "stores/tests/FakeNotificationService.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/FakePlayerProfile.h"
#include "ui/MainCanvases.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/services/TickableCountLerpController.h"

#include <QTest>

namespace Palvo {
namespace {

struct PushTest : testing::Test {
    struct : IPushKit {
        std::string Id = "device";
        std::string PushId() override { return Id; }
        void SetPlayer(const std::string&) override {}
    } Kit;
    struct : INotificationTray {
        std::string Heard;
        void CreateChannel(const std::string&, const std::string&, const std::string&) override {}
        void Schedule(int32_t, TimeSpan, const std::string& title, const std::string& body,
                      const std::string& channel) override {
            Heard += title + "|" + body + "|" + channel;
        }
        void Cancel(int32_t) override {}
    } Tray;
    struct : FakeJwtProvider {
        std::optional<std::string> PlayerId() override { return "me"; }
    } Jwt;
    struct : FakeNotificationService {
        Ref<RetreiveNotifications> Handed;
        void HandleNotifications(const Ref<RetreiveNotifications>& all) override { Handed = all; }
    } Notifications;
    FakeTime Time;
    PalvoTime Clock{Time};
    PromiseTimerRunner Timers{Time};
    IApiClientPlayer Api;
    FakeTutorial Tutorial;
    LoadingScreenService Loading;
    FakeTextProvider Texts;
    IgnoreDeepLinkSignal Ignore;
    LoginSignal Login;
    LogoutSignal Logout;
    PushNotificationService Push{
        {Kit, Tray, Api, Jwt, Notifications, Tutorial, Loading, Texts, Timers, Ignore, Login, Logout}};
    std::string Asked; // of the server
    Promise<> Answer = Promise<>::Resolved();

    PushTest() {
        Api.Notifications.Put = [this](const std::string& id) { return Asked += "read " + id + " ", Answer; };
        Api.Notifications.Identifier.Put = [this](const std::string& id) {
            return Asked += "+" + id, Answer;
        };
        Api.Notifications.Identifier.Delete = [this](const std::string& id) {
            return Asked += "-" + id, Answer;
        };
    }
    void Pass(float seconds) {
        for (; seconds > 0; seconds -= 0.5f) {
            Time.Advance(0.5f);
            Timers.Tick();
        }
    }
    static std::string Attack(const std::string& id, const std::string& player) {
        NotificationDataProto message;
        message.Identifier = id;
        message.PlayerId = player;
        return ToBase64(Serializer::Serialize(message));
    }
};

TEST_F(PushTest, TellsTheServerOfTheDeviceOnceAPlayerIsSignedIn) {
    Push.Initialize();
    Pass(2);
    EXPECT_EQ(Asked, "");
    Jwt.Jwt = "token";
    Answer = Promise<>::Rejected(Error("offline"));
    Pass(2);
    EXPECT_EQ(Asked, "+device");
    Answer = Promise<>::Resolved();
    Login.Fire(); // a failure does not count as done
    Pass(3);
    Login.Fire();
    Pass(3);
    EXPECT_EQ(Asked, "+device+device");
    Logout.Fire();
    Logout.Fire();
    EXPECT_EQ(Asked, "+device+device-device");
}

TEST_F(PushTest, ReadsWhatIsForThePlayer) {
    Push.Initialize();
    const PushNotification push{"",
                                {{"0", Attack("a", "me")},
                                 {"5", "no message"},
                                 {"note", Attack("b", "me")},
                                 {"99", Attack("c", "me")},
                                 {"16", Attack("d", "somebody")}}};
    Kit.OnReceived.Raise(push);
    EXPECT_FALSE(Notifications.Handed); // nobody is signed in
    Jwt.Jwt = "token";
    Kit.OnReceived.Raise(push);
    EXPECT_EQ(Notifications.Handed->BaseNotifications.at(0)->Identifier, "a");
    EXPECT_EQ(Asked, "read a ");
}

TEST_F(PushTest, KeepsLinksShutThatNobodyHasOpened) {
    Push.Initialize();
    std::string ignored;
    Ignore.Subscribe(nullptr, [&](const std::string& link) { ignored += link; });
    Push.OnGainedFocus();
    Time.Advance(1);
    Kit.OnReceived.Raise({"veyra://opened", {}});
    Time.Advance(0.1f);
    Kit.OnReceived.Raise({"veyra://came", {}});
    EXPECT_EQ(ignored, "veyra://came");
}

TEST_F(PushTest, RemindsInTheWordsOfTheKind) {
    using Kind = LocalPushNotificationType;
    const std::string alternate = "BaseBuildingFinishedUpgradingPushNotificationAlternate";
    Push.CreateLocalPushNotification(Kind::TwoDaysSincePlayingPushNotification, TimeSpan::FromHours(1));
    Push.CreateLocalPushNotification(*Parse<Kind>(alternate), TimeSpan()); // has no words of its own
    Texts.Texts = {{alternate + ".Title", "Bigger"}, {alternate + ".Body", "Better"}};
    Push.CreateLocalPushNotification(*Parse<Kind>(alternate), TimeSpan());
    EXPECT_EQ(Tray.Heard, "|The world of Veyra is awaiting your return!|TwoDaysSincePlayingPushNotification"
                          "Bigger|Better|BaseBuildingFinishedBuildingPushNotification");
}

TEST(DesktopNotificationTrayTest, TellsTheLogWhereNoDesktopListens) {
    qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere");
    struct : ILoggingSystemHandler {
        std::string Heard;
        void Log(LogTypeEnum, const std::string&, const std::string& message) override { Heard += message; }
    } handler;
    Log log(handler);
    FakeTime time;
    const PalvoTime clock(time);
    PromiseTimerRunner timers(time);
    DesktopNotificationTray tray(timers);
    tray.Schedule(1, TimeSpan::FromSeconds(5), "Never", "shown", "");
    tray.Schedule(1, TimeSpan::FromSeconds(60), "Troops Ready!", "To battle!", "");
    tray.Schedule(2, TimeSpan::FromSeconds(5), "Cancelled", "", "");
    tray.Cancel(2);
    time.Advance(59);
    timers.Tick();
    QTest::qWait(20);
    EXPECT_EQ(handler.Heard, "");
    time.Advance(1);
    timers.Tick();
    EXPECT_TRUE(QTest::qWaitFor([&] { return !handler.Heard.empty(); }));
    EXPECT_EQ(handler.Heard, "Troops Ready! - To battle!");
}

struct HandlersTest : PushTest {
    struct : FakeAlertIcons {
        std::string Heard;
        void UpdateAlertIcons(const std::vector<Ref<AlertIcon>>& icons) override {
            Heard += ToString(icons.at(0)->AlertType) + std::to_string(icons[0]->AlertCount()) + " ";
        }
    } Icons;
    struct Screen : IScreenHost {
        std::string Name = "Battle";
        GameState Module() const override { return GameState::BaseView; }
        bool Open(std::string_view) override { return true; }
        void GoBack() override {}
        void GoHome() override {}
        std::string CurrentScreen() const override { return Name; }
        bool MayLeave() const override { return Name != "Battle"; }
    } Shown;
    Frames Loop;
    Scene World{Loop};
    NotificationPopupMainViewModel& Layer = World.Add("Popups").Add<NotificationPopupMainViewModel>();
    BattleResultViewModel Results{Layer};
    FakePlayerInventory Inventory;
    struct : FakeGreatHall {
        int Setups = 0;
        Promise<> Setup() override { return ++Setups, Promise<>(); }
    } Hall;
    RefreshBaseBuildingSignal Buildings;
    FakePlayerProfile Profile;
    GameStateSignal State;
    BaseViewStateSignal BaseState;
    Navigator Screens{State};

    ~HandlersTest() override { World.Clear(); }
    Ref<BaseAttackedNotification> Attack(BattleOutcome outcome, bool isOld = false) {
        const auto attack = std::make_shared<BaseAttackedNotification>();
        attack->RaiderUsername = "Mossgate";
        attack->AttackedAt = Time.Utc - TimeSpan::FromMinutes(5);
        attack->BattleOutcome = outcome;
        attack->ResourcesRaided = {{ResourceItemTypeEnum::Gold, 300}, {ResourceItemTypeEnum::Wood, 20}};
        attack->DefenderCrownsGained = -12;
        attack->IsOfflineNotification = isOld;
        return attack;
    }
};

TEST_F(HandlersTest, TellOfAttacksTogetherAndNotDuringABattle) {
    PlayerBaseAttackedPopupNotificationHandler handler(
        {Notifications, Inventory, Hall, Buildings, Profile, Results, BaseState, Screens, Loading, Timers});
    int refreshes = 0; // of the buildings, which hold less now
    Buildings.Subscribe(nullptr, [&] { ++refreshes; });
    Screens.Add(Shown);
    State.Fire(GameState::BaseView);
    Notifications.Send(Attack(BattleOutcome::TwoStarVictory, true));
    Pass(2);
    Notifications.Send(Attack(BattleOutcome::Defeat));
    Pass(2);
    EXPECT_EQ(refreshes, 1);
    EXPECT_EQ(Hall.Setups, 1);
    Shown.Name = "Victory";
    Pass(1);
    EXPECT_FALSE(Results.IsShown());
    Shown.Name = "PlayerBaseView";
    Pass(0.5f);
    ASSERT_TRUE(Results.IsShown());
    ASSERT_EQ(Results.BattleRaidEntrys().Count(), 2u);
    const BattleEntryViewModel& lost = Results.BattleRaidEntrys()[0];
    EXPECT_TRUE(lost.GetWasDefeated());
    EXPECT_FALSE(Results.BattleRaidEntrys()[1].GetWasDefeated());
    EXPECT_EQ(lost.GetGoldAmount(), 300);
    EXPECT_EQ(lost.GetStoneAmount(), 0);
    EXPECT_EQ(lost.GetCrownAmount(), 12);
    EXPECT_EQ(ViewFaults(Results), "");

    Notifications.Send(Attack(BattleOutcome::TwoStarVictory)); // it waits for the player to read the others
    Pass(2);
    EXPECT_EQ(Results.BattleRaidEntrys().Count(), 2u);
    Results.OnReturnButtonClicked();
    Pass(0.5f);
    EXPECT_EQ(Results.BattleRaidEntrys().Count(), 1u);

    // What came while the player was away waits for their base.
    Results.OnReturnButtonClicked();
    Notifications.Send(Attack(BattleOutcome::TwoStarVictory, true));
    Pass(2);
    EXPECT_FALSE(Results.IsShown());
    BaseState.Fire(BaseViewState::PlayerBaseView);
    Pass(2);
    EXPECT_TRUE(Results.IsShown());
}

TEST_F(HandlersTest, MakeEntriesOfTheInbox) {
    InboxNotificationHandler inbox(Notifications, Icons);
    std::vector<Ref<InboxItem>> items;
    inbox.OnInboxNotificationHandled.Subscribe(nullptr,
                                               [&](const Ref<InboxItem>& item) { items.push_back(item); });
    Notifications.Send(Attack(BattleOutcome::TwoStarVictory, true));
    Notifications.Send(Attack(BattleOutcome::TwoStarVictory));
    const auto request = std::make_shared<FriendRequestReceivedNotification>();
    request->BaseTileLocation = {12, -7.25f};
    Notifications.Send(request);
    const auto village = std::make_shared<VillageLostNotification>();
    village->VillageLostInboxItem = std::make_shared<VillageLostInboxItem>();
    Notifications.Send(village);
    ASSERT_EQ(items.size(), 3u);
    EXPECT_EQ(items[0]->BattleData->RaiderUserName, "Mossgate");
    EXPECT_FALSE(items[0]->SentToInboxAt);
    EXPECT_EQ(items[1]->FriendRequestData->BaseTileLocation, "(12.0, -7.3)");
    EXPECT_EQ(items[2]->VillageLostInboxItem, village->VillageLostInboxItem);
    EXPECT_EQ(items[2]->SentToInboxAt, Time.Utc);
    EXPECT_EQ(Icons.Heard, "NewInboxMessages1 ");
}

TEST_F(HandlersTest, AnnounceFriends) {
    FriendRequestAcceptedNotificationHandler accepted(Notifications, Icons);
    std::string heard;
    accepted.OnFriendRequestAccepted.Subscribe(nullptr,
                                               [&](const Ref<FriendItem>& item) { heard += item->UserName; });
    const auto friendship = std::make_shared<FriendRequestAcceptedNotification>();
    friendship->PlayerUserName = "Cleo";
    Notifications.Send(friendship);
    friendship->IsOfflineNotification = true;
    Notifications.Send(friendship);
    EXPECT_EQ(heard, "Cleo");
    EXPECT_EQ(Icons.Heard, "NewFriends1 ");
}

TEST_F(HandlersTest, ShowTheRewardOfAMerchantUntilItIsCollected) {
    TickableCountLerpController counts(Time);
    MerchantEventRewardViewModel reward(Layer, Texts, counts, Timers);
    MerchantEventRewardNotificationHandler handler(Notifications, reward);
    Texts.Texts = {{"Events.CollectRewardText", "A chest from {0}!"}};
    const auto isShown = [&] { return Layer.GetActiveViews().contains(&reward); };
    const auto pass = [&](int quarters) {
        for (; quarters > 0; --quarters) {
            Time.Advance(0.25f);
            Timers.Tick();
            counts.Tick();
        }
    };
    const auto news = std::make_shared<MerchantEventRewardNotification>();
    news->MerchantName = "Old Mill";
    news->Rewards = {{ResourceItemTypeEnum::Rune, 50}};
    Notifications.Send(news);
    EXPECT_FALSE(isShown()); // it waits in the inbox
    handler.ShowPopup(*news);
    ASSERT_TRUE(isShown());
    EXPECT_EQ(reward.GetCollectRewardText(), "A chest from Old Mill!");
    EXPECT_EQ(reward.GetRewardCount(), 50);
    EXPECT_EQ(ViewFaults(reward), "");

    reward.OnReturnButtonClicked();
    pass(4);
    EXPECT_EQ(reward.GetRewardCount(), 0);
    reward.OnReturnButtonClicked(); // nothing is left to collect
    EXPECT_TRUE(isShown());
    pass(7);
    EXPECT_FALSE(isShown());

    news->Rewards.clear();
    handler.ShowPopup(*news);
    EXPECT_TRUE(isShown());
    EXPECT_EQ(reward.GetRewardCount(), 0);
}

} // namespace
} // namespace Palvo
