#include "map/Inhabitants.h"
#include "social/Friends.h"
#include "tests/ClientOnServer.h"
#include "town/VectorTileWriter.h"

#include "api/contracts/IApiClientTile.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "protocol/enumerations/Empires.h"
#include "stores/map/IOutpostService.h"
#include "stores/map/IVillageService.h"

#include <set>

namespace LocalServer {
namespace {

using Entity = TileEntityTypeEnum;

struct MapOnServerTest : ClientOnServer {
    IApiClientTile& Tiles = Services.Resolve<IApiClientTile>();

    std::string TagOf(u32 x, u32 y) {
        const auto tag = Tiles.Head(x, y);
        const auto tile = Tiles.Get(x, y);
        Pass(1);
        EXPECT_EQ(tile.Value()->ETag, tag.Value()); // otherwise the client takes in every tile again
        return tag.Value();
    }
    std::vector<Ref<MapEntity>> On(u32 x, u32 y) {
        const auto tile = Tiles.Get(x, y);
        Pass(1);
        return tile.Value()->Buildings;
    }
    template <class T> static std::string Outcome(const Promise<T>& promise) {
        return promise.IsResolved()   ? "done"
               : promise.IsRejected() ? MessageOf(promise.Failure())
                                      : "pending";
    }
    std::string PickUp(const MapEntity& item) {
        const auto found =
            Tiles.Parcel.Item.Put(u32(item.Location.X), u32(item.Location.Y), item.ParcelId, item.EntityId);
        Pass(1);
        return Outcome(found);
    }
};

TEST_F(MapOnServerTest, OneOfEachKindStandsAroundThePlayerAndItemsMoveTwiceADay) {
    const auto before = On(Player.TileX, Player.TileY);
    std::set<Entity> kinds;
    std::set<u32> parcels;
    for (const Ref<MapEntity>& entity : before) {
        kinds.insert(entity->BuildingType);
        EXPECT_TRUE(parcels.insert(entity->ParcelId).second) << entity->ParcelId;
    }
    EXPECT_EQ(kinds.size(), 27u);
    const std::string tag = TagOf(Player.TileX, Player.TileY), other = TagOf(Player.TileX + 1, Player.TileY);
    ControlMap(Game, {{"remove", "Outlaw"}});
    EXPECT_NE(TagOf(Player.TileX, Player.TileY), tag);
    EXPECT_EQ(TagOf(Player.TileX + 1, Player.TileY), other);

    const auto crate = std::ranges::find(before, Entity::CommonLootCrate, &MapEntity::BuildingType);
    ASSERT_NE(crate, before.end());
    Time.Utc += TimeSpan::FromHours(12);
    EXPECT_THAT(PickUp(**crate), testing::HasSubstr("TileEntityHasMoved"));
}

TEST_F(MapOnServerTest, NothingLargeHidesAnotherFromThoseWhoLookNorth) {
    for (const MapPlace& home : {InventedTown, HomeNear(PlaceAt(37.7664, -122.4481))}) {
        World game(
            "", [this] { return Time.Utc; }, home);
        const SavedTile& tile = TileAt(game, home.TileX, home.TileY);
        std::vector<u32> large = BasesOn(game, home.TileX, home.TileY);
        for (const SavedThing& thing : tile.Things)
            if (!CanBePickedUp(Entity(thing.Type))) large.push_back(thing.ParcelId);
        EXPECT_EQ(large.size(), 11u);
        std::ranges::sort(large); // column by column, from south to north
        for (size_t i = 1; i < large.size(); ++i)
            EXPECT_TRUE(large[i] / ParcelsPerSide != large[i - 1] / ParcelsPerSide ||
                        large[i] - large[i - 1] > 4)
                << large[i - 1] << " and " << large[i];
    }
}

TEST_F(MapOnServerTest, AWorldCanBeginInFieldsBetweenLakes) {
    constexpr u32 row = 200;
    for (const u32 column : {100, 101}) { // with a lake in the south, and another one in the north
        UseTiles([column](int, int, int y) {
            VectorTileWriter tile;
            const bool isLake = u32(y) > row || (column == 101 && u32(y) < row);
            tile.Add(isLake ? "water" : "landcover", VectorTileWriter::Kind::Polygon,
                     {{-99, -99}, {4199, -99}, {4199, 4199}, {-99, 4199}}, {});
            return TileFolder::Tile{tile.Finish(), {}};
        });
        World game("", [this] { return Time.Utc; }, {column, row, 40 * 80 + 40});
        std::set<u32> parcels;
        for (size_t i = 0; i < 5; ++i)
            if (game.Players()[i].TileY == row) parcels.insert(game.Players()[i].ParcelId);
        EXPECT_EQ(parcels.size(), 5u);
        const MapPlace start = StartOfNewcomers(game);
        EXPECT_EQ(start.TileY, column == 101 ? row : row - 1);
        EXPECT_GT(TileAt(game, start.TileX, start.TileY).Things.size(), 10u);
        UseTiles(nullptr);
    }
}

TEST_F(MapOnServerTest, PaysOnceForWhatIsPickedUpAndNotForTooMuchInAMinute) {
    const int32_t gold = AmountOf(Player, ItemTypeEnum::Gold);
    std::vector<std::string> outcomes;
    for (const Ref<MapEntity>& entity : On(Player.TileX, Player.TileY)) {
        if (!CanBePickedUp(entity->BuildingType)) continue;
        outcomes.push_back(PickUp(*entity));
        if (outcomes.size() == 1) EXPECT_THAT(PickUp(*entity), testing::HasSubstr("TileEntityHasMoved"));
    }
    EXPECT_GT(AmountOf(Player, ItemTypeEnum::Gold), gold);
    EXPECT_EQ(outcomes.front(), "done");
    EXPECT_THAT(outcomes[12], testing::HasSubstr("AtHighRate"));
}

TEST_F(MapOnServerTest, ChestsHoldMoreForWhoeverHasLearnedTheirCharms) {
    for (ResearchStatProto& research : Player.Researches) research.AvailableAt = Time.Utc;
    const auto all = On(Player.TileX, Player.TileY);
    const i32 gold = AmountOf(Player, ItemTypeEnum::Gold), wood = AmountOf(Player, ItemTypeEnum::Wood);
    EXPECT_EQ(PickUp(**std::ranges::find(all, Entity::CommonLootCrate, &MapEntity::BuildingType)), "done");
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold) - gold, 300); // for two charms; 250 without them
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Wood) - wood, 165); // for one
}

