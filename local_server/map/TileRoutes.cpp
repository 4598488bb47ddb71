#include "map/TileRoutes.h"
#include "map/DealerRoutes.h"
#include "map/ExplorerRoutes.h"
#include "map/LandRoutes.h"
#include "map/OutlawRoutes.h"
#include "map/Outposts.h"

#include "protocol/messages/Map.h"

namespace LocalServer {
namespace {

std::string TileTag(const Call& call) {
    const SavedTile& tile = TileOf(call);
    uint64_t bases = 0;
    for (const SavedPlayer& player : call.Game.Players())
        if (player.TileX == tile.X && player.TileY == tile.Y) {
            bases += player.ParcelId + GreatHallLevel(player, call.Now) + 100 * player.BaseSkin;
            if (player.Fights) bases += uint64_t(player.Fights->RestsUntil.Ticks());
        }
    return "\"" + std::to_string(tile.Changes) + "-" + std::to_string(bases) + "\"";
}

void RetrieveTile(Call& call, TileRetrieveProtoResponse& response) {
    const SavedTile& tile = TileOf(call);
    for (const SavedPlayer& player : call.Game.Players())
        if (player.TileX == tile.X && player.TileY == tile.Y && !player.BaseId.empty())
            response.Buildings.push_back(TileBuildingOf(player, call.Player, call.Now));
    for (const SavedThing& thing : tile.Things) response.Buildings.push_back(Shown(call, tile, thing));
}

} // namespace

SavedTile& TileOf(const Call& call) {
    return TileAt(call.Game, u32(call.From.Number("x")), u32(call.From.Number("y")));
}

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
    if (owner.Fights) building.NextAvailableInteraction = owner.Fights->RestsUntil;
    return building;
}

void AddTileRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/tile/{x},{y}", RetrieveTile);
    routes.OnTag("api/tile/{x},{y}", "x-tile-etag", TileTag);
    AddDealerRoutes(routes);
    AddExplorerRoutes(routes);
    AddLandRoutes(routes);
    AddOutlawRoutes(routes);
    AddOutpostRoutes(routes);
}

} // namespace LocalServer
