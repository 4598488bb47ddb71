#include "ClientOnServer.h"
#include "empire/EmpireEvents.h"
#include "empire/Empires.h"
#include "map/Inhabitants.h"
#include "social/Friends.h"

#include "protocol/enumerations/Empires.h"
#include "protocol/messages/Map.h"

namespace LocalServer {
namespace {

// A world that players come back to after days.
struct CalendarTest : ClientOnServer {
    const DateTime FirstDay = Game.FirstDay();

    void ComeBackOn(double day) { Time.Utc = FirstDay + TimeSpan::FromDays(day); }
    EventItemProto Find(EventTypeEnum type) {
        for (const EventItemProto& event :
             Ask<EventsRetrieveProtoResponse>("GET", "api/player/events").EventItems)
            if (event.EventType == u32(type)) return event;
        return {};
    }
    // What the map's button of empires counts.
    size_t NewsOfEmpire() {
        size_t news = 0;
        for (const AlertIconProto& badge : Ask<PlayerRetrieveProtoResponse>("GET", "api/player").AlertIcons)
            if (badge.AlertType == u32(AlertTypeEnum::EmpireEventActive) ||
                badge.AlertType == u32(AlertTypeEnum::EmpireEventUpcoming))
                news += size_t(std::ranges::count_if(badge.ActiveAt,
                                                     [this](DateTime from) { return from <= Time.Utc; }));
        return news;
    }
    std::string Letters() {
        std::string letters;
        for (const InboxItemProto& mail : Player.Inbox)
            letters += mail.MerchantEventData ? *mail.MerchantEventData->MerchantName + ". "
                                              : std::to_string(mail.SeasonalContestRewardData->Placed) + ". ";
        return letters;
    }
};

TEST_F(CalendarTest, EmpiresFightAndGatherInTurns) {
    ComeBackOn(0);
    ControlEmpires(Game, Player, {{"join", "empire-1"}});
    std::string days;
    for (int day = 0; day < 15; ++day) {
        ComeBackOn(day + 0.5);
        const auto event = Ask<EmpireRetrieveProtoResponse>("GET", "api/empires/empire-1").ActiveEvent;
        ASSERT_TRUE(event);
        const bool isWar = event->EventType == u32(EventTypeEnum::EMPIRE_WARS_ONE);
        days += event->EndAt < Time.Utc ? '-' : event->StartAt > Time.Utc ? '.' : isWar ? 'w' : 'g';
        EXPECT_EQ(NewsOfEmpire(), days.back() != '-') << days;
    }
    EXPECT_EQ(days, ".w-.gg-.w-.gg-.");
}

TEST_F(CalendarTest, ASeasonPaysItsPlacesWhenItIsOver) {
    EXPECT_EQ(Find(EventTypeEnum::SEASONAL_CONTEST_CHRISTMAS).EndAt, FirstDay + TimeSpan::FromDays(12));
    Player.Explorer->HolidayGifts = 10000;
    ComeBackOn(11.9);
    Find(EventTypeEnum::None);
    EXPECT_EQ(Letters(), "");
    ComeBackOn(13);
    const EventItemProto next = Find(EventTypeEnum::None); // Christmas is over
    EXPECT_EQ(next.EventCategory, u32(EventCategoryTypeEnum::SeasonalContestItemCollection));
    EXPECT_EQ(next.PlayerContributionAmount, 0);
    EXPECT_EQ(Letters(), "1. ");
    ComeBackOn(70);
    Find(EventTypeEnum::None);
    EXPECT_EQ(Letters(), "1. "); // for the seasons without them, nothing
}

TEST_F(CalendarTest, TheVisitorComesAgainAndLeavesThePrizeThatNobodyTook) {
    ASSERT_EQ(Find(EventTypeEnum::DR_VEVIDE_SINGLE_PLAYER).EndAt, FirstDay + TimeSpan::FromDays(2));
    Player.Explorer->Feathers = 3;
    ComeBackOn(4);
    EXPECT_EQ(Find(EventTypeEnum::DR_VEVIDE_SINGLE_PLAYER).EndAt, FirstDay + TimeSpan::FromDays(2));
    EXPECT_EQ(Letters(), "");
    ComeBackOn(7);
    const EventItemProto again = Find(EventTypeEnum::DR_VEVIDE_SINGLE_PLAYER);
    EXPECT_EQ(again.EndAt, FirstDay + TimeSpan::FromDays(9));
    EXPECT_EQ(again.PlayerContributionAmount, 0);
    EXPECT_EQ(Letters(), "Ri. Raze. ");
    const auto opened =
        Ask<RemoveFromInboxProtoResponse>("DELETE", "api/player/inbox/" + *Player.Inbox[0].ItemId);
    EXPECT_EQ(opened.CollectedLoot->Items.at(0).Count, 3u);
}

TEST_F(CalendarTest, FeathersCountWhileTheVisitorIsThere) {
    const auto pickUpFeathers = [this] {
        SavedTile& tile = TileAt(Game, Player.TileX, Player.TileY);
        const std::string place = std::to_string(tile.X) + "," + std::to_string(tile.Y);
        for (const SavedThing& thing : std::vector<SavedThing>(tile.Things))
            if (thing.Type == u32(TileEntityTypeEnum::MagicalClock))
                EXPECT_TRUE(Ask<CollectResourceProtoResponse>("PUT", "api/tile/" + place + "/parcel/" +
                                                                         std::to_string(thing.ParcelId) +
                                                                         "/item/" + thing.Id)
                                .Success);
        return Find(EventTypeEnum::DR_VEVIDE_SINGLE_PLAYER).PlayerContributionAmount;
    };
    EXPECT_EQ(pickUpFeathers(), 1); // though the player has not heard him out
    ComeBackOn(5.5);
    EXPECT_EQ(Find(EventTypeEnum::DR_VEVIDE_SINGLE_PLAYER).StartAt, FirstDay + TimeSpan::FromDays(6));
    EXPECT_EQ(pickUpFeathers(), 0);
}

TEST_F(CalendarTest, AQuestPaysOnceForWhatThePlayerHasPickedUpSince) {
    const auto pickUp = [this](int things) {
        Time.Utc += TimeSpan::FromMinutes(2);
        SavedTile& tile = TileAt(Game, Player.TileX, Player.TileY);
        const std::string place = std::to_string(tile.X) + "," + std::to_string(tile.Y);
        for (const SavedThing& thing : std::vector<SavedThing>(tile.Things))
            if (CanBePickedUp(TileEntityTypeEnum(thing.Type)) && things-- > 0)
                EXPECT_TRUE(Ask<CollectResourceProtoResponse>("PUT", "api/tile/" + place + "/parcel/" +
                                                                         std::to_string(thing.ParcelId) +
                                                                         "/item/" + thing.Id)
                                .Success);
    };
    pickUp(3);
    EXPECT_TRUE(Ask<ActivateEventProtoResponse>("PUT", "api/player/events/quest").Success);
    pickUp(7);
    EXPECT_EQ(Letters(), "");
    pickUp(1);
    EXPECT_EQ(Letters(), "The Lamplighter's Round. ");
    EXPECT_FALSE(Ask<ActivateEventProtoResponse>("PUT", "api/player/events/quest").Success);
    ComeBackOn(6.1);
    EXPECT_TRUE(Ask<ActivateEventProtoResponse>("PUT", "api/player/events/quest").Success);
    pickUp(7);
    ComeBackOn(8.9); // shortly before it ends
    EXPECT_FALSE(Ask<ActivateEventProtoResponse>("PUT", "api/player/events/quest").Success);
    pickUp(1);
    EXPECT_EQ(Letters(), "The Lamplighter's Round. The Lamplighter's Round. ");
    ComeBackOn(13);
    EXPECT_TRUE(Ask<ActivateEventProtoResponse>("PUT", "api/player/events/quest").Success);
}

TEST_F(CalendarTest, ThanksForEachReturnOnAnotherDay) {
    std::string gifts;
    for (const double day : {0.5, 0.9, 1.1, 1.5, 1.9, 2.4, 5.}) {
        ComeBackOn(day);
        gifts += std::to_string(Ask<PlayerRetrieveProtoResponse>("GET", "api/player").LoyaltyRewards.size());
        Player.Badges.clear(); // they take it
    }
    EXPECT_EQ(gifts, "0010011");
}

TEST_F(CalendarTest, AnOfferOfTheSeasonEnds) {
    std::string ends;
    for (const double day : {0.5, 3.5, 6.5, 7.5, 30.}) {
        ComeBackOn(day);
        for (const PurchasableItemProto& offer :
             Ask<SpecialOffersRetrieveProtoResponse>("GET", "api/player/shop/specialOffers").SpecialOffers)
            if (offer.EndAt) ends += std::to_string(int((*offer.EndAt - FirstDay).TotalDays())) + " ";
    }
    EXPECT_EQ(ends, "7 7 7 ");
}

} // namespace
} // namespace LocalServer
