#include "player/Control.h"
#include "army/Army.h"
#include "empire/Empires.h"
#include "player/Rewards.h"
#include "shop/Shop.h"
#include "social/Friends.h"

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

} // namespace

// For trials: changes a player as if something had happened elsewhere, or time had passed.
//     control/player?id=player-1&gold=500&boost=10
//     control/player?id=player-4&settle=player-1&parcel=40    moves their base to the tile of another one
//     control/player?id=player-1&move=Researches.0.AvailableAt&in=5
//     control/player?id=player-1&fill=Stone&burn=60      a full store, and a fire that burns for a minute
// Army.h, Empires.h, Friends.h, Rewards.h and Shop.h tell what else it does.
Response ControlPlayer(World& world, const Request& request) {
    const auto value = [&](const char* name) {
        const auto found = request.Query.find(name);
        return found == request.Query.end() ? std::string() : found->second;
    };
    const auto number = [&](const char* name) { return std::atoi(value(name).c_str()); };
    SavedPlayer* player = world.FindPlayer(value("id"));
    if (!player) return {404, "There is no such player", "text/plain", {}};
    Give(*player, ItemTypeEnum::Gold, number("gold")); // more or less of it
    if (const int seconds = number("boost"))           // twice the taxes for so long
        AddBoost(*player, ItemTypeEnum::Gold, 2, world.Now() + TimeSpan::FromSeconds(seconds),
                 ItemTypeEnum::AdBoostTaxProduction);
    if (const auto resource = Palvo::Parse<ItemTypeEnum>(value("fill")))
        Give(*player, *resource, INT32_MAX);
    if (!value("burn").empty())
        for (ParcelBuildingProto& building : player->Buildings)
            if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Bonfire))
                building.SpecialDefenseEndAt = world.Now() + TimeSpan::FromSeconds(number("burn"));
    if (const SavedPlayer* neighbour = world.FindPlayer(value("settle"))) {
        player->TileX = neighbour->TileX;
        player->TileY = neighbour->TileY;
        player->ParcelId = uint32_t(number("parcel"));
    }
    try {
        if (const std::string path = value("move"); !path.empty())
            MoveDeadline(*player, path, world.Now() + TimeSpan::FromSeconds(number("in")));
        ControlArmy(world, *player, request.Query);
        ControlEmpires(world, *player, request.Query);
        ControlFriends(world, *player, request.Query);
        ControlRewards(*player, request.Query, world.Now());
        ControlShop(*player, request.Query, world.Now());
    } catch (const std::exception& error) {
        return {400, error.what(), "text/plain", {}};
    }
    ++player->InventoryVersion;
    world.Save();
    return Response::Text("ok");
}

} // namespace LocalServer
