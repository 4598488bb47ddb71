/*
 * Ties the inventory operations to their routes and holds the two Convert functions that turn the
 * callers' argument records into request messages. Applying an item needs a mapping by hand, while
 * crafting copies its fields as they are.
 */
#include "api/records/inventory/Inventory.h"
#include "api/records/map/MapBuildings.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Inventory.h"

namespace Palvo::inline Api::inline Poco {

static void Convert(const ApplyInventoryItemArgs& args, ApplyInventoryItemProtoRequest& request) {
    // ParcelId and RequestedParcelId are paired because their names differ. The fields with a
    // minus are left out: the tile ids are joined below, and ItemType travels in the path as
    // {args.ItemType}.
    Copy<"ParcelId = RequestedParcelId, -TileIdX, -TileIdY, -ItemType">(args, request);
    // The request holds the tile as one text: integer ids 12 and 7 become 12,7 with no space.
    request.TileLocation = std::to_string(args.TileIdX) + "," + std::to_string(args.TileIdY);
}

static void Convert(const CraftItemArgs& args, CraftInventoryItemProtoRequest& request) {
    Copy(args, request);
}

} // namespace Palvo::inline Api::inline Poco

namespace Palvo {
namespace {

// Reader for Player.Inventory.Head. A HEAD reply has no body, so the ETag can only come from the
// header.
std::string InventoryETagOf(const EmptyBody&, const HttpResponse& http) {
    return http.Header("x-inventory-etag");
}

} // namespace

void HttpApiClient::TieInventoryRoutes() {
    ROUTE(Player.Inventory.Get, "api/player/inventory", {3, 0.5f}, As<InventoryItemsRetrieveProtoResponse>)
    ROUTE(Player.Inventory.Head, "api/player/inventory", {2}, InventoryETagOf)
    ROUTE(Player.Inventory.Put, "api/player/inventory/{itemType}", Paid(3, 1 / 3.f),
          As<UpgradeInventoryItemProtoResponse>)
    ROUTE(Player.Inventory.Post, "api/player/inventory/{args.ItemType}", Paid(3, 0.5f),
          As<ApplyInventoryItemProtoRepsonse>, In<ApplyInventoryItemProtoRequest>)
    ROUTE(Player.Inventory.Exchange.Put, "api/player/inventory/tokenExchange", Paid(2, 0.5f),
          As<TokenExchangeProtoResponse>, &TokenExchangeProtoRequest::ItemsToExchange)
    ROUTE(Player.Inventory.Craft.Put, "api/player/inventory/craft", Paid(2, 0.5f),
          As<CraftInventoryItemProtoResponse>, In<CraftInventoryItemProtoRequest>)
    ROUTE(Player.Inventory.ResourceExchange.Get, "api/player/inventory/resourceExchange", {2, 0.5f},
          As<GetExchangeRatesProtoResponse>)
    ROUTE(Player.Inventory.ResourceExchange.Put, "api/player/inventory/resourceExchange", Paid(2, 0.5f),
          As<ApplyExchangeProtoResponse>, &ApplyExchangeProtoRequest::InputItemType,
          &ApplyExchangeProtoRequest::OutputAmount, &ApplyExchangeProtoRequest::OutputItemType)
}

} // namespace Palvo
