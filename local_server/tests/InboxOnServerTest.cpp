#include "ClientOnServer.h"

#include "../empire/Empires.h"
#include "../social/Friends.h"
#include "../social/Inbox.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/inventory/Resource.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/tests/FakeTutorial.h"
#include "screens/events/SeasonalContestRewardCashPrizePopupViewModel.h"
#include "screens/events/ShownObjectiveLogger.h"
#include "screens/inbox/BaseAttackedInboxEntryViewModel.h"
#include "screens/inbox/BattleReplayBackIntentSignal.h"
#include "screens/inbox/EmpireInboxEntries.h"
#include "screens/inbox/FriendRequestInboxEntries.h"
#include "screens/inbox/InboxViewModel.h"
#include "screens/inbox/RewardInboxEntries.h"
#include "screens/permissions/IPermissionService.h"
#include "screens/player/NameRefusals.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "screens/player/UserNameViewModel.h"
#include "screens/player/UserProfileEntryIntentSignal.h"
#include "screens/player/UserProfileViewModel.h"
#include "screens/social/FriendsViewModel.h"
#include "screens/social/InstallSocial.h"
#include "screens/tests/BindTravel.h"
#include "screens/tests/FakeScreenHost.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "stores/inbox/IInboxNotificationHandler.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/ILootCrateItemProvider.h"
#include "stores/tests/FakeBaseProvider.h"
#include "ui/ErrorNotices.h"

namespace LocalServer {
namespace {

struct ProfileFakes {
    struct : IPermissionService {
        bool HasPermission(PermissionType) override { return true; }
        Promise<bool> RequestPermission(PermissionType) override { return {}; }
        bool CanRequestPermission(PermissionType) override { return false; }
    } Permissions;
    FakeScreenHost Map;
    FakeTutorial Tutorial;
    FakeBaseProvider Bases;

    void Install(Container& services) {
        services.Bind<IPermissionService>().ToInstance(Permissions);
        services.Bind<ITutorialService>().ToInstance(Tutorial);
        services.Bind<IBaseProvider>().ToInstance(Bases);
        services.Bind<Navigator>().ToInstance(Map.Navigator);
        services.Bind<GameStateSignal>().ToInstance(Map.Modules);
        BindTravel(services);
        services.BindEach<IInboxNotificationHandler, VisitBaseSetupSignal, BattleReplayBackIntentSignal,
                          UserProfileEntryIntentSignal, ErrorNotices, ShownObjectiveLogger, NameRefusals,
                          UserNameViewModel, ProfileStatsViewModel,
                          SeasonalContestRewardCashPrizePopupViewModel, UserProfileViewModel>();
        InstallSocial(services);
    }
};

// The profile as the player taps it, and the server far away.
struct InboxOnServerTest : ProfileFakes, ClientOnServer {
    UserProfileViewModel& Profile = Services.Resolve<UserProfileViewModel>();
    InboxViewModel& Inbox = *Profile.GetInbox();

    InboxOnServerTest()
        : ClientOnServer([this](Container& services) {
              services.Bind<Frames>().ToInstance(Loop);
              Install(services);
          }) {}