TEST_F(MapOnServerTest, OneChestHoldsEnoughForThePetToCome) {
    const auto all = On(Player.TileX, Player.TileY);
    const InventoryItemProto food = PetStatsOf(1).UnlockItemCost.at(0);
    const u32 had = ItemOf(Player, ItemTypeEnum(food.ItemType)).Count;
    EXPECT_EQ(PickUp(**std::ranges::find(all, Entity::SeasonalCommonCrate, &MapEntity::BuildingType)), "done");
    EXPECT_GE(ItemOf(Player, ItemTypeEnum(food.ItemType)).Count, had + food.Count);
}

TEST_F(MapOnServerTest, AVillageIsHeldForAWhileByWhoeverPays) {
    IVillageService& villages = Services.Resolve<IVillageService>();
    const auto all = On(Player.TileX, Player.TileY);
    const Ref<MapEntity> village = *std::ranges::find(all, Entity::MapVillage, &MapEntity::BuildingType);
    const auto capture = [&] {
        const auto captured =
            villages.CaptureVillage(int32_t(village->Location.X), int32_t(village->Location.Y),
                                    int32_t(village->ParcelId), village->EntityId);
        Pass(1);
        return Outcome(captured);
    };
    Game.Empires()[0].Members.clear();
    EXPECT_THAT(capture(), testing::HasSubstr("NotInEmpire"));
    Game.Empires()[0].Members = {{Player.Id, u32(EmpireRankTypeEnum::Emperor), Time.Utc}};
    const int32_t tokens = AmountOf(Player, ItemTypeEnum::Token);
    EXPECT_EQ(capture(), "done");
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Token), tokens - 10);
    const std::string tag = TagOf(Player.TileX, Player.TileY);
    UpdateEmpireDetailsProtoRequest wish;
    wish.FlagId = 9;
    Ask<UpdateEmpireDetailsProtoRepsonse>("PUT", "api/empires/empire-1", Serializer::Serialize(wish));
    EXPECT_NE(TagOf(Player.TileX, Player.TileY), tag) << "its flag is seen there";
    Give(Player, ItemTypeEnum::Token, -tokens);
    EXPECT_THAT(capture(), testing::HasSubstr("InsufficientFunds"));
}

TEST_F(MapOnServerTest, AnOutpostTakesTokensUntilItEndsAndThenRewardsWhoHelped) {
    IOutpostService& outposts = Services.Resolve<IOutpostService>();
    const auto all = On(Player.TileX, Player.TileY);
    const Ref<MapEntity> outpost = *std::ranges::find(all, Entity::Outpost, &MapEntity::BuildingType);
    const auto donate = [&](u32 tokens) {
        const auto donated = outposts.Donate(int32_t(outpost->Location.X), int32_t(outpost->Location.Y),
                                             int32_t(outpost->ParcelId), outpost->EntityId, tokens);
        Pass(1);
        return Outcome(donated);
    };
    const auto collect = [&] {
        const auto collected = outposts.CollectOutpost(1);
        Pass(1);
        return Outcome(collected);
    };
    const int32_t tokens = AmountOf(Player, ItemTypeEnum::Token);
    EXPECT_THAT(donate(u32(tokens) + 1), testing::HasSubstr("InsufficientTokens"));
    EXPECT_TRUE(Player.OutpostSlots.IsEmpty());
    EXPECT_EQ(donate(2), "done");
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Token), tokens - 2);
    EXPECT_THAT(collect(), testing::HasSubstr("NotCompleted"));
    map<std::string, u32>& given =
        FindThing(TileAt(Game, Player.TileX, Player.TileY), outpost->EntityId)->Tokens;
    given.Clear();
    given["Old Ferry"] = outpost->TieredLoot.At(4).TokensRequired - 1;
    EXPECT_EQ(donate(5), "done");
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Token), tokens - 3) << "no more than there was room for";
    const auto badges = [this] {
        const u32 badge = u32(AlertTypeEnum::OutpostCompleted);
        return std::ranges::find(Player.Badges, badge, &AlertIconProto::AlertType)->ActiveAt.size();
    };
    EXPECT_EQ(badges(), 1u);

    Time.Utc += TimeSpan::FromDays(3);
    EXPECT_THAT(donate(1), testing::HasSubstr("Expired"));
    const int32_t gold = AmountOf(Player, ItemTypeEnum::Gold);
    EXPECT_EQ(collect(), "done");
    EXPECT_GT(AmountOf(Player, ItemTypeEnum::Gold), gold);
    EXPECT_TRUE(Player.OutpostSlots.IsEmpty());
    EXPECT_EQ(badges(), 0u);
    EXPECT_NE(collect(), "done");
}

} // namespace
} // namespace LocalServer
