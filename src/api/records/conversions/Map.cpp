/*
 * Converts what the server sends about the map into records: buildings, tiles, parcels, outposts,
 * villages, dealers and the exchange of resources. Nearly all of it is declared with COPY;
 * BuildingProto is the exception, since its tier and the fallback for its owner's name are worked
 * out in code. One record may be filled from several messages, as ParcelMeta and
 * PlayerOutpostsRetrieve are. The data for claiming an imperial village's gifts also goes the
 * other way, through COPY_BACK.
 */
#include "protocol/messages/Map.h"
#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"

namespace Palvo::inline Api::inline Poco {

void Convert(const BuildingProto& message, MapEntity& record) {
    Copy<"IsPlayers = PlayerBuilding, EntityId = ItemId, LastInteractionDate = LastInteraction, "
         "NextAvailableInteractionDate = NextAvailableInteraction, -OutpostTierLevel">(message, record);
    // The cast is made for every building, whatever its type, so the tier has a meaning only where
    // the building is an outpost. A BuildingLevel of 3 becomes the enum value 3.
    record.OutpostTierLevel = OutpostTierLevelEnum(message.BuildingLevel); // the levels of outposts are tiers
    // A name sent as an empty string gets the substitute too, since the test looks at the record
    // after Copy and not at the message.
    if (record.UserNickName.empty()) record.UserNickName = "Anonymous";
}

// In these strings the record's field stands on the left and the message's on the right: EntityId
// is read from Id.
COPY(MapEntitySummary, TileEntitySummaryProto, "EntityId = Id")
COPY(TileRetrieve, TileRetrieveProtoResponse, "-ETag")
COPY(TileBuildingRetrieve, TileBuildingRetrieveProtoResponse)
COPY(CreatedMapEntity, BuildingCreateProtoResponse, "CreatedBuilding?")
COPY(ParcelMeta, ParcelMetaProto)
COPY(ParcelMeta, AvailableParcelProto)
COPY(ParcelHotspotsRetrieve, ParcelHotspotsRetrieveProtoResponse)
COPY(AvailableParcelsRetrieve, AvailableParcelsRetrieveProtoResponse)
COPY(TierCrateStats, TierCrateStatsProto, "GeneratedLoot?")
COPY(ContributorItem, ContributorItemProto, "ContributedItemType = ItemType")
COPY(VillageCaptureCostItem, VillageCaptureCostItemProto)

COPY(PlayerOutpostsRetrieve, PlayerRetrieveProtoResponse)
COPY(PlayerOutpostsRetrieve, PlayerOutpostsRetrieveProtoResponse,
     "-GenerateTokensAdRewardRespawnsAt, -OutpostGhLevelRequired")
COPY(OutpostTokenDonationTransaction, OutpostTokenDonationProtoResponse, "UpdatedOutpost?")

COPY(CardDealerRetrieve, GetDealerProtoResponse)
COPY(CardDealerPurchase, PurchaseDealerProtoResponse)
COPY(CardPack, CardPackProto, "GHLevelRequired = GhLevelRequired")

COPY(OutlawShopItem, OutlawShopItemProto, "ItemID = ItemId")
COPY(OutlawRetrieve, GetOutlawProtoResponse)
COPY(OutlawPurchase, PurchaseOutlawShopItemProtoResponse)

COPY(MapVillageRetrieve, MapVillageRetrieveProtoResponse, "MapVillage!")
COPY(CaptureMapVillageRetrieve, CaptureMapVillageProtoResponse, "MapVillage!")
COPY(ImperialVillageData, ImperialVillageDataProto)
COPY(ImperialVillageGiftsRetrieve, ImperialVillageGiftsRetrieveProtoResponse, "ImperialVillageData!")
COPY(ClaimImperialVillageGiftsData, ClaimImperialVillageGiftsProtoRequest)
COPY_BACK(ClaimImperialVillageGiftsData, ClaimImperialVillageGiftsProtoRequest)

COPY(TradeOffer, ExchangeRateItemProto)
COPY(ExchangeRates, GetExchangeRatesProtoResponse,
     "SpecialResetTime = SpecialOfferResetsAt, TradeOffers = ExchangeRates")
COPY(TradeTransaction, ApplyExchangeProtoResponse, "TransactionID = TransactionId")

} // namespace Palvo::inline Api::inline Poco
