#include "ClientOnServer.h"

#include "map/Inhabitants.h"
#include "map/TileSignals.h"
#include "player/Ads.h"
#include "social/Notifications.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inbox/Notifications.h"
#include "api/records/shop/Ads.h"
#include "core/Base64.h"
#include "stores/shop/IAdProvider.h"

namespace LocalServer {
namespace {

struct NewsOnServerTest : ClientOnServer {
    std::vector<std::string> Heard; // channels
    SavedPlayer& Mossgate = Game.Players()[1];

    NewsOnServerTest() {
        Game.Signal = [this](const std::string& channel, const std::string&) { Heard.push_back(channel); };
    }
};

TEST_F(NewsOnServerTest, SignalsRealChangesOfATile) {
    TileSignals tiles(Game);
    tiles.Look();
    Mossgate.Resources[0].ResourceValue += 100;
    tiles.Look();
    EXPECT_TRUE(Heard.empty());
    const std::string before = std::to_string(Mossgate.TileX) + std::to_string(Mossgate.TileY);
    Mossgate.TileX = 7;
    Mossgate.TileY = 12;
    tiles.Look();
    tiles.Look();
    EXPECT_THAT(Heard, testing::UnorderedElementsAre(before, "712"));

    Heard.clear();
    SavedTile& tile = TileAt(Game, 7, 12);
    SavedThing& outpost = PutThing(Game, tile, TileEntityTypeEnum::Outpost, 5);
    tiles.Look();
    outpost.Level = 3;
    tiles.Look();
    EXPECT_EQ(Heard, (std::vector<std::string>{"712", outpost.Id}));
}

TEST_F(NewsOnServerTest, TellsOfAnAttackNowOrLater) {
    ControlPush(Game, {.Query = {{"id", Player.Id}, {"attack", Mossgate.Id}, {"gold", "300"}}});
    EXPECT_TRUE(Heard.empty()); // the game does not run
    ASSERT_EQ(Player.PendingNews.size(), 1u);
    EXPECT_EQ(Player.PendingNews[0].BattleNotificationDataProto->ResourcesRaided[0].ResourceValue, 300);
    const auto news = Services.Resolve<IApiClientPlayer>().Notifications.Get();
    Pass(1);
    ASSERT_EQ(news.Value()->BaseNotifications.size(), 1u);
    EXPECT_EQ(news.Value()->BaseNotifications[0]->RaiderUsername, "Mossgate");
    EXPECT_TRUE(Player.PendingNews.empty());
    Player.PushId = "device";
    ControlPush(Game, {.Query = {{"id", Player.Id}, {"attack", Mossgate.Id}}});
    EXPECT_EQ(Heard, std::vector<std::string>{"push-device"});
}

struct AdsOnServerTest : NewsOnServerTest {
    Promise<Ref<AdInstance>> Ask(AdTypeEnum type) {
        const auto ad = Services.Resolve<IAdProvider>().GetAdBoost(type);
        Pass(1);
        return ad;
    }
    int Confirm(const std::string& player, const AdInstance& ad) {
        const AdCallbackProto callback{player, ad.AdInstanceId};
        return Routes
            .Answer({.Method = "GET",
                     .Path = "api/ad/tapdaq/instance",
                     .Query = {{"payload", Palvo::ToBase64(Serializer::Serialize(callback))}}})
            .Status;
    }
};

TEST_F(AdsOnServerTest, PaysForEachAdOnce) {
    const Ref<AdInstance> ad = Ask(AdTypeEnum::BoostTaxProduction).Value();
    EXPECT_TRUE(Player.Boosts.empty());
    EXPECT_EQ(Confirm(Mossgate.Id, *ad), 409);
    EXPECT_EQ(Confirm(Player.Id, *ad), 200);
    EXPECT_EQ(Confirm(Player.Id, *ad), 409);
    ASSERT_EQ(Player.Boosts.size(), 1u);
    EXPECT_EQ(Player.Boosts[0].BoostEndAt, ad->TaxBoostEndAt);
}

// The answer to the first request may have been lost.
TEST_F(AdsOnServerTest, LetsPlayersWaitForTokensOnceTheyHaveSome) {
    const i32 before = AmountOf(Player, ItemTypeEnum::Token);
    const Ref<AdInstance> first = Ask(AdTypeEnum::GenerateTokens).Value();
    const Ref<AdInstance> second = Ask(AdTypeEnum::GenerateTokens).Value();
    Confirm(Player.Id, *second);
    const i32 after = AmountOf(Player, ItemTypeEnum::Token);
    EXPECT_GT(after, before);
    EXPECT_TRUE(Ask(AdTypeEnum::GenerateTokens).IsRejected());
    Confirm(Player.Id, *first);
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Token), after);
}

} // namespace
} // namespace LocalServer
