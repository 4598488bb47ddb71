#include "ClientOnServer.h"
#include "empire/EmpireEvents.h"
#include "empire/Empires.h"
#include "empire/Houses.h"

#include "api/records/empire/EmpireEvents.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/empire/IEmpireEventBattleService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/inbox/IInboxProvider.h"

namespace LocalServer {
namespace {

struct EmpireEventsOnServerTest : ClientOnServer {
    EmpireEventsOnServerTest() {
        ControlEmpires(Game, Player, {{"join", "empire-1"}});
        Services.Resolve<IEmpireService>().Setup();
    }
    void Control(SavedPlayer& player, const Arguments& wishes) { ControlEmpireEvents(Game, player, wishes); }
    Palvo::Ref<EventDetails> Event() {
        return Services.Resolve<IEmpireService>().GetEmpire("empire-1").Value()->ActiveEvent();
    }
};

TEST_F(EmpireEventsOnServerTest, AWarCountsEachAttackAndWhatItDestroys) {
    Control(Player, {{"war", "600"}});
    Control(Game.Players()[3], {{"storm", "8"}});
    const auto tier = int32_t(Event()->GetStrongholdWarCurrentTier());
    const auto begun = Services.Resolve<IEmpireEventBattleService>().StartBattle(tier);
    ASSERT_TRUE(begun.IsResolved());
    EXPECT_EQ(Event()->Participants.size(), 1u) << "an attack counts once it has been fought";
    EXPECT_EQ(Event()->BattleReplays.size(), 1u);
    EXPECT_EQ(Event()->EmpireLastBattleEndAt, Event()->BattleReplays[0].BattleEndAt);
    Game.Empires()[0].War->Sides[0].Fights.back().EndedAt = Game.Now();
    const auto war = Event();
    ASSERT_EQ(war->Participants.size(), 2u);
    EXPECT_TRUE(war->Participants[1].IsPlayer);
    EXPECT_EQ(war->Participants[1].BattleAttempts.Count(), 1u);
    EXPECT_GT(war->EmpireTotalDestructionPercentage, 0);
    EXPECT_FLOAT_EQ(war->EmpireTotalDestructionPercentage,
                    war->Participants[0].BattleAttempts[1].ContributedDestructionPercentage);
}

TEST_F(EmpireEventsOnServerTest, WhoDestroysAllStrongholdsFirstWinsTheWar) {
    Control(Player, {{"war", "600"}});
    std::vector<SavedWarSide>& sides = Game.Empires()[0].War->Sides;
    for (const size_t faster : {0, 1}) {
        for (size_t i = 0; i < 2; ++i) {
            for (SavedStronghold& stronghold : sides[i].Strongholds) stronghold.Destruction = 1;
            SavedWarFight fight;
            fight.PlayerId = Player.Id;
            fight.EndedAt = Game.Now() + TimeSpan::FromMinutes(i == faster ? 1 : 2);
            sides[i].Fights = {fight};
        }
        EXPECT_EQ(Event()->LeadingEmpireId, sides[faster].EmpireId);
    }
}

TEST_F(EmpireEventsOnServerTest, AChestGivesEachMemberOnePrize) {
    Control(Player, {{"gather", "60"}});
    const auto empire = Services.Resolve<IEmpireService>().GetEmpire("empire-1").Value();
    EXPECT_TRUE(empire->Donate(20).IsResolved());
    EXPECT_TRUE(empire->Donate(90).IsRejected()); // more than each may give
    Control(Game.Players()[3], {{"tokens", "90"}});
    Control(Player, {{"end", "1"}});
    const auto event = Event();
    EXPECT_EQ(event->TotalDonationAmount, 110);
    const auto claim = [&](const char* tier) {
        return Services.Resolve<IEmpireService>()
            .GetEmpire("empire-1")
            .Value()
            ->CollectEventTierReward(event->EventId, tier, "1");
    };
    EXPECT_TRUE(claim("2").IsRejected()); // which was not reached
    Give(Player, ItemTypeEnum::Gold, INT32_MAX);
    const i32 gold = AmountOf(Player, ItemTypeEnum::Gold);
    claim("1");
    claim("1");
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), gold + 2000); // though the store is full
}

