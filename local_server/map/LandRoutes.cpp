#include "map/LandRoutes.h"
#include "map/ExplorerRoutes.h"
#include "map/Outposts.h"
#include "map/TileRoutes.h"
#include "social/Friends.h"

#include "protocol/messages/Map.h"

#include <algorithm>
#include <cstdio>

namespace LocalServer {
namespace {

using Entity = TileEntityTypeEnum;

const TimeSpan LifeOfOutpost = TimeSpan::FromDays(3);
const TimeSpan LifeOfTrader = TimeSpan::FromHours(1);

SavedTile& TileNamed(const Call& call, const std::optional<std::string>& location) {
    unsigned x = 0, y = 0;
    if (std::sscanf(location.value_or("").c_str(), "%u,%u", &x, &y) != 2)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    return TileAt(call.Game, x, y);
}

std::vector<u32> FreeOn(Call& call, const SavedTile& tile) {
    const std::vector<u32> taken = TakenOn(call.Game, tile);
    const std::vector<Ground>& ground = GroundOf(tile.X, tile.Y);
    std::vector<u32> free;
    for (u32 parcel = 0; parcel < ground.size(); ++parcel)
        if (ground[parcel] != Ground::Taken && HasRoom(parcel, taken)) free.push_back(parcel);
    return free;
}

void RetrieveParcels(Call& call, AvailableParcelsRetrieveProtoResponse& response) {
    response.AvailableParcelIds = FreeOn(call, TileOf(call));
}

void RetrieveHotspots(Call& call, ParcelHotspotsRetrieveProtoResponse& response) {
    const std::vector<u32> free = FreeOn(call, TileOf(call));
    for (const u32 parcel : free)
        if (IsHotspot(parcel))
            response.ParcelHotspots.push_back({parcel, u32(ParcelSpawningTypeEnum::DoubleRare)});
}

void NeedFree(Call& call, const SavedTile& tile, u32 parcel, ErrorTypeEnum refusal) {
    const std::vector<u32> free = FreeOn(call, tile);
    if (!std::ranges::binary_search(free, parcel)) throw Refusal(refusal);
}

void Settle(Call& call, SavedTile& tile, u32 parcel) {
    call.Player.TileX = tile.X;
    call.Player.TileY = tile.Y;
    call.Player.ParcelId = parcel;
    MoveItems(tile); // the player finds some around the new home
    ++tile.Changes;
}

void Build(Call& call, BuildingCreateProtoResponse& response) {
    SavedTile& tile = TileOf(call);
    const u32 parcel = u32(call.From.Number("parcel"));
    if (call.From.Number("type") != int(Entity::Base) || !call.Player.BaseId.empty())
        throw Refusal(ErrorTypeEnum::CreateInvalidTileBuildilngTypeException);
    NeedFree(call, tile, parcel, ErrorTypeEnum::BuildOnUnavailableParcelException);
    Settle(call, tile, parcel);
    call.Game.Found(call.Player);
    response.CreatedBuilding = TileBuildingOf(call.Player, call.Player, call.Now);
    call.Game.Tell(call.Player.NickName + " has founded a base");
}

void MoveBase(Call& call, UpdateBaseLocationProtoResponse& response) {
    const auto body = call.Body<UpdateBaseLocationProtoRequest>();
    NeedFree(call, TileNamed(call, body.TileLocation), body.ParcelId,
             ErrorTypeEnum::UpdatingBaseLocationToInvalidParcelException);
    Pay(call.Player, MoveCost(call.Player, call.Now),
        ErrorTypeEnum::UpdatingBaseLocationWithInsufficientFundsException);
    if (MoveCostResetsAt(call.Player, call.Now) != call.Player.MovesResetAt) call.Player.Moves = 0;
    call.Player.MovesResetAt = MoveCostResetsAt(call.Player, call.Now);
    ++call.Player.Moves;
    ++TileAt(call.Game, call.Player.TileX, call.Player.TileY).Changes;
    Settle(call, TileNamed(call, body.TileLocation), body.ParcelId);
    response.UpdatedBaseInfo = TileEntitySummaryProto{call.Player.BaseId, body.TileLocation, body.ParcelId,
                                                      u32(Entity::Base), "Oldbridge"};
    response.UpdatedMoveBaseResourceCost = MoveCost(call.Player, call.Now);
    response.UpdatedMoveBaseCostResetsAt = MoveCostResetsAt(call.Player, call.Now);
}

} // namespace

bool IsHotspot(u32 parcel) { return parcel % 29 == 0; }

std::vector<ResourceProto> MoveCost(const SavedPlayer& player, DateTime now) {
    const u32 moves = player.MovesResetAt > now ? player.Moves : 0;
    return {{u32(ItemTypeEnum::Rune), i32(100 * (moves + 1)), 0}};
}

DateTime MoveCostResetsAt(const SavedPlayer& player, DateTime now) {
    return player.MovesResetAt > now ? player.MovesResetAt : now + TimeSpan::FromDays(7);
}

bool PlaceByCard(Call& call, ItemTypeEnum card, ApplyInventoryItemProtoRepsonse& response) {
    const bool isOutpost =
        card >= ItemTypeEnum::OutpostCommonCaller && card <= ItemTypeEnum::OutpostLegendaryCaller;
    if (!isOutpost && card != ItemTypeEnum::CardDealerCaller && card != ItemTypeEnum::OutlawCaller)
        return false;
    const auto body = call.Body<ApplyInventoryItemProtoRequest>();
    SavedTile& tile = TileNamed(call, body.TileLocation);
    NeedFree(call, tile, body.RequestedParcelId, ErrorTypeEnum::NoAvailableParcelForConsumableException);
    const u32 slot = isOutpost ? FreeSlot(call, body.OutpostSlot,
                                          ErrorTypeEnum::AttemptingToBuildOutpostWithNoFreeSlotsException)
                               : 0;
    Spend(call.Player, {ItemsOf(card, 1)},
          ErrorTypeEnum::InsufficientResoucesForTileBuildingConstructionException);
    SavedThing& thing = PutThing(call.Game, tile,
                                 isOutpost                                ? Entity::Outpost
                                 : card == ItemTypeEnum::CardDealerCaller ? Entity::CardDealer
                                                                          : Entity::Outlaw,
                                 body.RequestedParcelId);
    thing.OwnerId = call.Player.Id;
    thing.ExpiresAt = call.Now + (isOutpost ? LifeOfOutpost : LifeOfTrader);
    if (isOutpost) {
        thing.Level = 10 * (1 + i32(card) - i32(ItemTypeEnum::OutpostCommonCaller));
        response.SlotId = slot;
        call.Player.OutpostSlots[slot] = thing.Id;
        AddBadge(call.Player, AlertTypeEnum::OutpostCompleted, *thing.ExpiresAt);
    }
    response.SummonedTileBuilding = Shown(call, tile, thing);
    return true;
}

void AddLandRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/tile/{x},{y}/parcels", RetrieveParcels);
    routes.On("GET", "api/tile/{x},{y}/hotspots", RetrieveHotspots);
    routes.On("POST", "api/tile/{x},{y}/parcel/{parcel}/{type}", Build);
    routes.On("PUT", "api/player/base/location", MoveBase);
}

} // namespace LocalServer
