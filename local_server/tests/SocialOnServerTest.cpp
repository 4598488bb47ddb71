#include "ClientOnServer.h"

#include "../empire/Empires.h"
#include "../player/Rewards.h"
#include "../social/Friends.h"

#include "api/records/empire/Empire.h"
#include "api/records/events/Achievements.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/inventory/Resource.h"
#include "api/records/social/Friends.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/events/IAchievementsProvider.h"
#include "stores/events/IQuestsProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inbox/IInboxProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/social/IFriendsProvider.h"

namespace LocalServer {
namespace {

using testing::HasSubstr;
using Rank = EmpireRankTypeEnum;

struct SocialOnServerTest : ClientOnServer {
    SavedPlayer& Mossgate = Game.Players()[1];
    SavedPlayer& Ferry = Game.Players()[2];

    template <class T> std::string Outcome(const Promise<T>& promise) {
        Pass(1);
        return promise.IsResolved()   ? "done"
               : promise.IsRejected() ? MessageOf(promise.Failure())
                                      : "pending";
    }
};

TEST_F(SocialOnServerTest, LetsEmpiresDecideWhoEnters) {
    auto& empires = Services.Resolve<IEmpireService>();
    const int32_t runes = AmountOf(Player, ItemTypeEnum::Rune);
    const auto founded = empires.CreateEmpire({"The Owls", 1, EmpireInviteTypeEnum::Private});
    ASSERT_EQ(Outcome(founded), "done");
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Rune), runes - 100);
    IEmpireServiceEntry& rooks = *founded.Value();
    EXPECT_EQ(rooks.PlayerRank(), Rank::Emperor);
    EXPECT_THAT(Outcome(empires.CreateEmpire({"The Crows", 1})), HasSubstr("AlreadyInEmpire"));
    UpdateEmpireDetailsProtoRequest renamed;
    renamed.Name = "northwatch";
    EXPECT_EQ(ErrorTypeEnum(Ask<UpdateEmpireDetailsProtoRepsonse>("PUT", "api/empires/" + rooks.EmpireId(),
                                                                  Serializer::Serialize(renamed))
                                .ErrorType),
              ErrorTypeEnum::EmpireNameAlreadyTakenException);

    // Whoever knocks waits until a ruler lets them in.
    ControlEmpires(Game, Mossgate, {{"join", rooks.EmpireId()}});
    EXPECT_EQ(EmpireOf(Game, Mossgate), nullptr);
    EXPECT_EQ(Outcome(rooks.AcceptPendingRequest("Mossgate")), "done");
    EXPECT_EQ(rooks.ActiveMembers().size(), 2u);
    EXPECT_EQ(Outcome(rooks.AcceptPendingRequest("Mossgate")), "done"); // they are in already
    EXPECT_EQ(Outcome(rooks.SendInvite("Old Ferry")), "done");
    ControlEmpires(Game, Ferry, {{"join", rooks.EmpireId()}}); // who is invited need not wait
    EXPECT_NE(EmpireOf(Game, Ferry), nullptr);

    // An emperor leaves only after naming the next.
    EXPECT_THAT(Outcome(rooks.RemoveMember(Player.NickName)), HasSubstr("EmperorLeaving"));
    EXPECT_EQ(Outcome(rooks.UpdateMember("Mossgate", {Rank::Emperor})), "done");
    EXPECT_EQ(Outcome(rooks.RemoveMember(Player.NickName)), "done");
    EXPECT_EQ(EmpireOf(Game, Player), nullptr);
    EXPECT_NE(EmpireOf(Game, Mossgate), nullptr);
}

TEST_F(SocialOnServerTest, RemembersWhoWasAsked) {
    auto& friends = Services.Resolve<IFriendsProvider>();
    for (const bool isAsked : {false, true}) {
        const auto found = friends.SearchForPlayer("Mossgate");
        Pass(1);
        EXPECT_EQ(found.Value().at(0)->FriendRequestAlreadySent, isAsked);
        EXPECT_EQ(Outcome(friends.SendFriendRequest(Mossgate.Id)), "done"); // it is true already
    }
    EXPECT_EQ(Mossgate.Inbox.size(), 1u);
}

TEST_F(SocialOnServerTest, MakesFriendsOfBothOrOfNeither) {
    auto& friends = Services.Resolve<IFriendsProvider>();
    ControlFriends(Game, Mossgate, {{"befriend", Player.Id}});
    EXPECT_THROW(ControlFriends(Game, Mossgate, {{"befriend", Player.Id}}), Refusal);
    const auto inbox = Services.Resolve<IInboxProvider>().GetInboxItems({});
    Pass(1);
    const Ref<InboxItem> request = inbox.Value()->InboxItems.at(0);
    EXPECT_EQ(Outcome(friends.HandleFriendRequest(request, true)), "done");
    EXPECT_EQ(Outcome(friends.HandleFriendRequest(request, true)), "done"); // it is true already
    ASSERT_EQ(friends.GetFriends().Value().size(), 1u);
    EXPECT_EQ(Mossgate.Friends.size(), 1u);
    ASSERT_EQ(Mossgate.PendingNews.size(), 1u); // they hear of it at once, or when they come back
    EXPECT_EQ(Outcome(friends.RemoveFriend(friends.GetFriends().Value()[0]->ItemId)), "done");
    EXPECT_TRUE(Mossgate.Friends.empty());
}

// Ten axemen have fought the barbarians: enough for two prizes, one after the other.
TEST_F(SocialOnServerTest, TellsOfPrizesThatWait) {
    auto& quests = Services.Resolve<IQuestsProvider>();
    auto& alerts = Services.Resolve<IAlertIconService>();
    const auto badges = [&] {
        return alerts.CheckActiveAlertIcons({AlertTypeEnum::QuestPrizeUnlocked}).Value();
    };
    quests.Setup();
    Pass(1);
    EXPECT_EQ(badges(), 1);
    alerts.DismissAlertIcons({AlertTypeEnum::QuestPrizeUnlocked}); // the player looks
    for (const int left : {1, 0}) {
        Pass(1);
        EXPECT_EQ(Outcome(quests.ClaimQuestReward(QuestTypeEnum::AxemanArmy)), "done");
        EXPECT_EQ(badges(), left);
    }
}

TEST_F(SocialOnServerTest, PaysForTheObjectivesOfADayOnce) {
    auto& objectives = Services.Resolve<IAchievementsProvider>();
    const auto points = [&] {
        const auto resource =
            Services.Resolve<IPlayerInventory>().GetResourceItem(ResourceItemTypeEnum::ObjectivePoint);
        Pass(1);
        return resource.Value();
    };
    Services.Resolve<IPlayerInventory>().Setup();
    EXPECT_EQ(points(), (Resource{ResourceItemTypeEnum::ObjectivePoint, 0, 60}));
    EXPECT_NE(Outcome(objectives.CollectReward()), "done");
    for (const char* objective : {"HumbleAbode", "FirstResident", "TreasureFinder"})
        ControlRewards(Game, Player, {{"grow", objective}, {"by", "100"}}, Time.Utc);
    objectives.Setup();
    EXPECT_EQ(points().ResourceValue, 60);
    const int32_t runes = AmountOf(Player, ItemTypeEnum::Rune);
    EXPECT_EQ(Outcome(objectives.CollectReward()), "done");
    EXPECT_NE(Outcome(objectives.CollectReward()), "done");
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Rune), runes + 25);
    EXPECT_EQ(points().ResourceValue, 0);
}

} // namespace
} // namespace LocalServer