    void Send(const std::string& kind, Arguments more = {}) {
        more["mail"] = kind;
        ControlInbox(Game, Player, more);
    }
    void Open() {
        Profile.OnInboxTabPressed();
        Pass(1);
    }
    // What the player sees must be what the server has.
    std::string Shown() {
        std::string ids;
        for (const auto& entry : Inbox.InboxEntryList()) ids += entry->InboxEntryItem()->ItemId + " ";
        return ids;
    }
    std::string OnServer() {
        std::string ids;
        for (auto mail = Player.Inbox.rbegin(); mail != Player.Inbox.rend(); ++mail)
            ids += mail->ItemId.value_or("") + " ";
        return ids;
    }
    template <class Entry> Entry& Get(size_t index = 0) {
        return dynamic_cast<Entry&>(Inbox.InboxEntryList()[index]);
    }
    Ref<InboxItem> Arrive(NotificationTypeEnum kind, const std::string& id) {
        const auto item = std::make_shared<InboxItem>();
        item->InboxItemType = kind;
        item->ItemId = id;
        Services.Resolve<IInboxNotificationHandler>().OnInboxNotificationHandled.Raise(item);
        return item;
    }
};

TEST_F(InboxOnServerTest, LetsThePlayerJoinAnEmpireThatInvitesThem) {
    ControlEmpires(Game, Player, {{"join", "empire-2"}, {"rank", "PendingInvite"}});
    Open();
    Get<EmpireInboxInvitedViewModel>().OnClickAccept();
    Dialogs.Decided.Resolve(true);
    Pass(1);
    EXPECT_EQ(Inbox.InboxEntryList().Count(), 0u);
    EXPECT_EQ(EmpireOf(Game, Player)->Id, "empire-2");
    Pass(1);
    EXPECT_EQ(OnServer(), ""); // the letter has no more to say
}

TEST_F(InboxOnServerTest, TellsWhyARequestComesBack) {
    for (const bool isAnswered : {false, true}) {
        ControlFriends(Game, Game.Players()[1], {{"befriend", Player.Id}});
        Inbox.SetupInbox();
        Open();
        if (isAnswered) Player.Inbox.clear(); // on another device
        const std::string name = std::exchange(Game.Players()[1].NickName, "Somebody");
        Get<FriendRequestInboxEntryViewModel>().OnAcceptPressed();
        std::exchange(Dialogs.Decided, {}).Resolve(true);
        Pass(1);
        EXPECT_EQ(Inbox.InboxEntryList().Count(), isAnswered ? 0u : 1u);
        EXPECT_EQ(Dialogs.LastMessage, "This could not be saved. Please try again."); // no texts are there
        Dialogs.LastMessage = "";
        Game.Players()[1].NickName = name;
        Player.Inbox.clear();
    }
}

TEST_F(InboxOnServerTest, ShowsAMessageOfEachKind) {
    for (const auto& kind : Palvo::TableOf<NotificationTypeEnum>().Members()) Send(kind.Name);
    Send("SeasonalContestRewardReceived", {{"place", "1"}});
    Open();
    while (Inbox.GetLoadMoreButtonActive()) {
        Inbox.OnLoadMoreInboxItemsPressed();
        Pass(1);
    }
    EXPECT_EQ(Shown(), OnServer());
    EXPECT_EQ(Inbox.InboxEntryList().Count(), 32u);
    for (const auto& entry : Inbox.InboxEntryList())
        EXPECT_EQ(ViewFaults(*entry), "") << entry->metaObject()->className();
    EXPECT_EQ(ViewFaults(Profile), "");
    EXPECT_FALSE(Inbox.InboxEntryList()[0].GetCanBeSwipedAway());
}

TEST_F(InboxOnServerTest, PutsNewsBelowWhatIsPinned) {
    Send("GettingStarted");
    Player.Inbox.back().PinnedAt = Time.Utc;
    Send("WelcomeToSpells");
    std::swap(Player.Inbox[0], Player.Inbox[1]);
    Arrive(NotificationTypeEnum::WelcomeBackGift, "early"); // the first page will bring it
    Open();
    const std::string before = Shown();
    Arrive(NotificationTypeEnum::WelcomeBackGift, "late");
    Arrive(NotificationTypeEnum::WelcomeBackGift, "late");
    EXPECT_EQ(Inbox.InboxEntryList().Count(), 3u);
    EXPECT_EQ(Inbox.InboxEntryList()[1].InboxEntryItem()->ItemId, "late");
}

TEST_F(InboxOnServerTest, KeepsThePagesThatThePlayerHasLoaded) {
    Send("GettingStarted", {{"times", "25"}});
    Open();
    Inbox.OnLoadMoreInboxItemsPressed();
    Pass(1);
    EXPECT_EQ(Inbox.InboxEntryList().Count(), 20u);
    Send("WelcomeToSpells");
    Inbox.SetupInbox();
    Pass(1);
    EXPECT_EQ(Inbox.InboxEntryList().Count(), 21u);
    Inbox.OnLoadMoreInboxItemsPressed();
    Pass(1);
    EXPECT_EQ(Shown(), OnServer());
    EXPECT_FALSE(Inbox.GetLoadMoreButtonActive());
}

TEST_F(InboxOnServerTest, TriesThePageAgainThatHasFailed) {
    Send("GettingStarted", {{"times", "25"}});
    Open();
    Send("WelcomeToSpells");
    Line = Connection::LosesRequests;
    Inbox.SetupInbox();
    Pass(10);
    EXPECT_TRUE(Inbox.GetInboxRetryActive());
    Line = Connection::Works;
    Inbox.OnInboxRetryButtonPressed();
    Pass(1);
    EXPECT_EQ(Inbox.InboxEntryList()[0].InboxEntryItem()->InboxItemType,
              NotificationTypeEnum::WelcomeToSpells);
}

TEST_F(InboxOnServerTest, PaysOnceWhateverHappensToTheAnswer) {
    for (const Connection line : {Connection::Works, Connection::LosesRequests, Connection::LosesAnswers}) {
        Player.Inbox.clear();
        Send("MerchantEventRewardRecieved", {{"runes", "25"}});
        Send("ReferralCompleted");
        Inbox.InboxEntryList().Clear();
        Inbox.SetupInbox();
        Pass(1);
        const int32_t runes = AmountOf(Player, ItemTypeEnum::Rune);
        News.clear();
        auto& referral = Get<ReferralInboxEntryViewModel>(0);
        auto& crate = Get<MerchantEventRewardInboxEntryViewModel>(1);
        Line = line;
        for (int tap = 0; tap < 2; ++tap) referral.OnCollectPressed();
        for (int tap = 0; tap < 2; ++tap) crate.OnCollectButtonClicked();
        Pass(2);
        Line = Connection::Works;
        Pass(60);
        // Whoever saw nothing come of it taps once more.
        for (size_t left = Inbox.InboxEntryList().Count(); left-- > 0;) {
            if (auto* again = dynamic_cast<ReferralInboxEntryViewModel*>(&Inbox.InboxEntryList()[left]))
                again->OnCollectPressed();
            else
                Inbox.InboxEntryList()[left].RemoveInboxItem();
        }
        Pass(5);
        EXPECT_EQ(Shown(), OnServer()) << int(line);
        EXPECT_EQ(Inbox.InboxEntryList().Count(), 1u) << int(line);
        EXPECT_FALSE(Get<ReferralInboxEntryViewModel>(0).GetCanCollect()) << int(line);
        EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Rune), runes + 20 + 25) << int(line);
        EXPECT_EQ(std::ranges::count(News, "Crate: " + Player.NickName), 1) << int(line);
    }
}

