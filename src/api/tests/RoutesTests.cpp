#include "api/records/army/Army.h"
#include "api/records/army/Battle.h"
#include "api/records/base/Pets.h"
#include "api/records/empire/Chat.h"
#include "api/records/empire/Empire.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/map/MapEntity.h"
#include "api/records/shop/Lumora.h"
#include "api/records/social/Friends.h"
#include "api/records/social/Leaderboard.h"
#include "api/routes/LumoraHttpApiClient.h"
#include "api/tests/ApiFakes.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Map.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shop.h"

#include <gtest/gtest.h>

#include <set>

namespace Palvo {
namespace {

struct RoutesTest : testing::Test {
    FakeApi Api;
    HttpApiClient& Client = Api.Client;
};

TEST_F(RoutesTest, FillPaths) {
    const auto expect = [&](const auto&, const char* asked) { EXPECT_EQ(Api.Asked(), asked); };

    expect(Client.Player.Get(), "Get api/player");
    expect(Client.Events.Get(12, 34), "Get http://127.0.0.1/api/player/events?location=12,34");
    expect(Client.Events.Put("a/b?c"), "Put api/player/events/a%2Fb%3Fc");
    expect(Client.Empires.Members.Delete("", ""), "Delete api/empires//members/");
    expect(Client.Empires.Search.Get(" &#é"), "Get api/empires/search?name=%20%26%23%C3%A9");
    expect(Client.Empires.Chat.Messages.Get("e1", 20, -1),
           "Get api/empires/e1/chat/messages?start=20&end=-1");
    expect(Client.Empires.Chat.Messages.Top.Get("e1", true),
           "Get api/empires/e1/chat/messages/top?includeMessages=True");
    expect(Client.Player.InBarracks.Put(ItemTypeEnum::Archer), "Put api/player/inBarracks/12/");
    expect(Client.Player.Profile.Get("ann", " "), "Get api/player/profile/ann");
    expect(Client.Player.Profile.Get("ann", "n1"), "Get api/player/profile/ann?notificationId=n1");

    const std::string battle = "Post api/tile/1,2/parcel/3/tileBase/b/battle?battleOrgin=0";
    const auto& post = Client.Tile.Parcel.Base.Battle.Post;
    expect(post(1, 2, 3, "b", BattleOrginTypeEnum(0), std::nullopt), battle.c_str());
    expect(post(1, 2, 3, "b", BattleOrginTypeEnum(0), ""), (battle + "&notificationId=").c_str());
}

TEST_F(RoutesTest, SendNothingThatLeadsToAnotherFolder) {
    EXPECT_TRUE(Client.Empires.Members.Delete("e1", "..").IsRejected());
    EXPECT_TRUE(Client.Player.Profile.Nickname.Put(".").IsRejected());
    EXPECT_TRUE(Api.Transport.Requests.empty());
    Client.Player.Friends.Search.Get("..");
    EXPECT_EQ(Api.Asked(), "Get api/player/friends/search?userName=..");
}

TEST_F(RoutesTest, MakeBodies) {
    Client.Empires.ImperialCity.Buildings.Put("e1", ImperialBuildingTypeEnum::SpellLab, ItemTypeEnum::Wood, 5,
                                              true);
    const auto donation = Api.LastBody<ImperialBuildingDonationProtoRequest>();
    EXPECT_EQ(donation.DonationItemType, int(ItemTypeEnum::Wood));
    EXPECT_EQ(donation.DonationAmount, 5);
    EXPECT_TRUE(donation.IsAdBonusEnabled);

    Client.Player.Pets.Feed.Put(PetTypeEnum::PetAlpha, {{ItemTypeEnum::Gold, 2}});
    EXPECT_EQ(Api.LastBody<FeedPetProtoRequest>().ItemsFed.At(1), 2);

    ApplyInventoryItemArgs args;
    args.TileIdX = 7;
    args.TileIdY = 8;
    args.ParcelId = 9;
    args.ItemType = ItemTypeEnum::LandClaim;
    Client.Player.Inventory.Post(args);
    EXPECT_EQ(Api.Asked(), "Post api/player/inventory/100");
    EXPECT_EQ(Api.LastBody<ApplyInventoryItemProtoRequest>().TileLocation, "7,8");
    EXPECT_EQ(Api.LastBody<ApplyInventoryItemProtoRequest>().RequestedParcelId, 9u);

    Client.Player.Ad.Post(AdTypeEnum(700), {});
    EXPECT_EQ(Api.Transport.Last().Body, "");
    CreateAdInstanceProtoRequest ad;
    ad.PetType = 27;
    Client.Player.Ad.Post(AdTypeEnum(700), ad);
    EXPECT_EQ(Api.LastBody<CreateAdInstanceProtoRequest>().PetType, 27u);
}

TEST_F(RoutesTest, MakeResults) {
    const auto tile = Client.Tile.Get(1, 2);
    Api.Answer(TileRetrieveProtoResponse(), {{"x-tile-etag", ""}});
    EXPECT_EQ(tile.Value()->ETag, "");
    const auto plainTile = Client.Tile.Get(1, 2);
    Api.Answer(TileRetrieveProtoResponse());
    EXPECT_EQ(plainTile.Value()->ETag, std::nullopt);
    const auto tag = Client.Tile.Head(1, 2);
    Api.Transport.Answer(200, "", {{"x-tile-etag", "v7"}});
    EXPECT_EQ(tag.Value(), "v7");

    const auto nobody = Client.Empires.Members.Delete("e1", "ann");
    Api.Answer(RemoveEmpireMemberProtoResponse());
    EXPECT_EQ(nobody.Value(), nullptr);
    const auto empire = Client.Empires.Members.Delete("e1", "ann");
    RemoveEmpireMemberProtoResponse removal;
    removal.Empire.emplace();
    removal.ActiveRevolt.emplace().TotalVotesRequired = 3;
    Api.Answer(removal);
    EXPECT_EQ(empire.Value()->RevoltToUpdate->TotalVotesRequired, 3);

    const auto friends = Client.Player.Friends.Get();
    Api.Answer(FriendsRetrieveProtoResponse());
    EXPECT_TRUE(friends.Value().empty());

    const auto message = Client.Empires.Chat.Messages.Post("e1", "hi");
    Api.Answer(AddEmpireChatMessageProtoResponse());
    EXPECT_TRUE(message.IsRejected());
}

TEST_F(RoutesTest, ReadLeaderboards) {
    PalvoTime clock(Api.Time);
    const auto board = Client.Leaderboard.TerritoryWars.Get();
    EXPECT_EQ(Api.Transport.Last().Url, "http://127.0.0.1/boards/territory-wars-leaderboard.json");
    Api.Transport.Answer(200, R"({"topTerritoryEmpires": [{"Name": "A", "Crowns": 5, "OwnedLandSize": 7}]})",
                         {{"last-modified", "Tue, 22 Dec 2026 10:00:05 GMT"}});
    EXPECT_EQ(board.Value()->LastUpdatedAt, DateTime(2026, 12, 22, 10, 0, 5));
    EXPECT_EQ(board.Value()->LeaderboardEntries->at(0).OwnedLandSize, 7u);

    const auto date = Client.Leaderboard.Head();
    Api.Transport.Answer(200, "", {{"last-modified", "Tue, 42 Foo 2026"}});
    EXPECT_EQ(date.Value(), Api.Time.Utc);

    const auto refused = Client.Leaderboard.Get();
    Api.Transport.Answer(200, R"({"Success": false})");
    EXPECT_TRUE(refused.IsRejected());
}

TEST_F(RoutesTest, RefreshWithTheStoredTokensAndWithoutWaiting) {
    Api.RefreshToken.Refreshed = Promise<>();
    Api.Jwt.SetJwt("old", "refresh");
    const auto tokens = Client.Login.Refresh.Post();
    EXPECT_EQ(Api.Asked(), "Post api/player/login/refresh");
    EXPECT_EQ(Api.LastBody<GenerateJwtFromRefreshTokenProtoRequest>().RefreshToken, "refresh");
    GenerateJwtFromRefreshTokenProtoResponse answer;
    answer.Jwt = "new";
    Api.Answer(answer);
    EXPECT_EQ(tokens.Value()->Jwt, "new");
}

TEST_F(RoutesTest, ReportTheirLastProgress) {
    const auto progressOf = [&](const auto& promise) {
        const auto last = std::make_shared<float>();
        promise.Progress(nullptr, [last](float progress) { *last = progress; });
        Api.Transport.Responses.back().ReportProgress(0.5f);
        Api.Transport.Answer(404);
        EXPECT_TRUE(promise.IsRejected());
        return *last;
    };
    EXPECT_EQ(progressOf(Client.Player.Get()), 0.5f);
    EXPECT_EQ(progressOf(Client.Player.Shop.Get()), 1);
    EXPECT_EQ(progressOf(Client.Player.Outposts.Get()), 0.5f);
}

TEST_F(RoutesTest, LetTheServerHearLastWhatCountsLast) {
    const auto sent = [this] {
        std::string paths;
        for (const HttpRequest& request : std::exchange(Api.Transport.Requests, {}))
            paths += request.Url.substr(request.Url.find("/player/") + 7) + " ";
        Api.Transport.Responses.clear();
        return paths;
    };
    Client.Player.Tutorial.Put(33);
    Client.Player.Tutorial.Put(44);
    for (const bool isTakenAlong : {true, false})
        Client.Player.Army.Spells.Put(SpellTypeEnum(7), isTakenAlong);
    const auto waiting = Api.Transport.Responses;
    EXPECT_EQ(sent(), "/tutorial/33 /army/spells/7?isEquipping=True ");
    waiting[1].Resolve(HttpResponse{.Status = 404}); // whatever the end
    EXPECT_EQ(sent(), "/army/spells/7?isEquipping=False ");
    waiting[0].Resolve(HttpResponse{.Status = 200});
    EXPECT_EQ(sent(), "/tutorial/44 ");
}

TEST_F(RoutesTest, KeepTheirOddities) {
    const size_t count = Api.Transport.Requests.size();
    EXPECT_TRUE(Client.Player.Alerts.Deactivate.Put({}).IsResolved());
    EXPECT_EQ(Api.Transport.Requests.size(), count);

    LumoraHttpApiClient lumora(Api.Pipeline);
    LumoraBatchEvents events;
    events.GamerID = "g";
    events.LumoraEvents.push_back({.Type = "view", .Timestamp = DateTime(2026, 1, 2)});
    const auto posted = lumora.Events.Post(events);
    EXPECT_EQ(Api.Transport.Last().Url, "http://127.0.0.1/analytics/v0/events");
    EXPECT_EQ(Api.Transport.Last().Body,
              R"({"GamerID":"g","SessionID":"","LumoraDevice":{"OSVersion":"","AppVersion":"","Model":"",)"
              R"("DeviceId":"","IP":""},"LumoraEvents":[{"Type":"view","MerchantID":"","StoreID":"",)"
              R"("Timestamp":"2026-01-02T00:00:00Z"}]})");
    Api.Transport.Answer(200);
    EXPECT_TRUE(posted.IsResolved());
}

} // namespace
} // namespace Palvo
