#include "protocol/messages/Map.h"

#include "protocol/Describe.h"

// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

MESSAGES(MapMessages,
    (4, TileRetrieveProtoResponse)
    (5, BuildingCreateProtoResponse)
    (7, BuildingUpdateProtoRequest)
    (8, BuildingUpdateProtoResponse)
    (9, BuildingListProtoResponse)
    (10, BuildingPatchProtoResponse)
    (11, BuildingDeleteProtoResponse)
    (12, TileBuildingProtoRequest)
    (13, CollectFromAllOutpostsProtoResponse)
    (14, AvailableParcelsRetrieveProtoResponse)
    (16, TileBuildingRetrieveProtoResponse)
    (18, AvailableParcelProto)
    (19, ParcelMetaProto)
    (20, PlayerOutpostsRetrieveProtoResponse)
    (21, ParcelHotspotsRetrieveProtoResponse)
    (22, ShareOutpostProtoRequest)
    (23, ShareOutpostProtoResponse)
    (65, OutpostTokenDonationProtoRequest)
    (66, OutpostTokenDonationProtoResponse)
    (67, OutpostLootCollectProtoResponse)
    (80, GetDealerProtoResponse)
    (81, CardPackProto)
    (82, PurchaseDealerProtoRequest)
    (83, PurchaseDealerProtoResponse)
    (89, CollectResourceProtoRequest)
    (90, CollectResourceProtoResponse)
    (91, CollectResourcesProducedProtoResponse)
    (313, OutlawShopItemProto)
    (314, GetOutlawProtoResponse)
    (315, PurchaseOutlawShopItemProtoRequest)
    (316, PurchaseOutlawShopItemProtoResponse)
    (318, MapVillageRetrieveProtoResponse)
    (319, CaptureMapVillageProtoResponse)
    (320, ImperialVillageDataProto)
    (321, ImperialVillageGiftsRetrieveProtoResponse)
    (322, ClaimImperialVillageGiftsProtoRequest)
    (323, ClaimImperialVillageGiftsProtoResponse)
    (324, ExchangeRateProtoSetting)
    (325, TradingPostRetrieveProtoResponse)
    (327, ApplyResourceExchangeProtoRequest)
    (328, ApplyResourceExchangeProtoResponse))

} // namespace Palvo::inline Communication::inline Protobuf
