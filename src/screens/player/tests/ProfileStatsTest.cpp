/*
 * Tests the profile page of a player as seen by a viewer called Ada. A real empire service runs on
 * faked API calls, so the buttons follow from the ranks, weights and capacities set up in the
 * fixture. Others holds the profiles the server knows, Standing the viewer's empire and rank, and
 * Done records the requests for a change. The promises Changed and Dialogs.Decided stay open until
 * a test settles them, which lets it switch profiles or refuse a change in between.
 */
#include "screens/player/ProfileStatsViewModel.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/empire/Empire.h"
#include "api/records/player/Player.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/tests/FakeTextProvider.h"
#include "protocol/enumerations/Empires.h"
#include "screens/tests/BindTravel.h"
#include "screens/tests/FakeScreenHost.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "stores/empire/EmpireServiceBridge.h"
#include "stores/tests/FakeFriends.h"
#include "stores/tests/FakePlayerProfile.h"
#include "stores/tests/StoreFixture.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

using Rank = EmpireRankTypeEnum;
using Role = EmpireRoleTypeEnum;
using Exit = ProfileStatsViewModel::ExitIntent;

struct ProfileStatsTest : StoreFixture {
    IApiClientEmpires EmpiresApi;
    FakePlayerProfile Player;
    // Refers to the members above it, so they have to be declared first.
    EmpireServiceBridge Empires{EmpiresApi, Api, Player, Timers, Logout};
    FakeFriends Friends;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    ErrorNotices Notices{Texts, Dialogs};
    VisitBaseSetupSignal Visit;
    FakeScreenHost Map;
    Container Services;
    Owned<ProfileStatsViewModel> Profile;
    // The empire inside is shared, so members added later also show up in answers based on it.
    EmpireRetrieve Standing;
    std::map<std::string, ProfileStats> Others; // by their names
    std::string Done;
    // Settles promotions, demotions and kicks alike.
    Promise<> Changed;
    bool IsConnected = true;

    ProfileStatsTest() {
        // Must come before Travel is resolved below, as it supplies the bindings.
        BindTravel(Services);
        Profile = MakeOwned<ProfileStatsViewModel>(
            ProfileStatsViewModel::Needs{Api, Friends, Player, Empires, Texts, Dialogs, Notices, Map.Modules,
                                         Visit, Map.Navigator, Services.Resolve<Travel>()});
        // Tells two failures apart: no connection, which may pass, and an unknown name, for which
        // the server does answer. Both are decided at the time of the call, so a test can restore
        // the connection and try again.
        Api.Profile.Get = [this](const std::string& name, const std::string&) {
            if (!IsConnected) return Promise<Ref<ProfileStats>>::Rejected(Error("No connection"));
            return Others.contains(name) ? Answered(Others[name])
                                         : Promise<Ref<ProfileStats>>::Rejected(ApiResponseException(
                                               ErrorTypeEnum::PlayerMetaNotFoundException));
        };
        const auto empire = std::make_shared<Empire>();
        empire->EmpireId = "home";
        const std::vector<Role> all = {Role::InvitePlayers, Role::RemovePlayers, Role::UpgradePlayerRank,
                                       Role::DowngradePlayerRank};
        // Emperor and King hold the same rights and Lord none. Any difference between what the
        // first two may do therefore comes from the weights and capacities.
        empire->RankRolesGranted = {{Rank::Emperor, all}, {Rank::King, all}, {Rank::Lord, {}}};
        empire->EmpireRankWeights = {{Rank::Emperor, 3}, {Rank::King, 2}, {Rank::Lord, 1}};
        empire->EmpireRankCapacities = {{Rank::Emperor, 1}, {Rank::King, 2}, {Rank::Lord, 20}};
        Standing.Empire = empire;
        Standing.PlayerRank = Rank::Emperor;
        EmpiresApi.Get = [this](const std::string&) { return Answered(Standing); };
        EmpiresApi.Members.Put = [this](const std::string&, const std::string& name,
                                        const UpdateEmpireMemberArgs& args) {
            // Logs the request as name and new rank, as in "Other King ", before handing out the
            // open promise.
            return Done += name + " " + ToString(*args.Rank) + " ", Changed;
        };
        EmpiresApi.Members.Delete = [this](const std::string&, const std::string& name) {
            // A kick has to answer with an empire, so the shared promise is turned into one that
            // delivers it.
            return Done += "kick " + name + " ",
                   Changed.Then(nullptr, [this] { return Ref<Empire>(Standing.Empire); });
        };
        Belong("home");
    }
    void Belong(const std::string& empireId) {
        PlayerEmpireInfo info;
        info.EmpireId = empireId;
        Empires.Setup(info);
    }
    // Ranks below PendingInvite count as active members and the others as pending, which relies on
    // the order of the enum. The profile is also created in Others, so that opening it succeeds.
    void Join(const std::string& name, Rank rank) {
        const auto member = std::make_shared<EmpireMember>();
        member->UserName = name;
        member->EmpireRank = rank;
        (rank < Rank::PendingInvite ? Standing.Empire->ActiveMembers : Standing.Empire->PendingMembers)
            .push_back(member);
        Others[name].EmpireId = "home";
    }
    void Open(const std::string& name, Exit exit = Exit::FriendsList) {
        Profile->SetupAndActivateViewModel(name, exit, 4);
    }
    // What the viewer may do: invite, promote, demote, kick, cancel an invite.
    std::string Actions() const {
        // The letters come in a fixed order, so "pk" means that promoting and kicking are offered
        // and nothing else.
        return std::string(Profile->GetShowInviteButton() ? "i" : "") +
               (Profile->GetShowPromotePlayerButton() ? "p" : "") +
               (Profile->GetShowDemotePlayerButton() ? "d" : "") + (Profile->GetShowKickButton() ? "k" : "") +
               (Profile->GetShowCancelEmpireInviteButton() ? "c" : "");
    }
};

