#include "map/Inhabitants.h"
#include "map/Outposts.h"
#include "social/Friends.h"

#include <algorithm>
#include <cstdlib>
#include <random>

namespace LocalServer {
namespace {

using Entity = TileEntityTypeEnum;

constexpr u32 side = ParcelsPerSide;
constexpr u32 middle = side * side / 2 + side / 2;

const Entity crates[] = {Entity::CommonLootCrate,
                         Entity::RareLootCrate,
                         Entity::EpicLootCrate,
                         Entity::LegendaryLootCrate,
                         Entity::RuneLootCrate,
                         Entity::SeasonalCommonCrate,
                         Entity::SeasonalThanksgivingCrate,
                         Entity::SeasonalChristmasCrate,
                         Entity::RareShopCrate,
                         Entity::EpicShopCrate};
const Entity items[] = {Entity::MagicalClock,      Entity::CrystalHammer, Entity::FireWood,
                        Entity::HealSpellPotion,   Entity::MysticShroom,  Entity::FrostPowder,
                        Entity::LionMane,          Entity::Magma,         Entity::DragonClaw,
                        Entity::FreezeSpellPotion, Entity::FireballSpell, Entity::AvatarToken};
const char* const nameBeginnings[] = {"Amber",  "Birch", "Cinder", "Dusk",    "Ember",  "Fern",
                                      "Gale",   "Hazel", "Iris",   "Kestrel", "Linden", "Mist",
                                      "Nettle", "Oak",   "Quarry", "Rook",    "Sage"};
const char* const nameEnds[] = {"hold", "wick", "mere",  "ford",   "crest", "vale",  "moor",
                                "gate", "bury", "thorn", "hollow", "watch", "stead", "wood"};

// Never 0: the first one is over when the world begins.
u32 HalfDayOf(const World& world) {
    return u32((world.Now() - world.FirstDay()).Ticks() / TimeSpan::FromHours(12).Ticks());
}

int Steps(u32 a, u32 b) {
    return std::max(std::abs(int(a / side) - int(b / side)), std::abs(int(a % side) - int(b % side)));
}

// Where somebody plays: they find one of each kind around their base, which they share with close neighbours.
std::vector<u32> HomesOn(World& world, const SavedTile& tile) {
    constexpr int close = 10;
    std::vector<u32> homes;
    for (const SavedPlayer& player : world.Players())
        if (!player.IsNpc && !player.BaseId.empty() && player.TileX == tile.X && player.TileY == tile.Y &&
            std::ranges::none_of(homes, [&](u32 home) { return Steps(home, player.ParcelId) < close; }))
            homes.push_back(player.ParcelId);
    return homes;
}

// Around a home, or all over the tile.
std::vector<u32> FreeSpots(World& world, const SavedTile& tile, std::optional<u32> home,
                           std::mt19937& random) {
    std::vector<u32> spots = SpotsNear(tile.X, tile.Y, home.value_or(middle), TakenOn(world, tile));
    if (!home) std::ranges::shuffle(spots, random);
    constexpr size_t some = 10;
    constexpr int reachOfNewcomers = 10;
    if (home &&
        (spots.size() <= some || Steps(spots[some], *home) > reachOfNewcomers)) // it is far from any street
        spots = SpotsNear(tile.X, tile.Y, *home, TakenOn(world, tile), false);
    return spots;
}

void Fill(World& world, SavedTile& tile, const std::vector<Entity>& types, const std::vector<u32>& spots) {
    for (size_t i = 0; i < std::min(types.size(), spots.size()); ++i)
        PutThing(world, tile, types[i], spots[i]);
}

void ScatterItems(World& world, SavedTile& tile, std::mt19937& random) {
    std::erase_if(tile.Things, [](const SavedThing& thing) { return CanBePickedUp(Entity(thing.Type)); });
    const std::vector<u32> homes = HomesOn(world, tile);
    std::vector<Entity> types;
    if (homes.empty()) {
        for (int i = 0; i < 3; ++i) types.push_back(crates[random() % 8]);
        for (int i = 0; i < 9; ++i) types.push_back(items[random() % std::size(items)]);
        Fill(world, tile, types, FreeSpots(world, tile, {}, random));
    } else {
        for (size_t i = 0; i < std::size(items); ++i) {
            if (i < std::size(crates)) types.push_back(crates[i]);
            types.push_back(items[i]);
        }
        for (const u32 home : homes) Fill(world, tile, types, FreeSpots(world, tile, home, random));
    }
    tile.HalfDay = HalfDayOf(world);
    ++tile.Changes;
}

std::vector<Entity> OneOfEachKind() {
    std::vector<Entity> types = {Entity::MapVillage, Entity::CardDealer, Entity::Outpost, Entity::Outlaw};
    types.insert(types.end(), std::begin(crates), std::end(crates));
    types.insert(types.end(), std::begin(items), std::end(items));
    return types;
}

// Players have a name each.
std::string FreeName(World& world, std::mt19937& random) {
    std::string name = std::string(nameBeginnings[random() % std::size(nameBeginnings)]) +
                       nameEnds[random() % std::size(nameEnds)];
    const std::string first = name;
    for (int i = 2; FindByName(world, name); ++i) name = first + " " + std::to_string(i);
    return name;
}

void Populate(World& world, SavedTile& tile) {
    std::mt19937 random(tile.X * 65536 + tile.Y);
    std::vector<u32> spots = SpotsNear(tile.X, tile.Y, middle, BasesOn(world, tile.X, tile.Y));
    std::ranges::shuffle(spots, random);
    spots = SideBySide(spots, BasesOn(world, tile.X, tile.Y));
    for (size_t i = 0; i < std::min<size_t>(4, spots.size()); ++i)
        world.Settle(std::to_string(tile.X) + "-" + std::to_string(tile.Y) + "-" + std::to_string(i),
                     FreeName(world, random), tile.X, tile.Y, spots[i], 1 + random() % 8);
    // Every second spot, so that others find room in between.
    const std::vector<u32> homes = HomesOn(world, tile);
    const std::optional<u32> home = homes.empty() ? std::nullopt : std::optional(homes[0]);
    const std::vector<u32> free = FreeSpots(world, tile, home, random);
    spots.clear();
    for (size_t i = 0; i < free.size(); i += 2) spots.push_back(free[i]);
    // Players stand south of their base at first: what is large is in their way there.
    if (home) std::ranges::stable_partition(spots, [home](u32 spot) { return spot % side >= *home % side; });
    Fill(world, tile,
         {Entity::MapVillage, Entity::CardDealer, Entity::Outpost, Entity::Outlaw, Entity::Outpost},
         SideBySide(spots, TakenOn(world, tile)));
    i32 tier = 0;
    for (SavedThing& thing : tile.Things) {
        if (thing.Type == u32(Entity::MapVillage)) thing.Level = 1 + i32(random() % 3);
        if (thing.Type == u32(Entity::Outpost)) thing.Level = 10 * (1 + (i32(tile.X + tile.Y) + tier++) % 5);
    }
}

// Every third one is a neighbour.
void Crowd(World& world, SavedTile& tile, size_t count, u32 around) {
    std::mt19937 random(tile.X * 65536 + tile.Y);
    const std::vector<Entity> types = OneOfEachKind();
    const std::vector<u32> spots = SpotsNear(tile.X, tile.Y, around, TakenOn(world, tile), false);
    for (size_t i = 0; i < std::min(count, spots.size()); ++i)
        if (i % 3 == 0)
            world.Settle(world.NewId("neighbour"), FreeName(world, random), tile.X, tile.Y, spots[i],
                         1 + random() % 10);
        else
            PutThing(world, tile, types[i % types.size()], spots[i]);
}

} // namespace

const std::vector<Ground>& GroundOf(u32 x, u32 y) {
    static std::map<std::pair<u32, u32>, std::vector<Ground>> known;
    std::vector<Ground>& ground = known[{x, y}];
    if (ground.empty()) ground = GroundOfParcels(int(x), int(y));
    return ground;
}

bool CanBePickedUp(Entity type) {
    return std::ranges::find(crates, type) != std::end(crates) ||
           std::ranges::find(items, type) != std::end(items);
}

std::vector<u32> BasesOn(World& world, u32 x, u32 y) {
    std::vector<u32> parcels;
    for (const SavedPlayer& player : world.Players())
        if (player.TileX == x && player.TileY == y && !player.BaseId.empty())
            parcels.push_back(player.ParcelId);
    return parcels;
}

std::vector<u32> TakenOn(World& world, const SavedTile& tile) {
    std::vector<u32> taken = BasesOn(world, tile.X, tile.Y);
    for (const SavedThing& thing : tile.Things) taken.push_back(thing.ParcelId);
    return taken;
}

bool HasRoom(u32 parcel, const std::vector<u32>& taken) {
    return std::ranges::none_of(taken, [parcel](u32 other) { return Steps(parcel, other) < 2; });
}

std::vector<u32> SpotsNear(u32 x, u32 y, u32 parcel, std::vector<u32> taken, bool isBesideStreet) {
    const std::vector<Ground>& ground = GroundOf(x, y);
    std::vector<u32> free, spots;
    for (u32 i = 0; i < side * side; ++i)
        if (ground[i] == Ground::BesideStreet || ground[i] == Ground::UnderHouse ||
            (ground[i] == Ground::Free && !isBesideStreet))
            free.push_back(i);
    std::ranges::stable_sort(free, {}, [parcel, &ground](u32 spot) {
        const int east = int(spot / side) - int(parcel / side), north = int(spot % side) - int(parcel % side);
        // Houses stay while there is other room nearby.
        return (east * east + north * north) * (ground[spot] == Ground::UnderHouse ? 9 : 1);
    });
    for (const u32 spot : free) {
        if (!HasRoom(spot, taken)) continue;
        taken.push_back(spot);
        spots.push_back(spot);
    }
    // In the country most land is far from any street.
    constexpr size_t enough = 60;
    if (isBesideStreet && spots.size() < enough)
        std::ranges::copy(SpotsNear(x, y, parcel, taken, false), std::back_inserter(spots));
    return spots;
}

std::vector<u32> SideBySide(const std::vector<u32>& spots, std::vector<u32> large) {
    std::vector<u32> beside, inLine;
    for (const u32 spot : spots) {
        const bool isInLine = std::ranges::any_of(large, [spot](u32 other) {
            return std::abs(int(spot / side) - int(other / side)) < 2 &&
                   std::abs(int(spot % side) - int(other % side)) < 5;
        });
        (isInLine ? inLine : beside).push_back(spot);
        if (!isInLine) large.push_back(spot);
    }
    beside.insert(beside.end(), inLine.begin(), inLine.end());
    return beside;
}

MapPlace HomeNear(const MapPlace& place) {
    const std::vector<Ground>& ground = GroundOf(place.TileX, place.TileY);
    // Three and four parcels south, and as far to both sides as the base is wide.
    const auto isBeforeStreet = [&ground](u32 spot) {
        for (const u32 south : {3, 4})
            for (const u32 east : {0, 2, 4}) {
                const u32 there = spot + (east - 2) * side - south;
                if (spot % side < south || there >= ground.size() || ground[there] != Ground::Taken)
                    return false;
            }
        return ground[spot - 1] != Ground::Taken;
    };
    for (const u32 spot : SpotsNear(place.TileX, place.TileY, place.Parcel, {}))
        if (isBeforeStreet(spot)) return {place.TileX, place.TileY, spot};
    return place;
}

MapPlace StartOfNewcomers(World& world) {
    constexpr int reach = 5;
    const SavedPlayer& first = world.Players().at(0);
    const MapPlace beside{first.TileX, first.TileY, first.ParcelId},
        north{first.TileX, first.TileY - 1, first.ParcelId};
    const std::vector<u32> land = SpotsNear(north.TileX, north.TileY, north.Parcel, {});
    if (land.empty()) return beside;
    return Steps(land[0], north.Parcel) <= reach ? north : MapPlace{north.TileX, north.TileY, land[0]};
}

SavedTile& TileAt(World& world, u32 x, u32 y) {
    GroundOf(x, y); // before anything changes: it may be out of reach
    std::vector<SavedTile>& tiles = world.Tiles();
    auto tile = std::ranges::find_if(tiles, [&](const SavedTile& one) { return one.X == x && one.Y == y; });
    if (tile == tiles.end()) {
        tiles.emplace_back();
        tile = tiles.end() - 1;
        tile->X = x;
        tile->Y = y;
        Populate(world, *tile);
    }
    const DateTime now = world.Now();
    const auto hasExpired = [&world, now](SavedThing& thing) {
        return thing.ExpiresAt && *thing.ExpiresAt <= now &&
               (thing.Type != u32(Entity::Outpost) || EndOutpost(world, thing));
    };
    if (std::erase_if(tile->Things, hasExpired)) ++tile->Changes;
    if (const u32 halfDay = HalfDayOf(world); tile->HalfDay != halfDay) {
        std::mt19937 random(x * 65536 + y + halfDay);
        ScatterItems(world, *tile, random);
    }
    return *tile;
}

void MoveItems(SavedTile& tile) { tile.HalfDay = 0; }

SavedThing* FindThing(SavedTile& tile, const std::string& id) {
    const auto thing = std::ranges::find(tile.Things, id, &SavedThing::Id);
    return thing == tile.Things.end() ? nullptr : &*thing;
}

SavedThing& PutThing(World& world, SavedTile& tile, Entity type, u32 parcel) {
    SavedThing& thing = tile.Things.emplace_back();
    thing.Id = world.NewId("thing");
    thing.Type = u32(type);
    thing.ParcelId = parcel;
    thing.Rotation = 150 + parcel * 37 % 60; // most of its front to the south
    thing.Level = type == Entity::Outpost ? 10 : 1;
    thing.CreatedAt = world.Now();
    if (type == Entity::Outpost) { // until a player has put it there, somebody who is invented holds it
        thing.OwnerId = "player-4";
        thing.ExpiresAt = world.Now();
    }
    ++tile.Changes;
    return thing;
}

void RemoveThing(SavedTile& tile, std::string id) { // that of the thing itself goes with it
    if (std::erase_if(tile.Things, [&](const SavedThing& thing) { return thing.Id == id; })) ++tile.Changes;
}

void ControlMap(World& world, const std::map<std::string, std::string>& wishes) {
    const auto value = [&](const char* name) {
        const auto found = wishes.find(name);
        return found == wishes.end() ? std::string() : found->second;
    };
    const auto number = [&](const char* name) { return u32(std::atoi(value(name).c_str())); };
    const SavedPlayer& home = world.Players().at(0);
    SavedTile& tile = TileAt(world, wishes.contains("x") ? number("x") : home.TileX,
                             wishes.contains("y") ? number("y") : home.TileY);
    // By its identifier, or the nearest of its kind. What the player has put there comes first.
    const auto distance = [&](const SavedThing& thing) {
        return Steps(thing.ParcelId, home.ParcelId) + (thing.OwnerId == home.Id ? 0 : int(side));
    };
    const auto find = [&](const std::string& name) -> SavedThing& {
        if (SavedThing* thing = FindThing(tile, name)) return *thing;
        SavedThing* nearest = nullptr;
        for (SavedThing& thing : tile.Things)
            if (Palvo::ToString(Entity(thing.Type)) == name &&
                (!nearest || distance(thing) < distance(*nearest)))
                nearest = &thing;
        if (!nearest) throw std::runtime_error("There is no " + name);
        return *nearest;
    };
    // There players stand at first, and see what is put there.
    const u32 beforeHome = home.ParcelId - std::min(home.ParcelId % side, 4u);
    const auto parcel = [&] {
        if (wishes.contains("parcel")) return number("parcel");
        const std::vector<u32> spots = SpotsNear(tile.X, tile.Y, beforeHome, TakenOn(world, tile), false);
        return spots.at(std::min<size_t>(number("near"), spots.size() - 1));
    };
    if (const auto put = value("put"); !put.empty()) {
        std::vector<Entity> types(std::max(1u, number("count")),
                                  Palvo::Parse<Entity>(put).value_or(Entity::None));
        if (put == "Everything") types = OneOfEachKind();
        for (const Entity type : types) {
            if (type == Entity::None) throw std::runtime_error("There is nothing like " + put);
            SavedThing& thing = PutThing(world, tile, type, parcel());
            if (wishes.contains("level")) thing.Level = i32(number("level"));
            if (wishes.contains("in")) thing.ExpiresAt = world.Now() + TimeSpan::FromSeconds(number("in"));
        }
    }
    if (const u32 count = number("crowd")) Crowd(world, tile, count, beforeHome);
    if (const auto moved = value("move"); !moved.empty()) find(moved).ParcelId = parcel();
    if (const auto aged = value("age"); !aged.empty()) {
        SavedThing& thing = find(aged);
        const DateTime end = world.Now() + TimeSpan::FromSeconds(number("in"));
        if (thing.Type == u32(Entity::MapVillage))
            thing.ResetAt = end;
        else
            thing.ExpiresAt = end;
    }
    if (const auto removed = value("remove"); !removed.empty()) RemoveThing(tile, find(removed).Id);
    if (wishes.contains("shuffle")) MoveItems(tile);
    if (wishes.contains("give"))
        ControlOutpost(find(wishes.contains("to") ? value("to") : "Outpost"), wishes);
    ++tile.Changes;
    world.Save();
}

} // namespace LocalServer
