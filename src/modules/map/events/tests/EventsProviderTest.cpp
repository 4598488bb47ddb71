/*
 * Tests how the events provider keeps, renews and passes on its list. The fake API answers from
 * OnServer and counts its requests, so a test can tell a kept list from a fetched one. Known asks
 * for the list, and so causes a fetch when it is outdated. The other effects of a new list are
 * read from the fakes: the badge, the contest and the entities on the map.
 */
#include "modules/map/events/EventsProviderBridge.h"
#include "modules/map/events/tests/EventFakes.h"
#include "modules/map/tests/FakeMap.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientEvents.h"
#include "api/records/empire/EmpireEvents.h"
#include "api/records/events/Events.h"
#include "api/tests/ApiFakes.h"
#include "core/tests/FakeTime.h"
#include "engine/scene/Scene.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/map/tiles/tests/FakeTileEntities.h"
#include "stores/map/MapSignals.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakeBelongings.h"
#include "stores/tests/FakeEmpires.h"
#include "ui/services/tests/FakeSettings.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

using Events = std::vector<Ref<EventItem>>;

// Takes the latitude for the distance, so a test chooses a distance through the X that Make puts
// into MerchantLocation.
struct Standing : FakeLocation {
    double LatLongToDistanceInMeters(const GeoPoint&, const GeoPoint& place) override {
        return place.Latitude;
    }
};

// Lights the same badge whatever list it is given, so the tests see that an update was made, not
// what was in it.
struct Badges : FakeAlertIcons {
    void UpdateAlertIcons(const std::vector<Ref<AlertIcon>>&) override {
        Active.insert(AlertTypeEnum::EventsListUpdated);
    }
};

struct PopupSettings : FakeSettings {
    DateTime ShownAt;
    DateTime ShowStartupEventPopupAtTime() override { return ShownAt; }
    void SetShowStartupEventPopupAtTime(DateTime value) override { ShownAt = value; }
};

struct EventsProviderTest : testing::Test {
    FakeTime Time;
    PalvoTime Clock{Time};
    IApiClientEvents Api;
    IApiClientEmpires EmpiresApi;
    Badges Icons;
    FakeTextProvider Texts;
    Standing Player;
    PopupSettings Settings;
    // Has one tile at most, and gives it out just for its own coordinates.
    struct : FakeMapper {
        IMapTile* Tile = nullptr;
        IMapTile* TryGetTile(const Vector2& place) override {
            return Tile && Tile->TileCoordinate() == place ? Tile : nullptr;
        }
    } Map;
    FakeTileEntities OnMap;
    FakeCards Lumora;
    FakeEmpires Empires;
    FakeContest Season;
    FakeResponseHandler Answers;
    FakeBelongings Belongings;
    OnLoadingNewTileSignal NewTile;
    Events OnServer;
    int Requests = 0;
    std::optional<Promise<Ref<EventsRetrieve>>> Late; // the next answer
    Owned<EventsProviderBridge> Provider = MakeOwned<EventsProviderBridge>(EventsProviderBridge::Needs{
        Api, EmpiresApi, Icons, Texts, Player, Settings, OnMap, Lazy<IMapper>(Map), Lumora, Empires, Season,
        Answers, Belongings, NewTile});

    EventsProviderTest() {
        Api.Get = [this](uint32_t, uint32_t) {
            ++Requests;
            // The exchange empties Late while handing it out, so it serves one request and the
            // next is answered from OnServer.
            if (Late) return *std::exchange(Late, {});
            const auto answer = std::make_shared<EventsRetrieve>();
            // Copies the pointers, not the events, so a test that changes an event in OnServer
            // also changes the one the provider holds.
            answer->Events = OnServer;
            return Promise<Ref<EventsRetrieve>>::Resolved(answer);
        };
    }
    static Ref<EventItem> Make(const std::string& id, float distance = 0) {
        const auto event = std::make_shared<EventItem>();
        event->EventId = id;
        event->MerchantLocation.X = distance;
        return event;
    }
    std::string Known() {
        std::string ids;
        const Promise<Events> events = Provider->GetEvents();
        for (const Ref<EventItem>& event : events.Value()) ids += event->EventId + " ";
        return ids;
    }
};