TEST_F(ProfileStatsTest, ShowsWhatIsKnownOfAPlayer) {
    Others["Old <b>Ferry"] = {.BaseId = "base", .TotalBattles = 8, .BattleWinPercentage = 0.123456};
    Friends.Add("Old <b>Ferry");
    Open("Old <b>Ferry");
    // 12.3456 percent is rounded to two decimals.
    EXPECT_EQ(Profile->GetFriendlyWinPercentage(), "12.35%");
    EXPECT_TRUE(Profile->GetIsFriend() && Profile->GetIsBaseInfoSet() && !Profile->GetIsPlayer());
    EXPECT_EQ(ViewFaults(*Profile), "");

    Others["Ada"].BattleWinPercentage = 0.5;
    Open("Ada"); // the viewer, who has no base
    // Trailing zeros are dropped, giving "50%" and not "50.00%".
    EXPECT_EQ(Profile->GetFriendlyWinPercentage(), "50%");
    EXPECT_TRUE(Profile->GetIsPlayer() && !Profile->GetIsFriend() && !Profile->GetIsBaseInfoSet());
    Open("Gone");
    // An unknown player is a finished answer: the page counts as set up and not as failed,
    // although a message is shown.
    EXPECT_TRUE(Profile->GetCouldNotFindPlayer() && Profile->GetStatsSetup());
    EXPECT_FALSE(Profile->GetHasFailed());
    EXPECT_EQ(Dialogs.LastMessage, "Failed to load updated profile info!");
}

TEST_F(ProfileStatsTest, LoadsAgainAfterAFailure) {
    Others["Old Ferry"].BaseId = "base";
    IsConnected = false;
    Open("Old Ferry");
    EXPECT_TRUE(Profile->GetHasFailed());
    IsConnected = true;
    // The retry takes no name, so the page must have kept the one whose loading failed.
    Profile->OnRetryButtonPressed();
    EXPECT_TRUE(!Profile->GetHasFailed() && !Profile->GetIsPlayer() && Profile->GetIsBaseInfoSet());
}

TEST_F(ProfileStatsTest, OffersWhatTheViewersRankAllows) {
    Join("King", Rank::King);
    Join("Lord", Rank::Lord);
    Join("Invited", Rank::PendingInvite);
    Others["Stranger"] = {};
    Others["Enemy"].EmpireId = "other";
    // An Emperor can demote a King but not raise one to Emperor, and can raise a Lord, who has no
    // lower rank to fall to. A King has the right to promote, yet may not lift a Lord to King, nor
    // touch another King. Inviting needs the right to do so and a player without an empire, which
    // rules out Enemy.
    const std::tuple<Rank, const char*, const char*> cases[] = {
        {Rank::Emperor, "King", "dk"}, {Rank::Emperor, "Lord", "pk"}, {Rank::Emperor, "Invited", "kc"},
        {Rank::King, "Lord", "k"},     {Rank::King, "King", ""},      {Rank::Lord, "Lord", ""},
        {Rank::Lord, "Stranger", ""},  {Rank::King, "Stranger", "i"}, {Rank::Emperor, "Enemy", ""}};
    for (const auto& [own, name, actions] : cases) {
        // Set before Open, so that the page is built for this rank.
        Standing.PlayerRank = own;
        Open(name);
        EXPECT_EQ(Actions(), actions) << ToString(own) << " sees " << name;
    }
    Belong("");
    Open("Stranger");
    EXPECT_EQ(Actions(), "");
}