TEST_F(InboxOnServerTest, WhoeverThrowsItAwayGetsTheRunesOfAFriend) {
    IPlayerInventory& inventory = Services.Resolve<IPlayerInventory>();
    Send("ReferralCompleted");
    inventory.Setup();
    Open();
    const int32_t runes = AmountOf(Player, ItemTypeEnum::Rune);
    Get<ReferralInboxEntryViewModel>().RemoveInboxItem();
    Pass(2);
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Rune), runes + 20);
    EXPECT_EQ(inventory.GetResourceItem(ResourceItemTypeEnum::Rune).Value().ResourceValue, runes + 20);
}

// Or a full store would seem to take in what it has no room for.
TEST_F(InboxOnServerTest, ACrateKnowsWhatThePlayerHadBefore) {
    Send("MerchantEventRewardRecieved", {{"runes", "25"}});
    Open();
    const int32_t runes = AmountOf(Player, ItemTypeEnum::Rune);
    Get<MerchantEventRewardInboxEntryViewModel>().OnCollectButtonClicked();
    Pass(2);
    const auto crate = Services.Resolve<ILootCrateItemProvider>().GetLootCrateItem();
    const std::vector<Resource>& before = crate.Value()->OriginalPlayerInventory;
    const auto had = std::ranges::find(before, ResourceItemTypeEnum::Rune, &Resource::ResourceType);
    ASSERT_NE(had, before.end());
    EXPECT_EQ(had->ResourceValue, runes);
}

