#pragma once

#include "protocol/Message.h"
#include "protocol/messages/Shared.h"

// The buildings of a base.
// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// Building lists

MESSAGE(ParcelBuildingListItemProto,
    FIELD(1, ParcelBuildingType, u32) // ParcelBuildingTypeEnum
    FIELD(2, RequiredResearches, list<u32>) // ResearchTypeEnum
    FIELD(3, CurrentBuildingCount, u32)
    FIELD(4, MaxBuildingCount, map<u32, u32>)
    FIELD(5, BuildingListEntry, u32) // ParcelBuildingListEntryEnum
    FIELD(6, SampleBuilding, optional<ParcelBuildingProto>))

MESSAGE(ParcelBuildingListProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, BuildingsList, list<ParcelBuildingListItemProto>)
    FIELD(5, AlertIcons, list<AlertIconProto>)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Layout

MESSAGE(BaseBuildingMetaProto,
    FIELD(1, BuildingId, text)
    FIELD(2, LotId, u32))

MESSAGE(BaseUpdateProtoRequest,
    FIELD(1, UpdatedBuildings, list<BaseBuildingMetaProto>))

// Creating a building

MESSAGE(ParcelBuildingCreateProtoRequest,
    FIELD(1, ParcelBuildingType, u32) // ParcelBuildingTypeEnum
    FIELD(2, Rotation, optional<u32>)
    FIELD(3, BaseId, text)
    FIELD(4, IsUsingRunesForMissingResources, bool))

