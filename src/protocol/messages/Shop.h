#pragma once

#include "protocol/Message.h"
#include "protocol/messages/Inventory.h"

// Rewarded ads, and the shop with its offers.
// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// Rewarded ads

MESSAGE(AdCallbackProto,
    FIELD(1, PlayerId, text)
    FIELD(2, AdInstanceId, text))

MESSAGE(CreateAdInstanceProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, UpdatedCardInventory, list<CardProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(11, AlertIcons, list<AlertIconProto>)
    FIELD(12, UpdatedOutposts, list<BuildingProto>)
    FIELD(13, CollectedResources, list<ResourceProto>)
    FIELD(14, TaxLastCollectedAt, date)
    FIELD(15, TaxReserve, i32)
    FIELD(16, TaxBoostStartAt, date)
    FIELD(17, TaxBoostEndAt, date)
    FIELD(18, TaxBoostMultiplier, u32)
    FIELD(19, TaxBoostDuration, span)
    FIELD(20, AdInstanceId, text)
    FIELD(21, OutpostProductionBoostStartAt, date)
    FIELD(22, OutpostProductionBoostEndAt, date)
    FIELD(23, OutpostProductionBoostMultiplier, f64)
    FIELD(24, Banners, list<BannerItemProto>)
    FIELD(25, UpdatedBuildings, list<ParcelBuildingProto>)
    FIELD(26, ProductionBoostDuration, span)
    FIELD(27, ProductionBoostMultiplier, f64)
    FIELD(28, ProductionBoostEndAt, date)
    FIELD(29, RewardRespawnsAt, date)
    FIELD(30, UpdatedActiveBoosts, list<ResourceBoostItemProto>)
    FIELD(31, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(32, CollectedItems, list<InventoryItemProto>)
    FIELD(33, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(34, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(35, SelectedPrizeId, i32)
    FIELD(36, IsBonusRepeatable, bool)
    FIELD(37, MaxSpinAmount, i32)
    FIELD(38, CurrentSpinCount, i32)
    FIELD(39, TransactionId, text)
    FIELD(40, ImperialResourceDonations, list<ResourceProto>)
    FIELD(41, ImperialItemDonations, list<ResourceProto>)
    FIELD(42, ImperialContributions, list<ContributorItemProto>)
    FIELD(43, UpdatedQuests, list<QuestItemProto>)
    FIELD(44, InventoryEtag, text))

MESSAGE(CreateAdInstanceProtoRequest,
    FIELD(1, TransactionId, text)
    FIELD(2, ImperialDonation, optional<ResourceProto>)
    FIELD(3, BuildingId, text)
    FIELD(4, PetType, u32)) // PetTypeEnum

MESSAGE(InitiateOutpostCollectionAdWatchProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, UpdatedCardInventory, list<CardProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(11, AlertIcons, list<AlertIconProto>)
    FIELD(12, UpdatedOutposts, list<BuildingProto>)
    FIELD(13, CollectedResources, list<ResourceProto>)
    FIELD(14, AdInstanceId, text)
    FIELD(15, Banners, list<BannerItemProto>)
    FIELD(16, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(17, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(18, InventoryEtag, text))

MESSAGE(InitiateTaxBoostAdWatchProtoResponse,
    RESPONSE_HEADER
    FIELD(7, TaxLastCollectedAt, date)
    FIELD(8, TaxReserve, i32)
    FIELD(9, CitizenCount, u32)
    FIELD(10, TaxBoostStartAt, date)
    FIELD(11, TaxBoostEndAt, date)
    FIELD(12, TaxBoostMultiplier, u32)
    FIELD(13, CitizenTaxProductionRate, u32)
    FIELD(14, TaxBoostDuration, span)
    FIELD(15, AdInstanceId, text))

MESSAGE(InitiateTaxCollectionAdWatchProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, UpdatedCardInventory, list<CardProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(11, AlertIcons, list<AlertIconProto>)
    FIELD(12, CollectedTax, optional<ResourceProto>)
    FIELD(13, TaxLastCollectedAt, date)
    FIELD(14, TaxReserve, i32)
    FIELD(15, AdInstanceId, text)
    FIELD(16, Banners, list<BannerItemProto>)
    FIELD(17, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(18, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(19, InventoryEtag, text))

// The shop and its offers

MESSAGE(ShopItemProto,
    FIELD(1, ItemId, text)
    FIELD(2, ItemType, u32) // ItemTypeEnum
    FIELD(3, ItemCount, u32)
    FIELD(4, ItemCost, list<ResourceProto>)
    FIELD(5, LastPurchasedAt, optional<date>)
    FIELD(6, ItemDuration, span)
    FIELD(7, SaleCost, list<ResourceProto>)
    FIELD(8, SaleStartAt, date)
    FIELD(9, SaleEndAt, date)
    FIELD(10, Title, text)
    FIELD(11, Description, text)
    FIELD(12, ValueBadge, i32)
    FIELD(13, TintEffect, u32) // TintEffectTypeEnum
    FIELD(14, SkinType, u32)
    FIELD(15, InventoryCategory, u32)
    FIELD(16, IsAdWatchRequired, bool))

MESSAGE(InAppPurchasesRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, PurchasableItems, list<PurchasableItemProto>))

MESSAGE(SpecialOffersRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, SpecialOffers, list<PurchasableItemProto>)
    FIELD(8, NewOffers, map<u32, u32>) // CallToActionTypeEnum, InAppPurchaseTypeEnum
    FIELD(9, Subscriptions, list<SubscriptionItemProto>))

MESSAGE(ShopRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, DailyDeals, list<ShopItemProto>)
    FIELD(9, LootCrates, list<ShopItemProto>)
    FIELD(10, TroopCards, list<ShopItemProto>)
    FIELD(11, Consumables, list<ShopItemProto>)
    FIELD(12, ShopResetsAt, date)
    FIELD(13, PurchasableItems, list<PurchasableItemProto>)
    FIELD(14, LootCrateSettings, optional<LootCrateSettingsProto>)
    FIELD(15, BaseSkins, list<ShopItemProto>)
    FIELD(16, GoldDeals, list<ShopItemProto>)
    FIELD(17, WoodDeals, list<ShopItemProto>)
    FIELD(18, StoneDeals, list<ShopItemProto>)
    FIELD(19, SpeedupPacks, list<ShopItemProto>))

// Purchases and subscriptions

MESSAGE(ShopItemPurchaseProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(9, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(10, UpdatedCardInventory, list<CardProto>)
    FIELD(11, InventoryQueue, list<TransactionProto>)
    FIELD(12, GeneratedLootCrate, optional<GeneratedLootCrateItemProto>)
    FIELD(13, Banners, list<BannerItemProto>)
    FIELD(14, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(15, AdInstanceId, text)
    FIELD(16, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(17, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(18, UpdatedQuests, list<QuestItemProto>)
    FIELD(19, InventoryEtag, text))

MESSAGE(DailyDealPurchaseProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(9, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(10, UpdatedCardInventory, list<CardProto>)
    FIELD(11, InventoryQueue, list<TransactionProto>)
    FIELD(12, GeneratedLootCrate, optional<GeneratedLootCrateItemProto>)
    FIELD(13, Banners, list<BannerItemProto>)
    FIELD(14, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(15, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(16, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(17, UpdatedQuests, list<QuestItemProto>)
    FIELD(18, InventoryEtag, text))

MESSAGE(CancelSubscriptionProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedDailyRewards, list<RewardItemProto>))

} // namespace Palvo::inline Communication::inline Protobuf