TEST_F(ProfileStatsTest, ThePressDecidesWhoIsMeant) {
    Join("Lord", Rank::Lord);
    Join("Other", Rank::Lord);
    Open("Lord");
    Profile->OnKickButtonPush();
    Open("Other"); // before the player answers
    // The question was about Lord, so agreeing must kick Lord even though Other is now on display.
    Dialogs.Decided.Resolve(true);
    // Empties the log, so that later checks see new requests alone.
    EXPECT_EQ(std::exchange(Done, ""), "kick Lord ");
    EXPECT_EQ(Map.CurrentScreen(), "ProfileStats"); // the other one stays open
    // The kick is refused after the page has moved on, and the player is still told.
    Changed.Reject(ApiResponseException(ErrorTypeEnum::RemovingEmpireMemberWithoutRequiredRoleException));
    EXPECT_EQ(Dialogs.LastMessage, "This could not be saved. Please try again.");

    Profile->OnPromoteButtonPressed();
    EXPECT_EQ(Done, "Other King ");
    // Two Kings fill the capacity of 2 that the fixture gives that rank.
    Join("K1", Rank::King);
    Join("K2", Rank::King);
    Open("Lord");
    Profile->OnPromoteButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Limit reached! Your empire can only have 2 Senators");
    // The log is unchanged, so the limit was noticed before any request went out.
    EXPECT_EQ(Done, "Other King ");
}

TEST_F(ProfileStatsTest, AFriendWhoCannotBeRemovedStaysOne) {
    Others["Old Ferry"] = {};
    Others["Mossgate"] = {};
    Friends.Add("Old Ferry");
    Open("Old Ferry");
    Profile->OnRemoveFriendPressed();
    Dialogs.Decided.Resolve(true);
    EXPECT_EQ(Friends.Removed, "friend of Old Ferry");
    // The friend disappears as soon as the player agrees, before the server has answered. The
    // refusal below has to undo that.
    EXPECT_FALSE(Profile->GetIsFriend());
    Friends.Removal.Reject(Error("Refused"));
    EXPECT_TRUE(Profile->GetIsFriend());

    Open("Mossgate");
    Profile->OnRemoveFriendPressed();
    // Mossgate is no friend, so the press sends no removal and the earlier record stands.
    EXPECT_EQ(Friends.Removed, "friend of Old Ferry");
}

TEST_F(ProfileStatsTest, AVisitLeadsBackToWhereTheProfileWasOpened) {
    Others["Old Ferry"].BaseId = "base";
    std::string ends;
    Visit.Subscribe(nullptr, [&](const std::string& name, int32_t, VisitBaseExitIntent end) {
        ends += name + " " + ToString(end) + ", ";
    });
    // The end of a visit depends on both the module and the way the profile was opened.
    // Leaderboards on the map gives Leaderboards_Map, and a friend request in the base gives
    // Inbox_Base.
    for (const auto& [module, exit] : {std::pair(GameState::MappingView, Exit::Leaderboards),
                                       {GameState::BaseView, Exit::FriendRequest},
                                       {GameState::BaseView, Exit::VisitBase},
                                       {GameState::EmpireCityView, Exit::EmpireView}}) {
        Map.Modules.SetCurrentState(module);
        Open("Old Ferry", exit);
        Profile->OnVisitBasePressed();
    }
    // Four rounds leave three entries: a profile opened from a base visit starts no further visit.
    EXPECT_EQ(ends, "Old Ferry Leaderboards_Map, Old Ferry Inbox_Base, Old Ferry Empire, ");
    // Read from the container's own signal, not from Map.Modules, which the loop last set to
    // EmpireCityView. It is Travel that moved this one.
    EXPECT_EQ(Services.Resolve<GameStateSignal>().CurrentState(), GameState::BaseView);
}

} // namespace
} // namespace Palvo