TEST_F(EventsProviderTest, KeepsTheListOfATileUntilItIsOutdated) {
    OnServer = {Make("far", 9), Make("near", 2)};
    EXPECT_EQ(Known(), "far near ");
    EXPECT_EQ(Known(), "far near ");
    EXPECT_EQ(Requests, 1);
    EXPECT_EQ(Provider->GetClosestEvent().Value()->EventId, "near");
    // Reaches the provider's list without a request. An event that starts in eleven hours is
    // passed over, however near it is.
    OnServer[1]->StartAt = Time.Utc + TimeSpan::FromHours(11);
    EXPECT_EQ(Provider->GetClosestEvent().Value()->EventId, "far");

    // The raised event replaces the old one with the same id and goes to the end of the list,
    // again without a request.
    Answers.OnUpdateEventsResponseReceived.Raise({Make("far")});
    EXPECT_EQ(Known(), "near far ");
    Provider->NotifyEventsShouldUpdate();
    // The notice and the new tile together cost one fetch, not two.
    Player.Tile.X = 7;
    Known();
    EXPECT_EQ(Requests, 2);
    Empires.OnPlayerEmpireIdChanged.Raise("empire-1");
    Known();
    EXPECT_EQ(Requests, 3);
}

TEST_F(EventsProviderTest, LightsABadgeWhenANewTileHasSomethingNew) {
    OnServer = {Make("a"), Make("b")};
    Known();
    Player.Tile.X = 6;
    // One event fewer is nothing new, so the badge stays off.
    OnServer = {Make("b")};
    NewTile.Fire({6, 6});
    EXPECT_TRUE(Icons.Active.empty());
    // The last list had no "c", so this one lights the badge.
    OnServer = {Make("b"), Make("c")};
    Player.Tile.X = 7;
    NewTile.Fire({7, 6});
    EXPECT_EQ(Icons.Active.size(), 1u);
    EXPECT_EQ(Known(), "b c ");

    // While the badge is on, a new tile only outdates the list.
    const int before = Requests;
    // The player's own tile stays at 7 here, so it is the signal that outdates the list.
    NewTile.Fire({8, 6});
    EXPECT_EQ(Requests, before);
    Known();
    EXPECT_EQ(Requests, before + 1);
}

TEST_F(EventsProviderTest, NewsOfTheEmpireOutdateTheListButNoNewTile) {
    OnServer = {Make("a")};
    Known();
    Empires.OnActiveEventUpdated.Raise(nullptr);
    // Though outdated, the old list still serves for comparison: "a" was in it and "b" was not,
    // which lights the badge.
    OnServer = {Make("a"), Make("b")};
    Player.Tile.X = 6;
    NewTile.Fire({6, 6});
    EXPECT_EQ(Icons.Active.size(), 1u);

    // Those that come while the list is on its way are not in it.
    const Promise<Ref<EventsRetrieve>> late;
    // Copies of a promise share their state, so resolving late settles the answer the provider is
    // waiting for.
    Late = late;
    Player.Tile.X = 7;
    const Promise<Events> events = Provider->GetEvents();
    Empires.OnActiveEventUpdated.Raise(nullptr);
    // This answer is empty, but it was asked for before the news. The list is therefore fetched
    // once more, and "a" and "b" make two.
    late.Resolve(std::make_shared<EventsRetrieve>());
    EXPECT_EQ(events.Value().size(), 2u);
}

TEST_F(EventsProviderTest, TellsTheContestWhichEventIsItsOwn) {
    // Before a list has been fetched the call fails; afterwards it resolves.
    EXPECT_TRUE(Provider->GetSeasonalEvent().IsRejected());
    const Ref<EventItem> wars = Make("wars");
    wars->EventType = EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS;
    OnServer = {Make("a"), wars};
    Known();
    EXPECT_EQ(Season.Shown, wars);
    EXPECT_EQ(Provider->GetSeasonalEvent().Value(), nullptr);
}

