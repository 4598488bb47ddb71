/*
 * Ties the operations of play itself to their routes: base building, army, battles, research, pets
 * and inventory. Most of the work is in the table of TiePlayerGameRoutes; the functions before it
 * cover what the table cannot express. The Convert functions turn the callers' argument records
 * into request messages for the entries that use In, and InventoryETagOf reads a value that comes
 * in a header.
 */
#include "api/records/army/Army.h"
#include "api/records/army/Battle.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/base/Pets.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/player/Player.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Map.h"
#include "protocol/messages/Player.h"

namespace Palvo {
namespace Api::Poco {

// Fills the request for Player.Inventory.Post. The argument record serves two ends: its ItemType
// goes into the path and the rest into the body.
static void Convert(const ApplyInventoryItemArgs& args, ApplyInventoryItemProtoRequest& request) {
    // The mapping pairs ParcelId with RequestedParcelId, whose names differ, and leaves out the
    // fields marked with a minus. Without those exclusions the copy would have to find a place for
    // the two tile ids and the item type, which are handled elsewhere.
    Copy<"ParcelId = RequestedParcelId, -TileIdX, -TileIdY, -ItemType">(args, request);
    // Both tile ids go into a single field, x first, split by a comma: integer ids 3 and 41 become
    // 3,41. This is the same order as in the tile paths of the map routes.
    request.TileLocation = std::to_string(args.TileIdX) + "," + std::to_string(args.TileIdY);
}

static void Convert(const CraftItemArgs& args, CraftInventoryItemProtoRequest& request) {
    // No mapping is given, so the fields of CraftItemArgs are copied under their own names; a
    // field renamed on one side would need a mapping like the one above.
    Copy(args, request);
}

} // namespace Api::Poco

namespace {

// Reader for Player.Inventory.Head, which shares its path with Player.Inventory.Get. Since a HEAD
// reply carries no body, the message type is EmptyBody and the ETag is taken from the header,
// letting a caller check for changes without loading the items.
std::string InventoryETagOf(const EmptyBody&, const HttpResponse& http) {
    return http.Header("x-inventory-etag");
}

} // namespace

// What the player does in the game: base, army, battles, pets and inventory.
void HttpApiClient::TiePlayerGameRoutes() {
    // Base.Put has two forms tied by index: Of<0> updates the building named in the path and Of<1>
    // the location of the base. The three Pets.Fetch routes share one path, so the verb alone
    // tells them apart: Post starts a fetch, Get reads its Rewards and Put claims them. Several
    // army routes, such as Troops.Delete, read their answer as a whole player.
    // ResourceExchange.Put takes the input item type, the output amount and the output item type
    // in that order, so the amount stands between the two item types.
    ROUTE(Player.Base.Post, "api/player/base/lot/{lotId}", Paid(5, 0.5f),
          As<ParcelBuildingCreateProtoResponse>, In<ParcelBuildingCreateProtoRequest>)
    ROUTE(Player.Base.Put.Of<0>(), "api/player/base/building/{buildingId}", Paid(5, 0.5f),
          As<ParcelBuildingUpdateProtoResponse>, In<ParcelBuildingUpdateProtoRequest>)
    ROUTE(Player.Base.Put.Of<1>(), "api/player/base/location", Paid(5, 0.5f),
          As<UpdateBaseLocationProtoResponse>, In<UpdateBaseLocationProtoRequest>)
    ROUTE(Player.Base.Complete.Put, "api/player/base/building/{buildingId}/autoComplete", Paid(3, 0.2f),
          As<AppliedRunesParcelBulidingProtoResponse>)
    ROUTE(Player.Base.Resources.Put, "api/player/base/resources/{itemType}", {5, 0.5f},
          As<CollectResourcesProducedProtoResponse>)
    ROUTE(Player.Base.Walls.Put, "api/player/base/walls", Paid(5, 0.5f, WhenSettled),
          As<BulkWallUpdateProtoResponse>, In<BulkWallUpdateProtoRequest>)
    ROUTE(Player.Base.Skins.Put, "api/player/base/skins/{buildingSkin}", {2, 0.2f, WhenSettled},
          As<ApplyBaseSkinProtoResponse>)

    ROUTE(Player.Citizen.Put, "api/player/citizen", Paid(3, 0.5f), As<ClaimCitizenProtoResponse>)

    ROUTE(Player.Outposts.Get, "api/player/outposts", {5, 0.5f, WhenResolved},
          As<PlayerOutpostsRetrieveProtoResponse>)
    ROUTE(Player.Outposts.Post, "api/player/outposts/{outpostId}/share", Paid(2, 0, Never, 0.5f),
          As<ShareOutpostProtoResponse>, &ShareOutpostProtoRequest::FriendId)

    ROUTE(Player.Get, "api/player", {5, 0.5f}, As<PlayerRetrieveProtoResponse>)

    ROUTE(Player.Army.Troops.Delete, "api/player/army/troops/{troopId}", {3}, As<PlayerRetrieveProtoResponse>)
    ROUTE(Player.Army.Troops.Recruit.Put, "api/player/army/troops/recruit", Paid(3, 0.5f),
          As<PlayerRetrieveProtoResponse>, In<AddTroopsProtoRequest>)
    ROUTE(Player.Army.Troops.Recruit.Complete.Put, "api/player/army/troops/recruit/autoComplete",
          Paid(3, 0.2f), As<AppliedRunesTroopUnitProtoResponse>)
    ROUTE(Player.Army.Spells.Put, "api/player/army/spells/{spellType}?isEquipping={isEquipping}", {2, 0.2f},
          As<SpellEquipProtoResponse>)
    ROUTE(Player.Army.Formations.Get, "api/player/army/formations", {3, 0.2f, WhenSettled},
          As<ArmyFormationsRetrieveProtoResponse>)

    ROUTE(Player.InBarracks.Put, "api/player/inBarracks/{itemType}/", {3, 0.2f, WhenSettled},
          As<PlayerRetrieveProtoResponse>)

    ROUTE(Player.Researches.Post, "api/player/researches/{researchType}", Paid(3, 1 / 3.f),
          As<StartLabResearchProtoResponse>)

    ROUTE(Player.Battle.Get, "api/player/battle/{battleId}", {3, 1 / 3.f, WhenSettled},
          As<BattleRetrieveProtoResponse>)
    ROUTE(Player.Battle.Search.Get, "api/player/battle/search", {5, 1 / 3.f}, As<MatchmakingOpponentResponse>)

    ROUTE(Player.Pets.Post, "api/player/pets/{petType}", Paid(2, 0, Never, 0.5f), As<UnlockPetProtoResponse>)
    ROUTE(Player.Pets.Fetch.Post, "api/player/pets/{petType}/fetch", Paid(2, 0, Never, 0.5f),
          As<StartFetchProtoResponse>)
    ROUTE(Player.Pets.Fetch.Get, "api/player/pets/{petType}/fetch", {5, 0.5f, WhenResolved},
          Needs(&GetFetchRewardsProtoResponse::Rewards))
    ROUTE(Player.Pets.Fetch.Put, "api/player/pets/{petType}/fetch", Paid(2, 0.5f),
          As<ClaimFetchRewardsProtoResponse>)
    ROUTE(Player.Pets.Recharge.Put, "api/player/pets/{petType}/recharge", Paid(2, 0.5f),
          As<RechargePetProtoResponse>)
    ROUTE(Player.Pets.Feed.Put, "api/player/pets/{petType}/feed", Paid(2, 0.5f), As<FeedPetProtoResponse>,
          &FeedPetProtoRequest::ItemsFed)
    ROUTE(Player.Pets.Upgrade.Put, "api/player/pets/{petType}/upgrade", Paid(2, 0.5f),
          As<UpgradePetProtoResponse>)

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
