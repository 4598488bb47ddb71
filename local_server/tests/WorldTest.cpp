#include "core/tests/OwnFolder.h"
#include "map/Inhabitants.h"
#include "map/LandRoutes.h"
#include "world/GameRoutes.h"

#include "protocol/Serializer.h"
#include "protocol/enumerations/Notifications.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Map.h"
#include "protocol/messages/Player.h"
#include "world/Catalogue.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>

namespace LocalServer {
namespace {

struct WorldTest : testing::Test {
    DateTime Now = DateTime(2026, 5, 1);
    World Game{"", [this] { return Now; }};
    Faults Wrong;
    Router Routes;
    std::string Token;

    WorldTest() {
        AddGameRoutes(Routes, Wrong, Game);
        GenerateJwtFromFbProtoRequest request;
        request.FbToken = "player-1";
        Token = Ask<GenerateJwtFromFbProtoResponse>("POST", "api/player/login/facebook", request)
                    .Jwt.value_or("");
    }
    Response Send(const std::string& method, const std::string& path, const std::string& body = "") {
        Request request{method, path, {}, {{"authorization", "Bearer " + Token}}, body, {}};
        return Routes.Answer(request);
    }
    template <class Message, class Body>
    Message Ask(const std::string& method, const std::string& path, Body body) {
        return Serializer::Deserialize<Message>(Send(method, path, Serializer::Serialize(body)).Body);
    }
    template <class Message> Message Ask(const std::string& method, const std::string& path) {
        return Serializer::Deserialize<Message>(Send(method, path).Body);
    }
    ParcelBuildingCreateProtoResponse Build(ParcelBuildingTypeEnum type, u32 lot) {
        ParcelBuildingCreateProtoRequest request;
        request.ParcelBuildingType = u32(type);
        return Ask<ParcelBuildingCreateProtoResponse>("POST", "api/player/base/lot/" + std::to_string(lot),
                                                      request);
    }
};

TEST_F(WorldTest, LetsInWhoHoldsAToken) {
    EXPECT_EQ(Ask<PlayerRetrieveProtoResponse>("GET", "api/player").NickName, "Hollow Hill");
    Now += TimeSpan::FromDays(1);
    EXPECT_EQ(Send("GET", "api/player").Status, 401);
    Token = "guess";
    EXPECT_EQ(Send("HEAD", "api/player/inventory").Status, 401);
}

TEST_F(WorldTest, TakesOldTokensUntilTheNewOnesAreUsed) {
    const SavedSession old = Game.Players()[0].Sessions.back();
    const auto refresh = [&] {
        GenerateJwtFromRefreshTokenProtoRequest request;
        request.Jwt = old.Jwt;
        request.RefreshToken = old.RefreshToken;
        return Ask<GenerateJwtFromRefreshTokenProtoResponse>("POST", "api/player/login/refresh", request)
            .Jwt.value_or("");
    };
    refresh(); // whose answer is lost
    Token = refresh();
    EXPECT_EQ(Send("GET", "api/player").Status, 200);
    EXPECT_EQ(refresh(), "");
    EXPECT_EQ(Game.Players()[0].Sessions.size(), 1u);
}

TEST_F(WorldTest, ChecksWhatIsBuilt) {
    SavedPlayer& player = Game.Players()[0];
    const auto refusal = [](const auto& response) { return ErrorTypeEnum(response.ErrorType); };
    EXPECT_EQ(refusal(Build(ParcelBuildingTypeEnum::House, 14 * 32 + 14)),
              ErrorTypeEnum::CreateLotBuildingOnUnavailableLotException);
    EXPECT_EQ(refusal(Build(ParcelBuildingTypeEnum::SniperCannon, 0)),
              ErrorTypeEnum::GreatHallNotAtRequiredLevelForLotBuildingCreateException);

    const int32_t wood = AmountOf(player, ItemTypeEnum::Wood);
    const auto built = Build(ParcelBuildingTypeEnum::House, 0);
    ASSERT_TRUE(built.Success);
    EXPECT_EQ(AmountOf(player, ItemTypeEnum::Wood), wood - 120);
    EXPECT_GT(built.UpdatedParcelBuildingProto->LevelAvailableAt, Now);

    EXPECT_EQ(refusal(Build(ParcelBuildingTypeEnum::LumberYard, 96)),
              ErrorTypeEnum::InsufficientBuildersForLotBuildingConstructionException);
    Now += TimeSpan::FromMinutes(1);
    Give(player, ItemTypeEnum::Gold, -1'000'000);
    EXPECT_EQ(refusal(Build(ParcelBuildingTypeEnum::LumberYard, 96)),
              ErrorTypeEnum::InsufficientResoucesForLotBuildingConstructionException);
}

TEST_F(WorldTest, BeginsWithBasesThatCouldHaveBeenBuilt) {
    for (const SavedPlayer& player : Game.Players()) {
        if (player.Buildings.empty()) continue;
        for (const BuildingKind& kind : BuildingKinds())
            EXPECT_LE(std::ranges::count(player.Buildings, u32(kind.Type),
                                         &ParcelBuildingProto::ParcelBuildingType),
                      MostAllowed(kind, GreatHallLevel(player, Now)))
                << player.NickName << " " << Palvo::ToString(kind.Type);
    }
}

TEST_F(WorldTest, HasRoomForThePriceOfEachLevel) {
    for (const BuildingKind& kind : BuildingKinds())
        for (u32 level = 1; level <= HighestLevel; ++level) {
            // With all storehouses that there can be before, none of them higher than the great hall.
            const u32 hall = std::max(2u, std::max(kind.FirstGreatHall, level)) - 1;
            map<u32, i32> room;
            for (const BuildingKind& store : BuildingKinds())
                for (const ResourceProto& part : RoomIn(store, hall))
                    room[part.ResourceType] += part.ResourceValue * i32(MostAllowed(store, hall));
            for (const auto& cost : {CostOf(kind, level), ActivationCostOf(kind)})
                for (const ResourceProto& part : cost)
                    EXPECT_LE(part.ResourceValue, room[part.ResourceType])
                        << Palvo::ToString(kind.Type) << " " << level;
        }
}

TEST_F(WorldTest, GivesTokensForAllThatTheTempleLists) {
    std::vector<u32> listed;
    for (const InventoryItemStatsProto& item : ItemStats())
        if (item.InventoryCategory == u32(InventoryCategoryTypeEnum::CallingCards) ||
            item.InventoryCategory == u32(InventoryCategoryTypeEnum::Materials))
            listed.push_back(item.ItemType);
    for (const TroopTypeEnum troop : PlayersTroops()) listed.push_back(u32(troop));
    for (const SpellTypeEnum spell : PlayersSpells()) listed.push_back(u32(spell));
    for (const u32 type : listed)
        EXPECT_TRUE(TokenRates().Contains(type)) << Palvo::ToString(ItemTypeEnum(type));
}

TEST_F(WorldTest, LetsPlayersKeepWhatTheyHaveNoRoomFor) {
    SavedPlayer& newcomer = *Game.FindPlayer("newcomer");
    Game.Found(newcomer);
    CatchUp(newcomer, Now);
    for (TransactionProto& resource : newcomer.Resources)
        if (resource.ResourceType == u32(ItemTypeEnum::Gold))
            resource.ResourceValue = resource.MaxCapacityValue + 1000;
    const int32_t gold = AmountOf(newcomer, ItemTypeEnum::Gold);
    Pay(newcomer, {{u32(ItemTypeEnum::Gold), 50, 0}}, ErrorTypeEnum::InvalidRequestException);
    EXPECT_EQ(AmountOf(newcomer, ItemTypeEnum::Gold), gold - 50);
    Give(newcomer, ItemTypeEnum::Gold, 100);
    EXPECT_EQ(AmountOf(newcomer, ItemTypeEnum::Gold), gold - 50);
}

TEST_F(WorldTest, MakesWhatBoostsAndCharmsPromise) {
    SavedPlayer& player = Game.Players()[0];
    const auto find = [&](ParcelBuildingTypeEnum type) -> ParcelBuildingProto& {
        return *std::ranges::find(player.Buildings, u32(type), &ParcelBuildingProto::ParcelBuildingType);
    };
    // In an hour, with half an hour twice as good.
    const auto make = [&](ParcelBuildingTypeEnum type, ItemTypeEnum resource) {
        SetReserve(player, find(type), 0, Now - TimeSpan::FromHours(1));
        const int32_t before = ReserveOf(player, find(type), Now).ResourceValue;
        AddBoost(player, resource, 2, Now, TimeSpan::FromMinutes(30), ItemTypeEnum::AdBoostTaxProduction);
        Now += TimeSpan::FromHours(1);
        return std::pair(before, ReserveOf(player, find(type), Now).ResourceValue - before);
    };
    EXPECT_EQ(make(ParcelBuildingTypeEnum::LumberMill, ItemTypeEnum::Wood), std::pair(480, 720));
    EXPECT_EQ(make(ParcelBuildingTypeEnum::CenterTower, ItemTypeEnum::Gold), std::pair(360, 540));
    AddBoost(player, ItemTypeEnum::Gold, 2, Now, TimeSpan::FromHours(1), ItemTypeEnum::AdBoostTaxProduction);
    const auto shown = Ask<PlayerRetrieveProtoResponse>("GET", "api/player");
    EXPECT_EQ(shown.TaxReserve, 900);
    EXPECT_EQ(shown.TaxLastCollectedAt, Now);
    EXPECT_EQ(shown.TaxBoostEndAt, Now + TimeSpan::FromHours(1));

    for (ResearchStatProto& research : player.Researches) research.AvailableAt = Now; // two for each mill
    EXPECT_EQ(make(ParcelBuildingTypeEnum::LumberMill, ItemTypeEnum::Wood), std::pair(576, 864));
    EXPECT_EQ(
        Shown(player, find(ParcelBuildingTypeEnum::LumberMill), Now).ResourceProduction[2]->ResourceValue,
        576);
    EXPECT_EQ(Ask<PlayerRetrieveProtoResponse>("GET", "api/player").WoodProductionRate, 576);
}

TEST_F(WorldTest, LetsAMillRestWhileItIsUpgraded) {
    SavedPlayer& player = Game.Players()[0];
    ParcelBuildingProto& mill = *std::ranges::find(player.Buildings, u32(ParcelBuildingTypeEnum::LumberMill),
                                                   &ParcelBuildingProto::ParcelBuildingType);
    ParcelBuildingUpdateProtoRequest upgrade;
    upgrade.UpgradeLevel = true;
    ASSERT_TRUE(Ask<ParcelBuildingUpdateProtoResponse>(
                    "PUT", "api/player/base/building/" + mill.BuildingId.value_or(""), upgrade)
                    .Success);
    const auto rate = [&] {
        return Ask<PlayerRetrieveProtoResponse>("GET", "api/player").WoodProductionRate;
    };
    EXPECT_EQ(rate(), 480); // that of the old level
    Now = mill.LevelAvailableAt;
    EXPECT_EQ(rate(), 600);
    EXPECT_EQ(ReserveOf(player, mill, Now).ResourceValue, 480);
    EXPECT_EQ(ReserveOf(player, mill, Now + TimeSpan::FromHours(1)).ResourceValue, 1080);
}

TEST_F(WorldTest, LetsACitizenPayFromTheirFirstHourOn) {
    const auto taxes = [&] { return Ask<PlayerRetrieveProtoResponse>("GET", "api/player").TaxReserve; };
    Now += TimeSpan::FromHours(4);
    const auto before = taxes();
    ASSERT_TRUE(Ask<ClaimCitizenProtoResponse>("PUT", "api/player/citizen").Success);
    EXPECT_EQ(taxes(), before);
}

TEST_F(WorldTest, GivesObjectivesThatThePlayerCanReach) {
    const auto objectives = [this] {
        std::vector<AchievementTypeEnum> types;
        for (const RewardItemProto& one :
             Ask<RewardsRetrieveProtoResponse>("GET", "api/player/rewards").Rewards)
            types.push_back(AchievementTypeEnum(one.RewardType));
        return types;
    };
    SavedPlayer& player = Game.Players()[0];
    player.TutorialCheckpoint = 12;
    EXPECT_TRUE(objectives().empty());
    player.TutorialCheckpoint = LastCheckpoint;
    using enum AchievementTypeEnum; // another treasury would take a higher great hall
    EXPECT_EQ(objectives(), (std::vector{HumbleAbode, FirstResident, TreasureFinder, QuarterMaster}));
    const auto grown = Build(ParcelBuildingTypeEnum::House, 0).UpdatedAchievements;
    ASSERT_EQ(grown.size(), 1u);
    EXPECT_EQ(AchievementTypeEnum(grown[0].AchievementType), HumbleAbode);
    EXPECT_EQ(grown[0].UpdatedValue, 1u);

    // Who sends recruits home again has their gold back, and has recruited nobody.
    AddTroopsProtoRequest recruits;
    recruits.TroopTypes = {u32(TroopTypeEnum::Axeman), u32(TroopTypeEnum::Axeman)};
    const auto recruited = [](const PlayerRetrieveProtoResponse& answer) {
        return answer.UpdatedAchievements.at(0).UpdatedValue;
    };
    EXPECT_EQ(recruited(Ask<PlayerRetrieveProtoResponse>("PUT", "api/player/army/troops/recruit", recruits)),
              2u);
    EXPECT_EQ(recruited(Ask<PlayerRetrieveProtoResponse>("DELETE", "api/player/army/troops/" +
                                                                       *player.TrainingTroops.at(0).Id)),
              1u);

    // Also who has all that there is to have can earn the chest.
    for (TransactionProto& owned : player.Resources) owned.ResourceValue = owned.MaxCapacityValue;
    for (int i = 0; i < 40; ++i) {
        player.Buildings.emplace_back().ParcelBuildingType = u32(ParcelBuildingTypeEnum::House);
        player.AvailableTroops.emplace_back().UnitType = u32(TroopTypeEnum::Axeman);
    }
    player.Rewards->ObjectivesResetAt = Now;
    EXPECT_EQ(objectives(), (std::vector{TreasureFinder, MatchmakingBattleVictor, ShopDeals1, OutAndAbout}));
}

TEST_F(WorldTest, IntroducesOutpostsAndEmpiresWithTheGreatHallThatAllowsThem) {
    SavedPlayer& player = Game.Players()[0];
    ParcelBuildingProto& hall = player.Buildings.at(0);
    for (const u32 level : {2u, 3u, 4u}) {
        player.Badges.clear();
        hall.BuildingLevel = level - 1;
        hall.LevelAvailableAt = Now;
        ParcelBuildingUpdateProtoRequest upgrade;
        upgrade.UpgradeLevel = true;
        ASSERT_TRUE(Ask<ParcelBuildingUpdateProtoResponse>(
                        "PUT", "api/player/base/building/" + hall.BuildingId.value_or(""), upgrade)
                        .Success);
        for (const auto& [news, needed] : {std::pair(AlertTypeEnum::BuildOutpostsMiniTutorial, 3u),
                                           {AlertTypeEnum::JoinEmpiresMiniTutorial, 4u}})
            EXPECT_EQ(std::ranges::count(player.Badges, u32(news), &AlertIconProto::AlertType),
                      level == needed);
    }
}

TEST_F(WorldTest, BuildsOnFreeLandOnly) {
    const SavedPlayer& player = Game.Players()[0];
    const std::string tile = "api/tile/" + std::to_string(player.TileX) + "," + std::to_string(player.TileY);
    const auto free = [&] {
        return Ask<AvailableParcelsRetrieveProtoResponse>("GET", tile + "/parcels").AvailableParcelIds;
    };
    const auto useCard = [&](ItemTypeEnum card, u32 parcel) {
        ApplyInventoryItemProtoRequest request;
        request.TileLocation = std::to_string(player.TileX) + "," + std::to_string(player.TileY);
        request.RequestedParcelId = parcel;
        return Ask<ApplyInventoryItemProtoRepsonse>(
            "POST", "api/player/inventory/" + std::to_string(int(card)), request);
    };
    const std::vector<u32> before = free();
    EXPECT_GT(before.size(), 100u);
    EXPECT_EQ(std::ranges::count(before, player.ParcelId), 0);
    const auto outpost = useCard(ItemTypeEnum::OutpostRareCaller, before[0]);
    ASSERT_TRUE(outpost.Success);
    EXPECT_EQ(outpost.SummonedTileBuilding->BuildingLevel, i32(OutpostTierLevelEnum::Rare));
    EXPECT_EQ(std::ranges::count(free(), before[0]), 0);
    const u32 hotspot = *std::ranges::find_if(before, IsHotspot);
    const auto goldIn = [&](u32 parcel) {
        return useCard(ItemTypeEnum::OutpostCommonCaller, parcel)
            .SummonedTileBuilding->TieredLoot[1]
            ->GeneratedLoot->Resources[0]
            .ResourceValue;
    };
    const int32_t gold = goldIn(hotspot);
    const std::vector<u32> left = free();
    EXPECT_EQ(gold, 2 * goldIn(*std::ranges::find_if_not(left, IsHotspot)));
    EXPECT_EQ(ErrorTypeEnum(useCard(ItemTypeEnum::CardDealerCaller, before[0]).ErrorType),
              ErrorTypeEnum::NoAvailableParcelForConsumableException);
    EXPECT_EQ(ErrorTypeEnum(useCard(ItemTypeEnum::OutpostRareCaller, free()[0]).ErrorType),
              ErrorTypeEnum::InsufficientResoucesForTileBuildingConstructionException);

    // Each move costs what was announced.
    i32 price =
        Ask<PlayerRetrieveProtoResponse>("GET", "api/player").MoveBaseResourceCost.at(0).ResourceValue;
    Give(*Game.FindPlayer(player.Id), ItemTypeEnum::Rune, 1000);
    for (int i = 0; i < 3; ++i) {
        const i32 runes = AmountOf(player, ItemTypeEnum::Rune);
        UpdateBaseLocationProtoRequest move;
        move.TileLocation = std::to_string(player.TileX) + "," + std::to_string(player.TileY);
        move.ParcelId = free()[size_t(i)];
        const auto moved = Ask<UpdateBaseLocationProtoResponse>("PUT", "api/player/base/location", move);
        ASSERT_TRUE(moved.Success);
        EXPECT_EQ(AmountOf(player, ItemTypeEnum::Rune), runes - price);
        price = moved.UpdatedMoveBaseResourceCost.at(0).ResourceValue;
    }
}

TEST_F(WorldTest, WhoeverSettlesFindsThingsAroundTheirBaseAtOnce) {
    const SavedPlayer &first = Game.Players()[0], &newcomer = *Game.FindPlayer("newcomer");
    const auto nearby = [this](const SavedPlayer& player) {
        return std::ranges::count_if(
            TileAt(Game, player.TileX, player.TileY).Things, [&player](const SavedThing& thing) {
                const int side = ParcelsPerSide, from = int(player.ParcelId), to = int(thing.ParcelId);
                return CanBePickedUp(TileEntityTypeEnum(thing.Type)) &&
                       std::hypot(to / side - from / side, to % side - from % side) < 12;
            });
    };
    const auto findLand = [this](const std::string& tile) {
        return Ask<AvailableParcelsRetrieveProtoResponse>("GET", "api/tile/" + tile + "/parcels")
            .AvailableParcelIds.back();
    };
    const std::string column = std::to_string(first.TileX) + ",";
    Token = Game.SignIn(*Game.FindPlayer("newcomer")).Jwt;
    std::string tile = column + std::to_string(first.TileY - 1);
    const std::string parcel = std::to_string(findLand(tile));
    Ask<BuildingCreateProtoResponse>("POST", "api/tile/" + tile + "/parcel/" + parcel + "/1");
    EXPECT_GT(nearby(newcomer), 10);

    tile = column + std::to_string(first.TileY); // where others live
    UpdateBaseLocationProtoRequest move;
    move.TileLocation = tile;
    move.ParcelId = findLand(tile);
    Ask<UpdateBaseLocationProtoResponse>("PUT", "api/player/base/location", move);
    EXPECT_GT(nearby(newcomer), 10);
    EXPECT_GT(nearby(first), 10);
}

TEST_F(WorldTest, MerchantsStayWhereANewcomerSawThemFirst) {
    SavedPlayer& newcomer = *Game.FindPlayer("newcomer");
    Token = Game.SignIn(newcomer).Jwt;
    const auto places = [this] {
        std::string all;
        for (const EventItemProto& event :
             Ask<EventsRetrieveProtoResponse>("GET", "api/player/events").EventItems)
            all += event.POICoordinates.value_or("") + " ";
        return all;
    };
    const std::string before = places();
    newcomer.ParcelId = 40;
    Game.Found(newcomer);
    EXPECT_EQ(places(), before);
}

TEST_F(WorldTest, CountsTheLettersOfNamesInAnyLanguage) {
    for (const auto& [name, refusal] : {std::pair("Zoë", ErrorTypeEnum::UserNameTooShortException),
                                        {"Ярослав Премудрый", ErrorTypeEnum()},
                                        {"Ярослав Владимирович", ErrorTypeEnum::UserNameTooLongException},
                                        {"Ash & Co", ErrorTypeEnum::InvalidUserNameException}})
        EXPECT_EQ(ErrorTypeEnum(Ask<PlayerUpdateProtoResponse>(
                                    "PUT", std::string("api/player/profile/nickname/") + name)
                                    .ErrorType),
                  refusal)
            << name;
}

TEST_F(WorldTest, WhatCannotBeSavedHasNotHappened) {
    const Palvo::OwnFolder own;
    const std::string folder = own / "full_disk", file = folder + "/world.bin.part";
    World kept(folder, [this] { return Now; });
    const auto gold = [&] { return AmountOf(kept.Players()[0], ItemTypeEnum::Gold); };
    const i32 before = gold();
    const auto pay = [&] {
        Give(kept.Players()[0], ItemTypeEnum::Gold, -100);
        kept.Save();
    };
    std::filesystem::create_directory(file);        // so that it cannot be written
    std::filesystem::remove(folder + "/world.bin"); // nor read, as when the disk is gone for a moment
    EXPECT_ANY_THROW(pay());
    EXPECT_EQ(gold(), before);
    std::filesystem::remove(file);
    pay();
    EXPECT_EQ(AmountOf(World(folder, [this] { return Now; }).Players()[0], ItemTypeEnum::Gold), before - 100);
}

TEST_F(WorldTest, NoNewWorldTakesThePlaceOfOneThatCannotBeRead) {
    const Palvo::OwnFolder own;
    std::filesystem::create_symlink("world.bin", own / "world.bin"); // leads nowhere, for root as well
    EXPECT_ANY_THROW(World(own / "", [this] { return Now; }));
    EXPECT_TRUE(std::filesystem::is_symlink(own / "world.bin"));
}

TEST_F(WorldTest, OldWorldsGetNewCharms) {
    const Palvo::OwnFolder own;
    World old(own / "old", [this] { return Now; });
    old.Players()[0].Researches.resize(1);
    old.Players()[0].Researches[0].AvailableAt = Now;
    old.Save();
    const auto researches = World(own / "old", [this] { return Now; }).Players()[0].Researches;
    EXPECT_EQ(researches.size(), AllResearches().size());
    EXPECT_EQ(researches[0].AvailableAt, Now);
}

TEST_F(WorldTest, TradesAndCraftsWithWhatThePlayerHas) {
    for (int day = 0; day < 3; ++day) { // a trade is known by what goes in and what comes out
        std::map<std::pair<u32, u32>, double> rates;
        for (const ExchangeRateItemProto& offer : TradeOffers(day))
            EXPECT_TRUE(rates
                            .emplace(std::pair(offer.InputItemType, offer.OutputItemType),
                                     double(offer.OutputAmount) / offer.InputAmount)
                            .second);
        const auto direct = rates; // nobody grows rich by trading in a circle
        for (const auto& [first, rate] : direct)
            for (const auto& [next, then] : direct)
                if (first.second == next.first) {
                    double& best = rates[{first.first, next.second}];
                    best = std::max(best, rate * then);
                }
        for (const auto& [way, rate] : rates)
            EXPECT_LE(rate * (way.first == way.second ? 1 : rates[{way.second, way.first}]), 1) << day;
    }
    ApplyExchangeProtoRequest trade;
    trade.InputItemType = u32(ItemTypeEnum::Gold);
    trade.OutputItemType = u32(ItemTypeEnum::Wood);
    trade.OutputAmount = 300;
    EXPECT_TRUE(
        Ask<ApplyExchangeProtoResponse>("PUT", "api/player/inventory/resourceExchange", trade).Success);
    EXPECT_EQ(AmountOf(*Game.FindPlayer("player-1"), ItemTypeEnum::Gold), 12'000);
    trade.OutputAmount = 30'000;
    EXPECT_FALSE(
        Ask<ApplyExchangeProtoResponse>("PUT", "api/player/inventory/resourceExchange", trade).Success);
    Give(*Game.FindPlayer("player-1"), ItemTypeEnum::Wood, INT32_MAX);
    trade.OutputAmount = 300;
    EXPECT_FALSE(
        Ask<ApplyExchangeProtoResponse>("PUT", "api/player/inventory/resourceExchange", trade).Success);
    EXPECT_EQ(AmountOf(*Game.FindPlayer("player-1"), ItemTypeEnum::Gold), 12'000);

    ItemOf(*Game.FindPlayer("player-1"), ItemTypeEnum::MysticShroom).Count = 12;
    CraftInventoryItemProtoRequest craft;
    craft.ItemType = u32(ItemTypeEnum::HealSpell);
    craft.ItemCount = 6;
    EXPECT_TRUE(Ask<CraftInventoryItemProtoResponse>("PUT", "api/player/inventory/craft", craft).Success);
    EXPECT_FALSE(Ask<CraftInventoryItemProtoResponse>("PUT", "api/player/inventory/craft", craft).Success);
    EXPECT_EQ(ItemOf(*Game.FindPlayer("player-1"), ItemTypeEnum::HealSpell).Count, 9u);
}

TEST_F(WorldTest, SendsThePetForGold) {
    const std::string pet = "api/player/pets/27";
    EXPECT_FALSE(Ask<StartFetchProtoResponse>("POST", pet + "/fetch").Success);
    EXPECT_TRUE(Ask<UnlockPetProtoResponse>("POST", pet).Success);
    EXPECT_TRUE(Ask<StartFetchProtoResponse>("POST", pet + "/fetch").Success);
    EXPECT_FALSE(Ask<ClaimFetchRewardsProtoResponse>("PUT", pet + "/fetch").Success);
    Now += TimeSpan::FromSeconds(31);
    Give(*Game.FindPlayer("player-1"), ItemTypeEnum::Gold, INT32_MAX);
    const int32_t full = AmountOf(*Game.FindPlayer("player-1"), ItemTypeEnum::Gold);
    EXPECT_TRUE(Ask<ClaimFetchRewardsProtoResponse>("PUT", pet + "/fetch").Success);
    EXPECT_EQ(AmountOf(*Game.FindPlayer("player-1"), ItemTypeEnum::Gold), full + 100);
    EXPECT_FALSE(Ask<StartFetchProtoResponse>("POST", pet + "/fetch").Success);
    EXPECT_TRUE(Ask<RechargePetProtoResponse>("PUT", pet + "/recharge").Success);
    EXPECT_TRUE(Ask<StartFetchProtoResponse>("POST", pet + "/fetch").Success);
}

} // namespace
} // namespace LocalServer
