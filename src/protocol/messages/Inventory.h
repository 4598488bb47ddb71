#pragma once

#include "protocol/Message.h"
#include "protocol/messages/Shared.h"

// Items, crafting, exchange and runes.
// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// Crates and their loot

MESSAGE(LootRateItemProto,
    FIELD(1, ItemType, u32) // ItemTypeEnum, ItemRarityTypeEnum
    FIELD(2, LootRate, f64)
    FIELD(3, MinLootValue, i32)
    FIELD(4, MaxLootValue, i32))

MESSAGE(LootCrateTypeSettingsProto,
    FIELD(1, ResourceLoots, list<LootRateItemProto>)
    FIELD(2, CardLoots, list<LootRateItemProto>))

MESSAGE(LootCrateLevelSettingsProto,
    FIELD(1, LootCrateDropRates, map<u32, optional<LootCrateTypeSettingsProto>>)) // ItemTypeEnum

MESSAGE(LootCrateSettingsProto,
    FIELD(1, LevelSettings, map<u32, optional<LootCrateLevelSettingsProto>>))

// Consumables

MESSAGE(PurchaseConsumableProtoRequest,
    FIELD(1, ConsumableCart, list<u32>))

MESSAGE(PurchaseConsumableProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, UpdatedCardInventory, list<CardProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, AlertIcons, list<AlertIconProto>)
    FIELD(11, ConsumableItems, list<ConsumableItemProto>)
    FIELD(12, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(13, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(14, UpdatedQuests, list<QuestItemProto>)
    FIELD(15, InventoryEtag, text))

MESSAGE(ApplyConsumableProtoRequest,
    FIELD(1, PotentialParcelIds, list<u32>)
    FIELD(2, TileLocation, text))

MESSAGE(ApplyConsumableProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, ConsumableItems, list<ConsumableItemProto>)
    FIELD(9, RetrievedCardDealer, optional<BuildingProto>)
    FIELD(10, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(11, Banners, list<BannerItemProto>)
    FIELD(12, RetrievedTradingPost, optional<BuildingProto>)
    FIELD(13, UpdatedQuests, list<QuestItemProto>))

// Inventory items

MESSAGE(InventoryItemStatsProto,
    FIELD(1, ItemType, u32) // InventoryItemTypeEnum
    FIELD(2, Duration, span)
    FIELD(3, BoostMultiplier, f64)
    FIELD(4, Title, text)
    FIELD(5, Description, text)
    FIELD(6, InventoryCategory, u32) // InventoryCategoryTypeEnum
    FIELD(7, TroopStats, map<u32, map<u32, optional<TroopUnitProto>>>) // TroopTypeEnum
    FIELD(8, SpellStats, map<u32, map<u32, optional<SpellLevelStatProto>>>) // SpellTypeEnum
    FIELD(9, SingleUseCost, list<ResourceProto>)
    FIELD(10, IsPurchasableForSingleUse, bool)
    FIELD(11, ReleasedAt, date)
    FIELD(12, ExpiresAt, optional<date>)
    FIELD(13, InventoryItemCost, list<InventoryItemProto>)
    FIELD(14, SkinType, i32)
    FIELD(15, CraftItemCost, list<InventoryItemProto>))

MESSAGE(InventoryItemsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, InventoryItems, list<InventoryItemProto>)
    FIELD(8, AvailableTroopUnits, list<BarrackUnitProto>)
    FIELD(9, TrainingTroopUnits, list<BarrackUnitProto>)
    FIELD(10, TroopsInBarracks, list<u32>) // ItemTypeEnum
    FIELD(11, InventoryItemStats, list<InventoryItemStatsProto>)
    FIELD(12, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(13, InventoryQueue, list<TransactionProto>)
    FIELD(14, PlayerBarracks, list<ParcelBuildingProto>)
    FIELD(15, ItemRarityStats, map<u32, u32>) // InventoryItemTypeEnum, ItemRarityTypeEnum
    FIELD(16, TokenExchangeRates, map<u32, u32>) // ItemTypeEnum
    FIELD(17, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(18, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(19, AlertIcons, list<AlertIconProto>)
    FIELD(20, InventoryEtag, text)
    FIELD(21, SummonedTroops, list<SummonedTroopItemProto>)
    FIELD(22, SummonedTroopsActiveAt, date)
    FIELD(23, SummonedTroopsStatus, u32)
    FIELD(24, SummoningCooldownElapsedAt, date))

MESSAGE(ApplyInventoryItemProtoRequest,
    FIELD(1, TileLocation, text)
    FIELD(2, RequestedParcelId, u32)
    FIELD(3, IsPurchasingSingleUse, bool)
    FIELD(4, ParcelBuildingId, text)
    FIELD(5, SpeedupTargetType, u32) // SpeedupTargetTypeEnum
    FIELD(6, OutpostSlot, u32))

MESSAGE(ApplyInventoryItemProtoRepsonse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, SummonedTileBuilding, optional<BuildingProto>)
    FIELD(10, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(11, Banners, list<BannerItemProto>)
    FIELD(12, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(13, InventoryQueue, list<TransactionProto>)
    FIELD(14, UpdatedActiveBoosts, list<ResourceBoostItemProto>)
    FIELD(15, SlotId, u32)
    FIELD(16, UpdatedParcelBuilding, optional<ParcelBuildingProto>)
    FIELD(17, UpdatedCitizenAvailableAt, optional<date>)
    FIELD(18, UpdatedNextCitizenStartAt, optional<date>)
    FIELD(19, AvailableTroopUnits, list<BarrackUnitProto>)
    FIELD(20, TrainingTroopUnits, list<BarrackUnitProto>)
    FIELD(21, UpdatedShopResetAt, optional<date>)
    FIELD(22, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(23, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(24, UpdatedQuests, list<QuestItemProto>)
    FIELD(25, UpdatedResearchStats, list<ResearchStatProto>)
    FIELD(26, InventoryEtag, text)
    FIELD(27, NewObjectivesList, list<RewardItemProto>)
    FIELD(28, ObjectivesResetAt, date)
    FIELD(29, ObjectivesActiveAt, date)
    FIELD(30, TotalObjectivePoints, i32)
    FIELD(31, ObjectivePointsRequired, i32)
    FIELD(32, ObjectivesChecked, list<u32>)
    FIELD(33, IsObjectiveListUpdated, bool))

MESSAGE(UpgradeInventoryItemProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, Banners, list<BannerItemProto>)
    FIELD(11, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, InventoryEtag, text)
    FIELD(50, UpdatedCardInventory, list<CardProto>))

MESSAGE(SpellEquipProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>)
    FIELD(9, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, InventoryEtag, text))

// Crafting

MESSAGE(CraftInventoryItemProtoRequest,
    FIELD(1, ItemType, u32) // ItemTypeEnum
    FIELD(2, ItemCount, i32))

MESSAGE(CraftInventoryItemProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, TransactionId, text)
    FIELD(16, UpdatedQuests, list<QuestItemProto>)
    FIELD(17, InventoryEtag, text))

// Exchanging items

MESSAGE(ExchangeRateItemProto,
    FIELD(1, InputItemType, u32) // ItemTypeEnum
    FIELD(2, InputAmount, i32)
    FIELD(3, OutputItemType, u32) // ItemTypeEnum
    FIELD(4, OutputAmount, i32)
    FIELD(5, IsSpecialOffer, bool))

MESSAGE(GetExchangeRatesProtoResponse,
    RESPONSE_HEADER
    FIELD(7, ExchangeRates, list<ExchangeRateItemProto>)
    FIELD(8, SpecialOfferResetsAt, date))

MESSAGE(ApplyExchangeProtoRequest,
    FIELD(1, InputItemType, u32)
    FIELD(2, OutputAmount, i32)
    FIELD(3, OutputItemType, u32))

MESSAGE(ApplyExchangeProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, TransactionId, text)
    FIELD(16, UpdatedQuests, list<QuestItemProto>)
    FIELD(17, InventoryEtag, text))

// Runes

MESSAGE(AppliedRunesTileBuildingProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedCardInventory, list<CardProto>)
    FIELD(6, InventoryQueue, list<TransactionProto>)
    FIELD(7, UpdatedBuilding, optional<BuildingProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>)
    FIELD(9, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(10, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(11, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(AppliedRunesParcelBulidingProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedCardInventory, list<CardProto>)
    FIELD(6, InventoryQueue, list<TransactionProto>)
    FIELD(7, UpdatedParcelBuilding, optional<ParcelBuildingProto>)
    FIELD(8, UpdatedCitizenAvailableAt, date)
    FIELD(9, AlertIcons, list<AlertIconProto>)
    FIELD(10, UpdatedNextCitizenStartAt, date)
    FIELD(11, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, UpdatedShopResetAt, optional<date>)
    FIELD(14, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(15, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(16, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(AppliedRunesTroopUnitProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedCardInventory, list<CardProto>)
    FIELD(6, InventoryQueue, list<TransactionProto>)
    FIELD(7, AvailableTroopUnits, list<BarrackUnitProto>)
    FIELD(8, TrainingTroopUnits, list<BarrackUnitProto>)
    FIELD(9, AlertIcons, list<AlertIconProto>)
    FIELD(10, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(11, Banners, list<BannerItemProto>)
    FIELD(12, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(13, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(14, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(ApplyRunesTroopUnitProtoRequest,
    FIELD(1, AvailableAt, date))

MESSAGE(ApplyRunesParcelBuildingProtoRequest,
    FIELD(1, ParcelBuildingType, u32) // ParcelBuildingTypeEnum
    FIELD(2, ParcelBuildingId, text)
    FIELD(3, BaseId, text))

MESSAGE(AppliedRunesCardDealerProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedCardInventory, list<CardProto>)
    FIELD(6, InventoryQueue, list<TransactionProto>)
    FIELD(7, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(8, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(9, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(AppliedRunesResearchProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(9, UpdatedCardInventory, list<CardProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, ResearchItems, list<ResearchItemProto>)
    FIELD(12, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(13, Banners, list<BannerItemProto>)
    FIELD(14, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(15, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(16, InventoryEtag, text))

} // namespace Palvo::inline Communication::inline Protobuf
