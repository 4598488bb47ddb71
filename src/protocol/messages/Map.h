#pragma once

#include "protocol/Message.h"
#include "protocol/messages/Shared.h"

// What stands on the map: outposts, dealers, outlaws, villages and trading posts.
// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// Tiles and parcels

MESSAGE(AvailableParcelProto,
    FIELD(1, Id, u32)
    FIELD(2, SpawningType, u32))

MESSAGE(ParcelMetaProto,
    FIELD(1, Id, u32)
    FIELD(2, SpawningType, u32))

MESSAGE(TileRetrieveProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, Buildings, list<BuildingProto>)
    FIELD(5, AlertIcons, list<AlertIconProto>)
    FIELD(6, AvailableParcels, list<AvailableParcelProto>)
    FIELD(7, AvailableParcelIds, list<u32>)
    FIELD(8, ParcelHotspots, list<ParcelMetaProto>)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(TileBuildingProtoRequest,
    FIELD(1, BuildingId, text)
    FIELD(2, NotificationIdentifier, text))

MESSAGE(AvailableParcelsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AvailableParcels, list<AvailableParcelProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>)
    FIELD(9, AvailableParcelIds, list<u32>)
    FIELD(10, ParcelHotspots, list<ParcelMetaProto>))

MESSAGE(TileBuildingRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, TileBuilding, optional<BuildingProto>))

MESSAGE(ParcelHotspotsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, ParcelHotspots, list<ParcelMetaProto>))

// Buildings of a tile

