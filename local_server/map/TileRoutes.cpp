#include "map/TileRoutes.h"

#include "protocol/messages/Map.h"

#include <algorithm>

namespace LocalServer {
namespace {

std::string TileTag(const Call& call) {
    size_t buildings = 0;
    for (const SavedPlayer& player : call.Game.Players()) buildings += player.Buildings.size();
    return "\"" + std::to_string(buildings) + "\"";
}

void RetrieveTile(Call& call, TileRetrieveProtoResponse& response) {
    const u32 x = u32(call.From.Number("x")), y = u32(call.From.Number("y"));
    std::vector<u32> taken;
    for (const SavedPlayer& player : call.Game.Players()) {
        if (player.TileX != x || player.TileY != y || player.BaseId.empty()) continue;
        response.Buildings.push_back(TileBuildingOf(player, call.Player, call.Now));
        taken.push_back(player.ParcelId);
    }
    for (u32 parcel = 0; parcel < 64; parcel += 5) {
        if (std::find(taken.begin(), taken.end(), parcel) != taken.end()) continue;
        AvailableParcelProto free;
        free.Id = parcel;
        response.AvailableParcels.push_back(free);
        response.AvailableParcelIds.push_back(parcel);
    }
}

void MoveBase(Call& call, UpdateBaseLocationProtoResponse& response) {
    const auto body = call.Body<UpdateBaseLocationProtoRequest>();
    const std::string location = body.TileLocation.value_or("");
    unsigned x = 0, y = 0;
    if (std::sscanf(location.c_str(), "%u,%u", &x, &y) != 2)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    for (const SavedPlayer& other : call.Game.Players())
        if (other.TileX == x && other.TileY == y && other.ParcelId == body.ParcelId)
            throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Pay(call.Player, {{u32(ItemTypeEnum::Rune), 100, 0}}, ErrorTypeEnum::InsufficientRunesException);
    call.Player.TileX = x;
    call.Player.TileY = y;
    call.Player.ParcelId = body.ParcelId;
    response.UpdatedBaseInfo = TileEntitySummaryProto{call.Player.BaseId, location, body.ParcelId,
                                                      u32(TileEntityTypeEnum::Base), "Oldbridge"};
    response.UpdatedMoveBaseResourceCost = {{u32(ItemTypeEnum::Rune), 200, 0}};
    response.UpdatedMoveBaseCostResetsAt = call.Now + TimeSpan::FromDays(7);
}

} // namespace

BuildingProto TileBuildingOf(const SavedPlayer& owner, const SavedPlayer& asker, DateTime now) {
    BuildingProto building;
    building.BuildingType = u32(TileEntityTypeEnum::Base);
    building.Location = std::to_string(owner.TileX) + "," + std::to_string(owner.TileY);
    building.ParcelId = owner.ParcelId;
    building.PlayerBuilding = owner.Id == asker.Id;
    building.BuildingLevel = i32(GreatHallLevel(owner, now));
    building.UserNickName = owner.NickName;
    building.BuildingName = owner.NickName;
    building.Avatar = owner.Avatar;
    building.IsNpc = owner.IsNpc;
    building.ItemId = owner.BaseId;
    building.CityName = "Oldbridge";
    building.BuildingSkin = owner.BaseSkin;
    return building;
}

void AddTileRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/tile/{x},{y}", RetrieveTile);
    routes.OnTag("api/tile/{x},{y}", "x-tile-etag", TileTag);
    routes.On("PUT", "api/player/base/location", MoveBase);
}

} // namespace LocalServer
