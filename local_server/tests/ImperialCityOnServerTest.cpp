#include "ClientOnServer.h"
#include "empire/EmpireSignals.h"
#include "empire/Empires.h"
#include "empire/ImperialCity.h"
#include "map/Inhabitants.h"

#include "api/records/empire/ImperialCity.h"
#include "api/records/map/MapBuildings.h"
#include "core/Base64.h"
#include "protocol/enumerations/Notifications.h"
#include "protocol/messages/Player.h"
#include "stores/army/IArmyProvider.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/empire/IImperialBuildingService.h"
#include "stores/empire/ISummoningTreeService.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/map/IVillageService.h"

namespace LocalServer {
namespace {

using Type = Palvo::ImperialBuildingTypeEnum;
using Item = Palvo::ItemTypeEnum;

struct ImperialCityOnServerTest : ClientOnServer {
    IImperialBuildingService& Buildings = Services.Resolve<IImperialBuildingService>();
    IVillageService& Villages = Services.Resolve<IVillageService>();

    ImperialCityOnServerTest() {
        ControlEmpires(Game, Player, {{"join", "empire-1"}});
        Services.Resolve<IEmpireService>().Setup();
    }
    int32_t GoldIn(Type building) {
        const auto donations = Buildings.GetImperialBuildingDonations(building).Value();
        for (const DonationItem& item : donations->ItemsDonated)
            if (item.ItemType == Item::Gold) return item.CurrentValue;
        return -1;
    }
};

TEST_F(ImperialCityOnServerTest, AGiftIsTakenOnceThoughItsAnswerIsLost) {
    const int32_t had = GoldIn(Type::TradingHut), owned = AmountOf(Player, ItemTypeEnum::Gold);
    Line = Connection::LosesAnswers;
    const auto gift = Buildings.DonateToImperialBuilding(Type::TradingHut, Item::Gold, 100, false);
    Line = Connection::Works;
    for (int i = 0; i < 50 && gift.IsPending(); ++i) {
        Time.Advance(1);
        Loop.Advance(1);
    }
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), owned - 100);
    EXPECT_EQ(GoldIn(Type::TradingHut), had + 100);

    const auto refused = Buildings.DonateToImperialBuilding(Type::TradingHut, Item::Stone, 1, false);
    EXPECT_TRUE(refused.IsRejected()); // it needs none
    // More than is missing: the rest stays with the player.
    Buildings.DonateToImperialBuilding(Type::TradingHut, Item::Gold, 10000, false);
    EXPECT_EQ(GoldIn(Type::TradingHut), 6000);
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), owned - (6000 - had));
}

TEST_F(ImperialCityOnServerTest, OthersWhoComeOrGoAreNotTakenForTroopsThatWereGiven) {
    ControlImperialCity(Game, Player, {{"to", "SummoningTree"}});
    auto& army = Services.Resolve<IArmyProvider>();
    const auto troop = [](const char* id, TroopTypeEnum type) {
        return BarrackUnitProto{.UnitType = u32(type), .Id = id};
    };
    for (const bool isGiven : {true, false}) {
        Player.AvailableTroops = {troop("one", TroopTypeEnum::Axeman), troop("two", TroopTypeEnum::Archer)};
        army.Setup();
        Line = isGiven ? Connection::LosesAnswers : Connection::LosesRequests;
        const auto gift = Services.Resolve<ISummoningTreeService>().DonateTroops(
            {{TroopTypeEnum::Axeman, 1}}, "request-" + Game.Players()[3].Id);
        if (isGiven)
            Player.AvailableTroops.push_back(troop("three", TroopTypeEnum::Axeman));
        else
            Player.AvailableTroops.pop_back();
        Line = Connection::Works;
        Pass(50);
        EXPECT_EQ(gift.IsResolved(), isGiven);
        EXPECT_FALSE(gift.IsPending());
    }
}

TEST_F(ImperialCityOnServerTest, TroopsThatSomebodyElseGetsAreNotGivenTwice) {
    ControlImperialCity(Game, Player, {{"to", "SummoningTree"}});
    Player.AvailableTroops = {{.UnitType = u32(TroopTypeEnum::Axeman), .Id = "one"}};
    Services.Resolve<IArmyProvider>().Setup();
    const auto give = [this](size_t player) {
        return Services.Resolve<ISummoningTreeService>().DonateTroops({{TroopTypeEnum::Axeman, 1}},
                                                                      "request-" + Game.Players()[player].Id);
    };
    Line = Connection::LosesAnswers;
    const auto first = give(3);
    Line = Connection::Works;
    const auto second = give(4);
    Pass(50);
    EXPECT_TRUE(first.IsResolved());
    EXPECT_TRUE(second.IsRejected());
}

TEST_F(ImperialCityOnServerTest, TheLastGiftRebuildsItAndAllHearOfIt) {
    std::vector<std::string> told;
    Game.Signal = [&](const std::string& channel, const std::string& text) {
        if (channel != "empire-1") return;
        told.push_back(
            std::to_string(Serializer::Deserialize<RealtimeMessageProto>(Palvo::FromBase64(text)).Command));
    };
    EmpireSignals watch(Game);
    watch.Look();
    SavedPlayer& other = Game.Players()[3];
    ControlImperialCity(Game, other, {{"to", "TradingHut"}, {"of", "Gold"}, {"donate", "10"}});
    watch.Look();
    EXPECT_EQ(told, std::vector<std::string>{"7"});
    ControlImperialCity(Game, other, {{"to", "TradingHut"}});
    watch.Look();
    EXPECT_EQ(told, (std::vector<std::string>{"7", "7", "3"}));
    const auto empire = Services.Resolve<IEmpireService>().GetEmpire("empire-1").Value();
    EXPECT_EQ(std::ranges::count(empire->ImperialBuildingsUnlocked(), Type::TradingHut), 1);
    EXPECT_EQ(Services.Resolve<IAlertIconService>()
                  .CheckActiveAlertIcons({Palvo::AlertTypeEnum::ImperialTradingHutUnlocked})
                  .Value(),
              1);
}

TEST_F(ImperialCityOnServerTest, AllGiftsOfTheVillagesAreTakenOnceADay) {
    const auto take = [this](int32_t count) {
        ClaimImperialVillageGiftsData claim;
        claim.GiftsSelected.Set(Item::Kibble, count);
        return Villages.ClaimGifts("empire-1", claim).IsResolved();
    };
    const auto left = [this] {
        return Villages.GetGifts("empire-1").Value()->ImperialVillageData->GiftsRemaining;
    };
    const int32_t gifts = left();
    const uint32_t had = ItemOf(Player, ItemTypeEnum::Kibble).Count;
    EXPECT_FALSE(take(gifts - 1));
    EXPECT_TRUE(take(gifts));
    EXPECT_FALSE(take(gifts));
    EXPECT_EQ(left(), 0);
    EXPECT_EQ(ItemOf(Player, ItemTypeEnum::Kibble).Count, had + uint32_t(gifts));
    // One more is captured. It sends its gift the next day, also if it is free again by then.
    SavedTile& tile = TileAt(Game, Player.TileX, Player.TileY);
    SavedThing& village =
        *std::ranges::find(tile.Things, u32(Palvo::TileEntityTypeEnum::MapVillage), &SavedThing::Type);
    Villages.CaptureVillage(int32_t(tile.X), int32_t(tile.Y), int32_t(village.ParcelId), village.Id);
    Time.Advance(24 * 60 * 60);
    EXPECT_EQ(left(), gifts + 1);
    village.ResetAt = Time.Utc;
    EXPECT_EQ(left(), gifts + 1);
}

} // namespace
} // namespace LocalServer