MESSAGE(BuildingCreateProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorType, u32)
    FIELD(3, ErrorDetails, text)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedCardInventory, list<CardProto>)
    FIELD(6, InventoryQueue, list<TransactionProto>)
    FIELD(7, NextVacantCost, list<ResourceProto>)
    FIELD(8, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(9, CreatedBuilding, optional<BuildingProto>)
    FIELD(10, AlertIcons, list<AlertIconProto>)
    FIELD(11, Banners, list<BannerItemProto>)
    FIELD(12, OutpostSlotId, u32)
    FIELD(13, UpdatedNextCitizenStartAt, optional<date>)
    FIELD(14, UpdatedNextCitizenAvailableAt, optional<date>)
    FIELD(15, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(16, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(17, UpdatedQuests, list<QuestItemProto>)
    FIELD(18, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(BuildingUpdateProtoRequest,
    FIELD(1, BuildingType, optional<u32>)
    FIELD(2, Rotation, optional<u16>)
    FIELD(3, BuildingName, text)
    FIELD(4, UpgradeLevel, bool)
    FIELD(5, DowngradeLevel, bool)
    FIELD(6, BuildingId, text))

MESSAGE(BuildingUpdateProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedBuilding, optional<BuildingProto>)
    FIELD(6, UpdatedCardInventory, list<CardProto>)
    FIELD(7, InventoryQueue, list<TransactionProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>)
    FIELD(9, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(10, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(11, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(BuildingListProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, BuildingsList, list<BuildingListItemProto>)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(BuildingPatchProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, CollectedResources, list<ResourceProto>)
    FIELD(6, UpdatedBuilding, optional<BuildingProto>)
    FIELD(7, UpdatedCardInventory, list<CardProto>)
    FIELD(8, InventoryQueue, list<TransactionProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, AlertIcons, list<AlertIconProto>)
    FIELD(11, Banners, list<BannerItemProto>)
    FIELD(12, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(13, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(14, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(BuildingDeleteProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedCardInventory, list<CardProto>)
    FIELD(6, InventoryQueue, list<TransactionProto>)
    FIELD(7, UpdatedVacantCost, list<ResourceProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>)
    FIELD(9, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(10, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(11, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Outposts

MESSAGE(CollectFromAllOutpostsProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, UpdatedCardInventory, list<CardProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(11, AlertIcons, list<AlertIconProto>)
    FIELD(12, UpdatedOutposts, list<BuildingProto>)
    FIELD(13, CollectedResources, list<ResourceProto>)
    FIELD(14, Banners, list<BannerItemProto>)
    FIELD(15, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(16, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(17, InventoryEtag, text))

MESSAGE(PlayerOutpostsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, PlayerOutposts, map<u32, optional<BuildingProto>>)
    FIELD(9, OutpostCardTypes, list<u32>))

MESSAGE(ShareOutpostProtoRequest,
    FIELD(1, FriendId, text))

MESSAGE(ShareOutpostProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(9, Banners, list<BannerItemProto>)
    FIELD(10, UpdatedQuests, list<QuestItemProto>))

MESSAGE(OutpostTokenDonationProtoRequest,
    FIELD(1, TokensDonated, u32))

MESSAGE(OutpostTokenDonationProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, InventoryQueue, list<TransactionProto>)
    FIELD(9, UpdatedOutpost, optional<BuildingProto>)
    FIELD(10, OutpostSlotId, u32)
    FIELD(11, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(12, AlertIcons, list<AlertIconProto>)
    FIELD(13, Banners, list<BannerItemProto>)
    FIELD(14, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(15, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(16, UpdatedQuests, list<QuestItemProto>)
    FIELD(17, InventoryEtag, text))

MESSAGE(OutpostLootCollectProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, InventoryQueue, list<TransactionProto>)
    FIELD(9, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(10, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(11, AlertIcons, list<AlertIconProto>)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, OutpostLoot, optional<GeneratedLootCrateItemProto>)
    FIELD(14, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(15, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(16, UpdatedQuests, list<QuestItemProto>)
    FIELD(17, InventoryEtag, text))

// Collecting resources

MESSAGE(CollectResourceProtoRequest,
    FIELD(1, Location, text)
    FIELD(2, ParcelId, u32))

MESSAGE(CollectResourceProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, ResourcesFound, list<ResourceProto>)
    FIELD(5, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(6, UpdatedCardInventory, list<CardProto>)
    FIELD(7, CardsFound, list<CardProto>)
    FIELD(8, InventoryQueue, list<TransactionProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, AlertIcons, list<AlertIconProto>)
    FIELD(11, NewTroopCard, bool)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(14, ItemsFound, list<InventoryItemProto>)
    FIELD(15, IsTileRefreshed, bool)
    FIELD(16, UpdatedEvents, list<EventItemProto>)
    FIELD(17, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(18, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(19, UpdatedQuests, list<QuestItemProto>)
    FIELD(20, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool)
    FIELD(53, WarningCount, i32))

MESSAGE(CollectResourcesProducedProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, InventoryQueue, list<TransactionProto>)
    FIELD(9, CollectedResource, optional<ResourceProto>)
    FIELD(10, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(11, AlertIcons, list<AlertIconProto>)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, UpdatedBuildings, list<ParcelBuildingProto>)
    FIELD(14, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(15, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(16, UpdatedQuests, list<QuestItemProto>)
    FIELD(17, InventoryEtag, text))

// Card dealer

MESSAGE(CardPackProto,
    FIELD(1, Amount, i32)
    FIELD(2, ResourceCost, list<ResourceProto>)
    FIELD(3, GhLevelRequired, u32))

MESSAGE(GetDealerProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, RequestUnitCharge, f64)
    FIELD(5, NextReset, date)
    FIELD(6, Cost, list<ResourceProto>)
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, BuildingExpiresAt, optional<date>)
    FIELD(9, IsTileRefreshed, bool)
    FIELD(10, AvailableCardPacks, map<u32, optional<CardPackProto>>)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(PurchaseDealerProtoRequest,
    FIELD(1, DrawType, u32))

MESSAGE(PurchaseDealerProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, RequestUnitCharge, f64)
    FIELD(5, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(6, UpdatedCardInventory, list<CardProto>)
    FIELD(7, NextReset, date)
    FIELD(8, Cost, list<ResourceProto>)
    FIELD(9, Card, optional<CardProto>)
    FIELD(10, NewCard, bool)
    FIELD(11, InventoryQueue, list<TransactionProto>)
    FIELD(12, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(13, AlertIcons, list<AlertIconProto>)
    FIELD(14, CardType, u32)
    FIELD(15, Banners, list<BannerItemProto>)
    FIELD(16, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(17, CardsDrawn, list<InventoryItemProto>)
    FIELD(18, IsTileRefreshed, bool)
    FIELD(19, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(20, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(21, AvailableCardPacks, map<u32, optional<CardPackProto>>)
    FIELD(22, UpdatedQuests, list<QuestItemProto>)
    FIELD(23, InventoryEtag, text)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Outlaw shop

MESSAGE(OutlawShopItemProto,
    FIELD(1, ItemId, text)
    FIELD(2, ItemType, u32)
    FIELD(3, ItemCount, i32)
    FIELD(4, ResourceCost, list<ResourceProto>)
    FIELD(5, ItemCost, list<InventoryItemProto>))

MESSAGE(GetOutlawProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, ShopItems, list<OutlawShopItemProto>)
    FIELD(9, BuildingExpiresAt, optional<date>)
    FIELD(10, IsTileRefreshed, bool))

MESSAGE(PurchaseOutlawShopItemProtoRequest,
    FIELD(1, ItemId, text)
    FIELD(2, ItemCount, i32))

MESSAGE(PurchaseOutlawShopItemProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(9, UpdatedCardInventory, list<CardProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(14, IsTileRefreshed, bool)
    FIELD(15, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(16, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(17, UpdatedQuests, list<QuestItemProto>)
    FIELD(18, InventoryEtag, text)
    FIELD(19, TransactionId, text)
    FIELD(20, ShopItems, list<OutlawShopItemProto>))

// Villages

MESSAGE(MapVillageRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, MapVillage, optional<BuildingProto>)
    FIELD(9, IsCapturedByDeletedEmpire, bool))

MESSAGE(CaptureMapVillageProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(9, Banners, list<BannerItemProto>)
    FIELD(10, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(11, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, MapVillage, optional<BuildingProto>)
    FIELD(17, InventoryEtag, text))

MESSAGE(ImperialVillageDataProto,
    FIELD(1, VillageCount, i32)
    FIELD(2, GiftsResetAt, date)
    FIELD(3, GiftsRemaining, i32)
    FIELD(4, SelectableGiftItemTypes, list<u32>))

MESSAGE(ImperialVillageGiftsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, ImperialVillageData, optional<ImperialVillageDataProto>))

MESSAGE(ClaimImperialVillageGiftsProtoRequest,
    FIELD(1, GiftsSelected, map<u32, i32>))

MESSAGE(ClaimImperialVillageGiftsProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(9, Banners, list<BannerItemProto>)
    FIELD(10, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(11, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, InventoryEtag, text))

// Trading post

MESSAGE(ExchangeRateProtoSetting,
    FIELD(1, InputItemType, u32)
    FIELD(2, OutputItemType, u32)
    FIELD(3, ExchangeRate, f64))

MESSAGE(TradingPostRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, ExchangeRates, map<u32, list<ExchangeRateProtoSetting>>)
    FIELD(8, BuildingExpiresAt, optional<date>))

MESSAGE(ApplyResourceExchangeProtoRequest,
    FIELD(1, InputItemType, u32)
    FIELD(2, InputValue, i32)
    FIELD(3, OutputItemType, u32))

MESSAGE(ApplyResourceExchangeProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(9, UpdatedCardInventory, list<CardProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(12, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(13, InventoryEtag, text))

// What an item on a tile is known by. It is never sent, so it is no message.
struct TileItemProto {
    text ItemId;
    u32 ParcelId = 0;
    optional<u16> Rotation;
};

} // namespace Palvo::inline Communication::inline Protobuf