TEST_F(InboxOnServerTest, StrikesBackOnce) {
    Send("PlayerBaseAttacked", {{"from", "player-3"}});
    Open();
    auto& attack = Get<BaseAttackedInboxEntryViewModel>();
    Ref<BaseInfo> target;
    Services.Resolve<BaseInfoSignal>().Subscribe(nullptr, [&](const Ref<BaseInfo>& base) { target = base; });
    attack.OnReplayPressed(); // it has no battle
    EXPECT_EQ(target, nullptr);
    Line = Connection::LosesRequests;
    attack.OnRetaliatePressed();
    Pass(20);
    EXPECT_EQ(Dialogs.LastMessage, "Cannot Retaliate against player");
    Line = Connection::Works;
    attack.OnRetaliatePressed();
    Pass(1);
    ASSERT_TRUE(target);
    EXPECT_EQ(target->BaseID, Game.Players()[2].BaseId);
    Bases.Info = std::make_shared<BaseInfo>(); // an attack on somebody else
    Services.Resolve<RetaliationSignal>().Fire();
    EXPECT_FALSE(attack.GetUserRetaliated());
    Bases.Info = target;
    Services.Resolve<RetaliationSignal>().Fire();
    EXPECT_TRUE(attack.GetUserRetaliated());
    const auto strikeBack = [&] {
        NoteRetaliation(Game, Player, target->RetaliationEntryOptions.InboxId, Time.Utc);
    };
    strikeBack();
    EXPECT_THROW(strikeBack(), Refusal);
    SavedBattle& begun = Game.Battles().emplace_back(); // whose answer was lost
    begun.AttackerId = Player.Id;
    begun.StartedAt = Time.Utc;
    EXPECT_NO_THROW(strikeBack());
}

TEST_F(InboxOnServerTest, ChangesANameOrTellsWhyNot) {
    UserNameViewModel& name = *Profile.GetName();
    Give(Player, ItemTypeEnum::Rune, 500);
    Services.Resolve<IPlayerInventory>().Setup();
    Pass(1);
    const QString before = name.GetUserName();
    const auto ask = [&](const char* wanted) {
        Dialogs.LastTitle.clear();
        Dialogs.Decided = Promise<bool>::Resolved(true);
        name.OnUserNameEditPressed();
        name.SetNewUserName(wanted);
        name.OnUserNameConfirmButtonPressed();
        name.OnUserNameConfirmButtonPressed(); // one attempt at a time
        Pass(2);
        return Dialogs.LastTitle;
    };
    EXPECT_EQ(ask(""), "");
    EXPECT_EQ(ask("abc"), "Username Too Short!");
    EXPECT_EQ(ask("anameofmorethanletters"), "Too Long!");
    EXPECT_EQ(ask("mossgate"), "Arleady Taken!");
    EXPECT_EQ(ask("Barbarian"), "Invalid Name");
    EXPECT_EQ(name.GetUserName(), before);
    const int32_t runes = AmountOf(Player, ItemTypeEnum::Rune);
    EXPECT_EQ(ask("Rowan"), "Are you sure?");
    EXPECT_EQ(name.GetUserName(), "Rowan");
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Rune), runes - 50);
}

TEST_F(InboxOnServerTest, MakesFriendsWhileTheInboxIsLoadedAnew) {
    ControlFriends(Game, Game.Players()[1], {{"befriend", Player.Id}});
    Open();
    Get<FriendRequestInboxEntryViewModel>().OnAcceptPressed();
    Inbox.SetupInbox();
    Pass(1);
    Inbox.SetupInbox(); // asked before the request was accepted, answered after
    Dialogs.Decided.Resolve(true);
    Pass(1);
    EXPECT_EQ(Shown(), OnServer());
    Profile.OnFriendsTabPressed();
    ASSERT_EQ(Profile.GetFriends()->FriendsList().Count(), 1u);
    EXPECT_EQ(Profile.GetFriends()->FriendsList()[0].GetUserName(), "Mossgate");
    EXPECT_EQ(ViewFaults(Profile), "");
}

} // namespace
} // namespace LocalServer