TEST_F(EmpireEventsOnServerTest, WhoComesTooLateForAPrizeFindsItInTheInbox) {
    const auto comeBack = [this] {
        Time.Utc += TimeSpan::FromDays(2);
        Event();
        Event();
        ASSERT_EQ(Player.Inbox.size(), 1u);
        Services.Resolve<IInboxProvider>().RemoveInboxItem(*Player.Inbox[0].ItemId);
    };
    const auto runes = [this] { return AmountOf(Player, ItemTypeEnum::Rune); };
    const i32 gold = AmountOf(Player, ItemTypeEnum::Gold), before = runes();
    Control(Player, {{"gather", "60"}});
    Control(Player, {{"tokens", "100"}});
    comeBack();
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), gold + 2000);
    Control(Player, {{"war", "60"}, {"end", "won"}});
    comeBack();
    EXPECT_EQ(runes(), before + 150);
}

TEST_F(EmpireEventsOnServerTest, NobodyLosesAPrizeToTheNextEventOrByLeaving) {
    for (const bool isLeaving : {false, true}) {
        Control(Player, {{"gather", "60"}});
        Control(Player, {{"tokens", "100"}});
        Time.Utc += TimeSpan::FromMinutes(2);
        const std::string event = Event()->EventId, tier = "/prizeTiers/1/prizes/1";
        const i32 gold = AmountOf(Player, ItemTypeEnum::Gold);
        if (isLeaving) {
            Ask<RemoveEmpireMemberProtoResponse>("DELETE", "api/empires/empire-1/members/" + Player.NickName);
            ASSERT_EQ(Player.Inbox.size(), 1u);
            Ask<RemoveFromInboxProtoResponse>("DELETE", "api/player/inbox/" + *Player.Inbox[0].ItemId);
        } else {
            Time.Utc += TimeSpan::FromDays(2); // the next one is due, and this one still on show
            Ask<ClaimEventPrizeProtoResponse>("PUT", "api/player/events/" + event + tier);
        }
        EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), gold + 2000) << isLeaving;
    }
}

TEST_F(EmpireEventsOnServerTest, EachShipThatAPlayerHasHelpedToFillIsWorthASpin) {
    ControlHouses(Game, Player, {{"stars", "100"}}); // two ships, and half of the third
    ControlHouses(Game, Game.Players()[3], {{"stars", "60"}});
    const auto spin = [this] {
        const char* port = "api/empires/empire-1/battleStarShipments";
        return Ask<SpinBattleStarShipmentPrizeWheelProtoResponse>("PUT", port).Success;
    };
    const auto badges = [this] {
        const auto claimable = u32(AlertTypeEnum::EmpireStarShipmentClaimable);
        const auto found = std::ranges::find(Player.Badges, claimable, &AlertIconProto::AlertType);
        return found == Player.Badges.end() ? 0 : found->ActiveAt.size();
    };
    EXPECT_EQ(badges(), 3u);
    for (const size_t left : {2, 1, 0}) {
        EXPECT_TRUE(spin()) << left;
        EXPECT_EQ(badges(), left);
    }
    EXPECT_FALSE(spin());

    // Whoever has left the empire is not called back to its port.
    ControlHouses(Game, Player, {{"stars", "1"}});
    Ask<RemoveEmpireMemberProtoResponse>("DELETE", "api/empires/empire-1/members/" + Player.NickName);
    ControlHouses(Game, Game.Players()[3], {{"stars", "40"}});
    EXPECT_EQ(badges(), 0u);
}

} // namespace
} // namespace LocalServer