MESSAGE(ParcelBuildingCreateProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorType, u32)
    FIELD(3, ErrorDetails, text)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedParcelBuildingProto, optional<ParcelBuildingProto>)
    FIELD(6, UpdatedCardInventory, list<CardProto>)
    FIELD(7, InventoryQueue, list<TransactionProto>)
    FIELD(8, UpdatedNextCitizenStartAt, date)
    FIELD(9, UpdatedNextCitizenAvailableAt, date)
    FIELD(10, AlertIcons, list<AlertIconProto>)
    FIELD(11, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(12, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(13, Banners, list<BannerItemProto>)
    FIELD(14, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(15, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(16, UpdatedQuests, list<QuestItemProto>)
    FIELD(17, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Moving and upgrading a building

MESSAGE(ParcelBuildingUpdateProtoRequest,
    FIELD(1, Rotation, optional<u32>)
    FIELD(2, LotId, optional<u32>)
    FIELD(3, UpgradeLevel, bool)
    FIELD(4, BuildingId, text)
    FIELD(5, BuildingType, u32)
    FIELD(6, BaseId, text)
    FIELD(7, IsUsingRunesForMissingResources, bool)
    FIELD(8, ActivateBuilding, bool)
    FIELD(9, EnablingSpecialDefense, bool))

MESSAGE(ParcelBuildingUpdateProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedParcelBuilding, optional<ParcelBuildingProto>)
    FIELD(5, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(6, UpdatedCardInventory, list<CardProto>)
    FIELD(7, InventoryQueue, list<TransactionProto>)
    FIELD(8, UpdatedNextCitizenStartAt, date)
    FIELD(9, UpdatedNextCitizenAvailableAt, date)
    FIELD(10, AlertIcons, list<AlertIconProto>)
    FIELD(11, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(12, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(13, Banners, list<BannerItemProto>)
    FIELD(14, UpdatedShopResetAt, optional<date>)
    FIELD(15, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(16, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(17, UpdatedQuests, list<QuestItemProto>)
    FIELD(18, PlayableRadius, optional<f64>)
    FIELD(19, PreviousPlayableRadius, optional<f64>)
    FIELD(20, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Rows of walls

MESSAGE(BulkWallUpdateProtoRequest,
    FIELD(1, StartingLotId, u32)
    FIELD(2, EndingLotId, u32)
    FIELD(3, NewStartingLotId, optional<u32>)
    FIELD(4, UpgradeLevels, bool)
    FIELD(5, ExpectedTotalCost, list<ResourceProto>)
    FIELD(6, IsUsingRunesForMissingResources, bool))

MESSAGE(BulkWallUpdateProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorType, u32)
    FIELD(3, ErrorDetails, text)
    FIELD(4, RequestUnitCharge, f64)
    FIELD(5, CorrelationId, text)
    FIELD(6, PendingPushNotifications, bool)
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, UpdatedCardInventory, list<CardProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, ParcelBuildings, list<ParcelBuildingProto>)
    FIELD(11, AlertIcons, list<AlertIconProto>)
    FIELD(12, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(13, Banners, list<BannerItemProto>)
    FIELD(14, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(15, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(16, UpdatedQuests, list<QuestItemProto>)
    FIELD(17, InventoryEtag, text))

// A whole base

MESSAGE(GreatHallLevelFanfareProto,
    FIELD(1, BuildingsUnlocked, list<u32>) // ParcelBuildingTypeEnum
    FIELD(2, CardsUnlocked, list<u32>) // TroopTypeEnum
    FIELD(3, WallsUnlocked, u32)
    FIELD(4, BuildingCountsAdded, map<u32, u32>) // ParcelBuildingTypeEnum
    FIELD(5, BuildingsUpgradable, list<u32>)) // ParcelBuildingTypeEnum

MESSAGE(ParcelRetrieveProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, RequestUnitCharge, f64)
    FIELD(5, ParcelBuildings, list<ParcelBuildingProto>)
    FIELD(6, ParcelBuildingMenuItems, list<ParcelBuildingListItemProto>)
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, Subscriptions, list<SubscriptionItemProto>)
    FIELD(9, TokenExchangeRates, map<u32, u32>) // ItemTypeEnum
    FIELD(10, TokenAdBoostMultiplier, f64)
    FIELD(11, AvailableResources, list<ResourceProto>)
    FIELD(12, DefendersNickName, text)
    FIELD(13, CooldownElapsedAt, date)
    FIELD(14, TotalAvailableCrowns, i32)
    FIELD(15, GreatHallFanfares, map<u32, optional<GreatHallLevelFanfareProto>>)
    FIELD(16, IsTileRefreshed, bool)
    FIELD(17, AppliedCharmCounts, map<u32, i32>) // ParcelBuildingTypeEnum
    FIELD(18, DefenderPets, list<InventoryItemProto>)
    FIELD(19, DefenderSummonedTroops, list<SummonedTroopItemProto>)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Moving the base

MESSAGE(UpdateBaseLocationProtoRequest,
    FIELD(1, TileLocation, text)
    FIELD(2, ParcelId, u32))

MESSAGE(UpdateBaseLocationProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(11, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(12, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(13, UpdatedBaseInfo, optional<TileEntitySummaryProto>)
    FIELD(14, UpdatedMoveBaseResourceCost, list<ResourceProto>)
    FIELD(15, UpdatedMoveBaseCostResetsAt, date)
    FIELD(16, InventoryEtag, text))

// Exchanging tokens

MESSAGE(TokenExchangeProtoRequest,
    FIELD(1, ItemsToExchange, map<u32, u32>)) // ItemTypeEnum

MESSAGE(TokenExchangeProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, TransactionId, text)
    FIELD(12, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(13, Banners, list<BannerItemProto>)
    FIELD(14, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(15, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(16, UpdatedQuests, list<QuestItemProto>)
    FIELD(17, InventoryEtag, text))

// Taxes

MESSAGE(CollectTaxProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, RequestUnitCharge, f64)
    FIELD(5, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(6, UpdatedCardInventory, list<CardProto>)
    FIELD(7, CollectedTax, optional<ResourceProto>)
    FIELD(8, TaxBoostStartAt, date)
    FIELD(9, TaxBoostEndAt, date)
    FIELD(10, TaxBoostDuration, span)
    FIELD(11, TaxLastCollectedAt, date)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, TaxReserve, i32)
    FIELD(14, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(15, AlertIcons, list<AlertIconProto>)
    FIELD(16, Banners, list<BannerItemProto>)
    FIELD(17, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(18, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(19, UpdatedQuests, list<QuestItemProto>)
    FIELD(20, InventoryEtag, text)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Citizens

MESSAGE(ClaimCitizenProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, InventoryQueue, list<TransactionProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, AlertIcons, list<AlertIconProto>)
    FIELD(11, Banners, list<BannerItemProto>)
    FIELD(12, UpdatedGreatHall, optional<ParcelBuildingProto>)
    FIELD(13, NextCitizenStartAt, date)
    FIELD(14, NextCitizenAvailableAt, date)
    FIELD(15, TaxProductionRate, u32)
    FIELD(16, MatchMakingCost, list<ResourceProto>)
    FIELD(17, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(18, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(19, UpdatedQuests, list<QuestItemProto>)
    FIELD(20, InventoryEtag, text))

// Skins

MESSAGE(GetBaseSkinsProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AvailableBaseSkins, list<BaseSkinSettingsProto>)
    FIELD(8, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(9, UpdatedCardInventory, list<CardProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, AlertIcons, list<AlertIconProto>)
    FIELD(12, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(13, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(14, InventoryEtag, text))

MESSAGE(PurchaseBaseSkinProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AvailableBaseSkins, list<BaseSkinSettingsProto>)
    FIELD(8, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(9, UpdatedCardInventory, list<CardProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, UpdatedBaseTileBuilding, optional<BuildingProto>)
    FIELD(12, AlertIcons, list<AlertIconProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, InventoryEtag, text))

MESSAGE(ApplyBaseSkinProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedBaseTileBuilding, optional<BuildingProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>))

} // namespace Palvo::inline Communication::inline Protobuf
