/*
 * Ties the map operations to their routes: tiles, their parcels with bases, outposts, villages,
 * dealers and outlaws, and the player's own outposts. The tile's ETag arrives in a header, so
 * ETagOf and WithETag read it from the HTTP reply and not from the message. Tile.Get yields the
 * tile with its ETag and Tile.Head the ETag alone, which lets a caller compare the two before
 * fetching a tile again.
 */
#include "api/records/army/Battle.h"
#include "api/records/base/ParcelBase.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Map.h"

namespace Palvo {
namespace {

// Reader for Tile.Head, whose reply has no body to parse.
std::string ETagOf(const EmptyBody&, const HttpResponse& http) { return http.Header("x-tile-etag"); }

Ref<TileRetrieve> WithETag(const TileRetrieveProtoResponse& response, const HttpResponse& http) {
    auto tile = To<Ref<TileRetrieve>>(response);
    // The name is compared exactly, in lower case. The first match wins, and an ETag already set
    // by the conversion is kept; without the header the field stays as it was.
    for (const auto& [name, value] : http.Headers)
        if (name == "x-tile-etag" && !tile->ETag) tile->ETag = value;
    return tile;
}

Ref<GeneratedLootCrateItem> LootOf(const OutpostLootCollectProtoResponse& response, const HttpResponse&) {
    // The loot is the result itself and the inventory is attached to it, so the field is demanded
    // before anything is converted.
    auto loot = To<Ref<GeneratedLootCrateItem>>(Required(response.OutpostLoot, "OutpostLoot"));
    // OriginalPlayerInventory lies beside OutpostLoot in the response, so converting the loot
    // alone would lose it.
    Assign(response.OriginalPlayerInventory, loot->OriginalPlayerInventory);
    return loot;
}

} // namespace

void HttpApiClient::TieMapRoutes() {
    // Outlaw.Put takes the item count before the item id, following the order of its body fields.
    // Outpost.Tokens.Put has no body field: its count goes into the query as tokenAmount.
    ROUTE(Tile.Get, "api/tile/{tileX},{tileY}", {5, 0.4f}, WithETag)
    ROUTE(Tile.Head, "api/tile/{tileX},{tileY}", {2}, ETagOf)

    ROUTE(Tile.AvailableParcels.Get, "api/tile/{tileX},{tileY}/parcels", {5, 0.4f},
          As<AvailableParcelsRetrieveProtoResponse>)

    ROUTE(Tile.Hotspots.Get, "api/tile/{tileX},{tileY}/hotspots", {5, 0.4f},
          As<ParcelHotspotsRetrieveProtoResponse>)

    ROUTE(Tile.Parcel.Post, "api/tile/{tileX},{tileY}/parcel/{parcelId}/{buildingType}", Paid(5, 1 / 3.f),
          As<BuildingCreateProtoResponse>)
    ROUTE(Tile.Parcel.Base.Get, "api/tile/{tileX},{tileY}/parcel/{parcelId}/tileBase/{baseId}", {5, 0.4f},
          As<ParcelRetrieveProtoResponse>)
    ROUTE(Tile.Parcel.Base.Battle.Post,
          "api/tile/{tileX},{tileY}/parcel/{parcelId}/tileBase/{baseId}/"
          "battle?battleOrgin={battleOrginType}[&notificationId={notificationIdentifier}]",
          {5, 1 / 3.f}, As<BattleCreateProtoResponse>)
    ROUTE(Tile.Parcel.Base.Battle.Put,
          "api/tile/{tileX},{tileY}/parcel/{parcelId}/tileBase/{baseId}/battle/{battleId}", {5, 1 / 3.f},
          As<BattleValidateProtoResponse>, In<BattleValidateProtoRequest>)
    ROUTE(Tile.Parcel.Outpost.Get, "api/tile/{tileX},{tileY}/parcel/{parcelId}/outpost/{buildingId}",
          {2, 0.5f, WhenSettled}, As<TileBuildingRetrieveProtoResponse>)
    ROUTE(Tile.Parcel.Outpost.Put, "api/tile/{tileX},{tileY}/parcel/{parcelId}/outpost/{buildingId}",
          Paid(2, 1 / 3.f), LootOf)
    ROUTE(Tile.Parcel.Outpost.Tokens.Put,
          "api/tile/{tileX},{tileY}/parcel/{parcelId}/outpost/{buildingId}/tokens?tokenAmount={tokenCount}",
          Paid(2, 1 / 3.f), As<OutpostTokenDonationProtoResponse>)
    ROUTE(Tile.Parcel.CardDealer.Get, "api/tile/{tileX},{tileY}/parcel/{parcelId}/cardDealer/{buildingId}",
          {5, 1 / 3.f}, As<GetDealerProtoResponse>)
    ROUTE(Tile.Parcel.CardDealer.Put, "api/tile/{tileX},{tileY}/parcel/{parcelId}/cardDealer/{buildingId}",
          Paid(5), As<PurchaseDealerProtoResponse>, &PurchaseDealerProtoRequest::DrawType)
    ROUTE(Tile.Parcel.Item.Put, "api/tile/{tileX},{tileY}/parcel/{parcelId}/item/{itemId}", Paid(3, 0.5f),
          As<CollectResourceProtoResponse>)
    ROUTE(Tile.Parcel.Village.Get, "api/tile/{tileX},{tileY}/parcel/{parcelId}/village/{buildingId}",
          {5, 1 / 3.f}, As<MapVillageRetrieveProtoResponse>)
    ROUTE(Tile.Parcel.Village.Put, "api/tile/{tileX},{tileY}/parcel/{parcelId}/village/{buildingId}", Paid(5),
          As<CaptureMapVillageProtoResponse>)
    ROUTE(Tile.Parcel.Outlaw.Get, "api/tile/{tileX},{tileY}/parcel/{parcelId}/outlaw/{buildingId}",
          {5, 1 / 3.f}, As<GetOutlawProtoResponse>)
    ROUTE(Tile.Parcel.Outlaw.Put, "api/tile/{tileX},{tileY}/parcel/{parcelId}/outlaw/{buildingId}", Paid(5),
          As<PurchaseOutlawShopItemProtoResponse>, &PurchaseOutlawShopItemProtoRequest::ItemCount,
          &PurchaseOutlawShopItemProtoRequest::ItemId)

    ROUTE(Player.Outposts.Get, "api/player/outposts", {5, 0.5f, WhenResolved},
          As<PlayerOutpostsRetrieveProtoResponse>)
    ROUTE(Player.Outposts.Post, "api/player/outposts/{outpostId}/share", Paid(2, 0, Never, 0.5f),
          As<ShareOutpostProtoResponse>, &ShareOutpostProtoRequest::FriendId)
}

} // namespace Palvo