TEST_F(EventsProviderTest, PutsMerchantsOnTheMap) {
    Frames loop;
    Scene scene(loop);
    FakeMapTile home(scene.Add("Home"), {5, 6}, true);
    OnServer = {Make("near"), Make("far")};
    OnServer[0]->TileLocation = {5, 6};
    OnServer[0]->EndAt = Time.Utc + TimeSpan::FromHours(1);
    OnServer[1]->TileLocation = {5, 7};
    Known();
    // The map has no tile yet that could take a merchant.
    EXPECT_TRUE(OnMap.Created.empty());
    // Whichever comes later, the tile or the list.
    Map.Tile = &home;
    NewTile.Fire({5, 6});
    ASSERT_EQ(OnMap.Created.size(), 1u);
    EXPECT_EQ(OnMap.Created[0]->EntityId, "merchant-near");
    EXPECT_EQ(OnMap.Created[0]->BuildingExpiresAt, OnServer[0]->EndAt);
    // The map knows no tile at {5, 7}, so nothing is built for "far".
    NewTile.Fire({5, 7});
    EXPECT_EQ(OnMap.Created.size(), 1u);
    // The renewed list has "near" made once more, as "far" still has no tile.
    Provider->NotifyEventsShouldUpdate();
    Known();
    EXPECT_EQ(OnMap.Created.size(), 2u);
    // The braces copy the pointer before the old contents go, so the event survives the
    // assignment. Without "near" in the list, its entity has to leave the map.
    OnServer = {OnServer[1]};
    Provider->NotifyEventsShouldUpdate();
    Known();
    EXPECT_EQ(OnMap.Wanted, "merchant-near"); // to be taken away
    scene.Clear();
}

TEST_F(EventsProviderTest, OffersItsPopupOnceAndRestsForTwelveHours) {
    // Asking uses the offer up, so the second question gets a no even before the timer is set.
    EXPECT_TRUE(Provider->IsTimeForStartupGameEventPopup());
    EXPECT_FALSE(Provider->IsTimeForStartupGameEventPopup());
    Provider->ResetStartupGameEventPopupTimer();
    EXPECT_EQ(Settings.ShownAt, PalvoTime::UtcNow() + TimeSpan::FromHours(12));
}

// The server carries out what it is asked, or does not, and its answer is lost.
TEST_F(EventsProviderTest, LooksForWhatWasDoneWhenAnAnswerWasLost) {
    const HTTPErrorException lost(0, "no answer");
    // In the first round the server has done nothing, so both calls must fail. In the second it
    // has done its work, so both must succeed although the API reports an error.
    for (const bool isDone : {false, true}) {
        OnServer = {Make("visitor")};
        Api.Put = [&](const std::string&) {
            // The provider can learn of this from the server's event alone, as the answer is an
            // error either way.
            if (isDone) OnServer[0]->ActivatedAt = OnServer[0]->ActivationExpiresAt = PalvoTime::UtcNow();
            return Promise<DateTime>::Rejected(lost);
        };
        const Promise<DateTime> accepted = Provider->AcceptEvent("visitor");
        EXPECT_EQ(accepted.IsResolved(), isDone);
        EmpiresApi.Events.CollectEventTierReward.Put = [&](auto...) {
            // A collected event leaves the list and its prize turns up among the belongings. From
            // there come the three hammers that the rebuilt answer must report.
            if (isDone) OnServer.clear();
            if (isDone) Belongings.Items = {{InventoryItemTypeEnum::CrystalHammer, 3}};
            return Promise<Ref<ClaimEventPrize>>::Rejected(lost);
        };
        const Promise<Ref<ClaimEventPrize>> prize = Provider->CollectEventTierReward("visitor", "1", "2");
        ASSERT_EQ(prize.IsResolved(), isDone);
        if (isDone) EXPECT_EQ(prize.Value()->PrizeRewardsCollected->Items[0].Count, 3u);
        // Both are turned into Promise<>, so that one loop can catch the failures of the round in
        // which nothing was done.
        for (const auto& failure : {accepted.Then(nullptr, [](const DateTime&) {}),
                                    prize.Then(nullptr, [](const Ref<ClaimEventPrize>&) {})})
            failure.Catch(nullptr, [](const std::exception&) {});
    }
}

} // namespace
} // namespace Palvo
