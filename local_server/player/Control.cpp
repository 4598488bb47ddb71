#include "player/Control.h"
#include "army/Army.h"
#include "army/Opponents.h"
#include "empire/EmpireEvents.h"
#include "empire/Empires.h"
#include "empire/Houses.h"
#include "empire/ImperialCity.h"
#include "map/DealerRoutes.h"
#include "map/EventRoutes.h"
#include "map/Inhabitants.h"
#include "player/Rewards.h"
#include "shop/Shop.h"
#include "social/Friends.h"
#include "social/Inbox.h"
#include "social/Leaderboards.h"

#include "protocol/MessageJson.h"
#include "protocol/Schema.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace LocalServer {
namespace {

// Moves a date of what Saved.h keeps of the player, given by its path.
void MoveDeadline(SavedPlayer& player, std::string path, DateTime to) {
    const MessageSchema& schema = SavedPlayer::Schema;
    std::ranges::replace(path, '.', '/');
    auto json = nlohmann::ordered_json::parse(ToJson(schema, &player));
    json[nlohmann::ordered_json::json_pointer("/" + path)] = to.ToIsoString();
    SavedPlayer moved;
    FromJson(schema, &moved, json.dump());
    player = std::move(moved);
}

// The nearest free land that leaves some room.
void Settle(World& world, SavedPlayer& player, const SavedPlayer& neighbour) {
    constexpr int side = 80, room = 3; // parcels
    const uint32_t x = neighbour.TileX, y = neighbour.TileY;
    std::vector<uint32_t> taken = BasesOn(world, x, y);
    for (const SavedThing& thing : TileAt(world, x, y).Things) taken.push_back(thing.ParcelId);
    const auto steps = [](uint32_t from, uint32_t to) {
        return std::max(std::abs(int(from / side) - int(to / side)),
                        std::abs(int(from % side) - int(to % side)));
    };
    int nearest = side;
    for (uint32_t parcel = 0; parcel < side * side; ++parcel) {
        const int distance = steps(parcel, neighbour.ParcelId);
        if (distance >= nearest || GroundOf(x, y)[parcel] == Ground::Taken ||
            std::ranges::any_of(taken, [&](uint32_t other) { return steps(parcel, other) < room; }))
            continue;
        nearest = distance;
        player.ParcelId = parcel;
    }
    player.TileX = x;
    player.TileY = y;
}

} // namespace

// For trials: changes a player as if something had happened elsewhere, or time had passed.
//     control/player?id=player-1&gold=500&boost=10&taxes=50
//     control/player?id=player-4&settle=player-1          moves their base beside that of another one
//     control/player?id=player-1&move=Researches.0.AvailableAt&in=5
//     control/player?id=player-1&fill=Stone&burn=60      a full store, and a fire that burns for a minute
//     control/player?id=player-1&spend=Stone             all of a resource, or of a kind of item
//     control/player?id=player-1&tired=600               the pet sleeps for ten minutes
//     control/player?id=player-1&home=1                  ... or is back from its trip
//     control/player?id=newcomer&checkpoint=94           has finished the tutorial, or is at another stage
//     control/player?id=newcomer&flow=IDENTIFIER         ... of another tutorial
// The headers that declare the functions called below tell what else it does.
Response ControlPlayer(World& world, const Request& request) {
    const auto value = [&](const char* name) { return ValueOf(request.Query, name); };
    const auto number = [&](const char* name) { return std::atoi(value(name).c_str()); };
    SavedPlayer* player = world.FindPlayer(value("id"));
    if (!player) return {404, "There is no such player", "text/plain", {}};
    Give(*player, ItemTypeEnum::Gold, number("gold")); // more or less of it
    if (const int seconds = number("boost"))           // twice the taxes for so long
        AddBoost(*player, ItemTypeEnum::Gold, 2, world.Now(), TimeSpan::FromSeconds(seconds),
                 ItemTypeEnum::AdBoostTaxProduction);
    if (const int taxes = number("taxes")) // wait in the great hall
        for (ParcelBuildingProto& building : player->Buildings)
            if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::CenterTower))
                SetReserve(*player, building, taxes, world.Now());
    if (const SavedPlayer* neighbour = world.FindPlayer(value("settle"))) Settle(world, *player, *neighbour);
    if (const auto resource = Palvo::Parse<ItemTypeEnum>(value("fill"))) Give(*player, *resource, INT32_MAX);
    if (const auto spent = Palvo::Parse<ItemTypeEnum>(value("spend"))) {
        Give(*player, *spent, -INT32_MAX);
        for (InventoryItemProto& item : player->Items)
            if (item.ItemType == u32(*spent)) item.Count = 0;
    }
    if (!value("burn").empty())
        for (ParcelBuildingProto& building : player->Buildings)
            if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Bonfire))
                building.SpecialDefenseEndAt = world.Now() + TimeSpan::FromSeconds(number("burn"));
    if (const std::string flow = value("flow"); !flow.empty()) player->TutorialId = flow;
    if (!value("checkpoint").empty()) player->TutorialCheckpoint = u32(number("checkpoint"));
    if (number("home")) ItemOf(*player, ItemTypeEnum::PetAlpha).FetchCompleteAt = world.Now();
    if (const int feathers = number("feathers"); feathers && player->Explorer) // found for the visitor
        player->Explorer->Feathers = feathers;
    if (const int gifts = number("gifts"); gifts && player->Explorer) // ... and for the season
        player->Explorer->HolidayGifts = gifts;
    if (const int seconds = number("tired")) // the pet
        ItemOf(*player, ItemTypeEnum::PetAlpha).ActiveAt = world.Now() + TimeSpan::FromSeconds(seconds);
    try {
        if (const std::string path = value("move"); !path.empty())
            MoveDeadline(*player, path, world.Now() + TimeSpan::FromSeconds(number("in")));
        ControlArmy(world, *player, request.Query);
        ControlDealer(*player, request.Query, world.Now());
        ControlEmpires(world, *player, request.Query);
        ControlHouses(world, *player, request.Query);
        ControlEmpireEvents(world, *player, request.Query);
        ControlImperialCity(world, *player, request.Query);
        ControlEvents(world, *player, request.Query);
        ControlFriends(world, *player, request.Query);
        ControlInbox(world, *player, request.Query);
        ControlContest(*player, request.Query);
        ControlOpponents(world, *player, request.Query);
        ControlRewards(world, *player, request.Query, world.Now());
        ControlShop(*player, request.Query, world.Now());
    } catch (const std::exception& error) {
        return {400, error.what(), "text/plain", {}};
    }
    ++player->InventoryVersion;
    world.Save();
    return Response::Text("ok");
}

} // namespace LocalServer
