#pragma once

#include "protocol/Message.h"

// What the messages of several families carry, and the answers that belong to none.
// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// What an answer brings beside its own result, and what most others are made of

MESSAGE(ResourceProto,
    FIELD(1, ResourceType, u32) // ItemTypeEnum
    FIELD(2, ResourceValue, i32)
    FIELD(3, MaxCapacityValue, i32))

MESSAGE(InventoryItemProto,
    FIELD(1, ItemType, u32) // ItemTypeEnum
    FIELD(2, Count, u32)
    FIELD(3, CurrentLevel, u32)
    FIELD(4, IsEquipped, bool)
    FIELD(5, ActiveAt, date)
    FIELD(6, FetchCompleteAt, date)
    FIELD(7, IsFetchRewardPending, bool)
    FIELD(8, ItemsFed, map<u32, i32>)) // ItemTypeEnum

MESSAGE(AchievementUnlockedBannerProto,
    FIELD(1, AchievementType, u32) // AchievementTypeEnum
    FIELD(2, TierUnlocked, u32)
    FIELD(3, ObjectivePointsRewarded, i32)
    FIELD(4, ObjectivePrizeUnlocked, bool)
    FIELD(5, ObjectiveValueRequired, i32)
    FIELD(6, ValueTextType, i32)) // ValueTextTypeEnum

MESSAGE(BannerItemProto,
    FIELD(1, BannerType, u32) // BannerTypeEnum
    FIELD(2, ShowBannerAt, date)
    FIELD(3, AchievementUnlocked, optional<AchievementUnlockedBannerProto>)
    FIELD(4, BannerId, text)
    FIELD(5, CallToAction, u32)) // CallToActionTypeEnum

MESSAGE(CardProto,
    FIELD(1, MercenaryType, u32) // TroopTypeEnum
    FIELD(2, CurrentLevel, u32)
    FIELD(3, Count, u32)
    FIELD(4, NextLevelCount, u32)
    FIELD(5, UpgradeCost, list<ResourceProto>)
    FIELD(6, InBarracks, bool)
    FIELD(7, IsNewCard, bool))

MESSAGE(UpdatedAchievementProto,
    FIELD(1, AchievementType, u32) // AchievementTypeEnum
    FIELD(2, UpdatedValue, u32)
    FIELD(3, CurrentTier, u32)
    FIELD(4, CanCollect, bool)
    FIELD(5, BannerShown, bool)
    FIELD(6, CanCollectAt, optional<date>)
    FIELD(7, UpdateValueAt, optional<date>)
    FIELD(8, ValueToAdd, i32)
    FIELD(9, Priority, u32)
    FIELD(10, UpdatedPriority, u32)
    FIELD(11, TieredTasks, map<u32, u32>)
    FIELD(12, TieredRewards, map<u32, list<ResourceProto>>)
    FIELD(13, ValueTextType, u32)) // ValueTextTypeEnum

MESSAGE(AlertIconProto,
    FIELD(1, AlertType, u32) // AlertTypeEnum
    FIELD(2, ActiveAt, list<date>)
    FIELD(3, AlertCount, u32))

MESSAGE(QuestItemProto,
    FIELD(1, QuestType, u32) // QuestTypeEnum
    FIELD(2, Tier, u32)
    FIELD(3, TierValue, i32)
    FIELD(4, RequiredValue, i32)
    FIELD(5, IsRewardClaimable, bool)
    FIELD(6, IsQuestMaxedOut, bool)
    FIELD(7, Order, i32)
    FIELD(8, ResourceRewards, list<ResourceProto>)
    FIELD(9, ItemRewards, list<InventoryItemProto>))

MESSAGE(TransactionProto,
    FIELD(1, ResourceType, u32)
    FIELD(2, ResourceValue, i32)
    FIELD(3, MaxCapacityValue, i32)
    FIELD(4, AvailableAt, date))

MESSAGE(PlayerAchievementProto,
    FIELD(1, CurrentTier, u32)
    FIELD(2, TierValue, u32)
    FIELD(3, TieredTasks, map<u32, u32>)
    FIELD(4, TieredRewards, map<u32, list<ResourceProto>>)
    FIELD(5, CanCollect, bool)
    FIELD(6, BannerShown, bool)
    FIELD(7, CanCollectAt, optional<date>)
    FIELD(8, UpdateValueAt, optional<date>)
    FIELD(9, ValueToAdd, i32)
    FIELD(10, Priority, u32)
    FIELD(11, UpdatedPriority, u32)
    FIELD(12, ValueTextType, u32)) // ValueTextTypeEnum

MESSAGE(DailyRewardDataProto,
    FIELD(1, CanCollectAt, date)
    FIELD(2, ResourceRewards, list<ResourceProto>)
    FIELD(3, ExpiresAt, optional<date>)
    FIELD(4, Priority, u32))

MESSAGE(RewardItemProto,
    FIELD(1, RewardType, u32) // RewardTypeEnum, AchievementTypeEnum
    FIELD(2, SourceType, u32) // RewardSourceTypeEnum
    FIELD(3, AchievementData, optional<PlayerAchievementProto>)
    FIELD(4, DailyRewardData, optional<DailyRewardDataProto>))

MESSAGE(ResourceBoostItemProto,
    FIELD(1, ResourceType, u32) // ResourceItemTypeEnum
    FIELD(2, BoostEndAt, date)
    FIELD(3, BoostMultiplier, f64)
    FIELD(4, BoostValue, f64)
    FIELD(5, BoostOperator, u32) // BuffOperatorEnum
    FIELD(6, SourceType, u32)) // ItemTypeEnum

MESSAGE(SubscriptionItemProto,
    FIELD(1, SubscriptionType, u32) // SubscriptionTypeEnum
    FIELD(2, IsRenewable, bool)
    FIELD(3, ExpiresAt, date)
    FIELD(4, BuilderPassOriginalPlatform, text))

// Answers of no family

MESSAGE(ProtoResponseBase,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>))

MESSAGE(RateLimitProtoResponse,
    FIELD(1, Verb, text)
    FIELD(2, Path, text)
    FIELD(3, Limit, i64)
    FIELD(4, Period, text)
    FIELD(5, TotalRequests, u32)
    FIELD(6, BlockedByRule, text)
    FIELD(7, TraceIdentifier, text))

// Loot and purchases

MESSAGE(GeneratedLootCrateItemProto,
    FIELD(1, LootCrateType, u32) // ItemTypeEnum
    FIELD(2, Resources, list<ResourceProto>)
    FIELD(3, Cards, list<CardProto>)
    FIELD(4, Items, list<InventoryItemProto>))

MESSAGE(TierCrateStatsProto,
    FIELD(1, GeneratedLoot, optional<GeneratedLootCrateItemProto>)
    FIELD(2, TokensRequired, u32))

MESSAGE(RarityCardItemProto,
    FIELD(1, RarityType, u32) // ItemRarityTypeEnum
    FIELD(2, ItemCount, i32))

MESSAGE(PrizeCrateItemProto,
    FIELD(1, Resources, list<ResourceProto>)
    FIELD(2, Items, list<InventoryItemProto>)
    FIELD(3, RarityCards, map<u32, i32>) // ItemRarityTypeEnum
    FIELD(4, RarityCardRewards, list<RarityCardItemProto>))

MESSAGE(ContestPrizeItemProto,
    FIELD(1, TopPlace, i32)
    FIELD(2, BottomPlace, i32)
    FIELD(3, Resources, list<ResourceProto>)
    FIELD(4, Items, list<InventoryItemProto>)
    FIELD(5, IsCashPrize, bool))

MESSAGE(ConsumableItemProto,
    FIELD(1, ItemType, u32)
    FIELD(2, ItemCount, u32)
    FIELD(3, ItemCost, list<ResourceProto>)
    FIELD(4, LastPurchasedAt, optional<date>)
    FIELD(5, ItemDuration, span)
    FIELD(6, SaleCost, list<ResourceProto>)
    FIELD(7, SaleStartAt, date)
    FIELD(8, SaleEndAt, date)
    FIELD(10, Title, text)
    FIELD(11, Description, text)
    FIELD(12, ValueBadge, i32)
    FIELD(13, TintEffect, u32)
    FIELD(14, ItemId, text))

MESSAGE(PurchasableItemProto,
    FIELD(1, InAppPurchaseType, u32) // InAppPurchaseTypeEnum
    FIELD(2, StartAt, date)
    FIELD(3, EndAt, optional<date>)
    FIELD(4, PurchasedResources, list<ResourceProto>) // ItemTypeEnum
    FIELD(5, PurchasedBaseSkins, list<u32>) // BuildingSkinEnum
    FIELD(6, PurchasedConsumables, map<u32, u32>) // ItemTypeEnum
    FIELD(7, AndroidProductId, text)
    FIELD(8, IosProductId, text)
    FIELD(9, PurchasedLootCrates, map<u32, u32>) // ItemTypeEnum
    FIELD(10, PurchasedTroopCards, map<u32, u32>) // ItemTypeEnum
    FIELD(11, Title, text)
    FIELD(12, Description, text)
    FIELD(13, ShelfLife, optional<span>)
    FIELD(14, ValueBadge, i32)
    FIELD(15, IsSubscription, bool)
    FIELD(16, TotalPurchasedCount, u32)
    FIELD(17, MaxPurchasesAllowed, i32)
    FIELD(18, PurchaseId, u32) // PurchaseIdEnum
    FIELD(19, SubscriptionType, u32) // SubscriptionTypeEnum
    FIELD(20, SubscriptionDailyRewards, list<ResourceProto>)
    FIELD(21, SpecialOfferPlacement, u32)
    FIELD(22, SpecialOfferType, u32) // SpecialOfferTypeEnum
    FIELD(23, SelectableItems, map<u32, i32>) // ItemTypeEnum
    FIELD(24, MaxSelectableCount, i32))

// Buildings of bases and of the map

MESSAGE(ParcelBuildingProto,
    FIELD(1, ParcelBuildingType, u32) // ParcelBuildingTypeEnum
    FIELD(2, Rotation, optional<u32>)
    FIELD(3, LotId, u32)
    FIELD(4, BuildingSize, u32)
    FIELD(5, BuildingLevel, u32)
    FIELD(6, LevelStartAt, date)
    FIELD(7, LevelAvailableAt, date)
    FIELD(8, BuildingHp, map<u32, u32>)
    FIELD(9, StorageItems, map<u32, list<ResourceProto>>)
    FIELD(10, DefenseUnitsGenerationTimeSpans, map<u32, list<span>>)
    FIELD(11, DefenseDamageValue, map<u32, u32>)
    FIELD(12, DefenseDamageFrequency, map<u32, span>)
    FIELD(13, UpgradeGhLevelRequired, map<u32, u32>)
    FIELD(14, DefenseTargetRange, map<u32, f64>)
    FIELD(15, BuildCost, map<u32, list<ResourceProto>>)
    FIELD(16, BuildWaitTime, map<u32, span>)
    FIELD(17, DefenseSplashRadius, map<u32, f64>)
    FIELD(18, DefenseDamageDelay, map<u32, f64>)
    FIELD(19, DefenseInnerRadius, map<u32, f64>)
    FIELD(20, TroopsLevelCap, map<u32, u32>)
    FIELD(21, BuildingSkin, u32) // BuildingSkinEnum
    FIELD(22, CitizenCountRequired, map<u32, u32>)
    FIELD(23, BuildingId, text)
    FIELD(24, SentryUnitCounts, map<u32, u32>)
    FIELD(25, CanAttackUnitTypes, list<u32>) // AttackTypeEnum
    FIELD(26, RuneCostConstants, map<u32, i32>)
    FIELD(27, ActiveAt, optional<date>)
    FIELD(28, ActivationCost, map<u32, list<ResourceProto>>)
    FIELD(29, RequiredItems, map<u32, list<InventoryItemProto>>)
    FIELD(30, ResourceReserve, optional<ResourceProto>)
    FIELD(31, ReservesLastCalculatedAt, optional<date>)
    FIELD(32, ResourceProduction, map<u32, optional<ResourceProto>>)
    FIELD(33, LootablePercentage, map<u32, f64>)
    FIELD(34, MaxResourceProduction, optional<ResourceProto>)
    FIELD(35, CurrentHealth, optional<f32>)
    FIELD(36, SpellsBlocked, map<u32, list<u32>>) // SpellTypeEnum
    FIELD(37, SpecialDefenseItemCost, map<u32, list<InventoryItemProto>>)
    FIELD(38, SpecialDefenseDuration, map<u32, span>)
    FIELD(39, SpecialDefenseStartAt, date)
    FIELD(40, SpecialDefenseEndAt, date)
    FIELD(41, PetLevelCaps, map<u32, u32>)
    FIELD(42, PetCapacity, map<u32, i32>)
    FIELD(43, SummoningArmySpace, map<u32, i32>))

MESSAGE(BaseSkinSettingsProto,
    FIELD(1, Id, i32) // BuildingSkinEnum
    FIELD(2, Name, text)
    FIELD(3, StartAt, date)
    FIELD(4, Priority, i32)
    FIELD(5, RuneCost, i32)
    FIELD(6, EndAt, optional<date>)
    FIELD(7, ReputationRequired, i32)
    FIELD(8, SaleRuneCost, i32)
    FIELD(9, SaleStartAt, date)
    FIELD(10, SaleEndAt, date))

MESSAGE(ContributorItemProto,
    FIELD(1, UserName, text)
    FIELD(2, TotalContributed, u32)
    FIELD(3, ItemType, u32))

MESSAGE(VillageCaptureCostItemProto,
    FIELD(1, MinHoursDecayed, i32)
    FIELD(2, MaxHoursDecayed, i32)
    FIELD(3, ResourceCost, list<ResourceProto>)
    FIELD(4, ItemCost, list<InventoryItemProto>))

MESSAGE(BuildingProto,
    FIELD(1, BuildingType, u32)
    FIELD(2, Location, text)
    FIELD(3, ParcelId, u32)
    FIELD(4, PlayerBuilding, bool)
    FIELD(5, Rotation, optional<u32>)
    FIELD(6, BuildingLevel, i32)
    FIELD(7, LevelStartAt, date)
    FIELD(8, LevelAvailableAt, date)
    FIELD(9, LastInteraction, date)
    FIELD(10, NextAvailableInteraction, date)
    FIELD(11, UserNickName, text)
    FIELD(12, Avatar, i32)
    FIELD(13, BuildingName, text)
    FIELD(14, BuildingResource, optional<ResourceProto>)
    FIELD(15, OutpostProduction, map<u32, optional<ResourceProto>>)
    FIELD(16, BuildCost, map<u32, list<ResourceProto>>)
    FIELD(17, BuildWaitTime, map<u32, span>)
    FIELD(18, GreatHallLevelRequired, map<u32, u32>)
    FIELD(19, IsNpc, bool)
    FIELD(20, NextAvailableRaid, date)
    FIELD(21, ItemId, text)
    FIELD(22, CityName, text)
    FIELD(23, CreatedAt, date)
    FIELD(24, RaidableLevelRequired, map<u32, u32>)
    FIELD(25, BuildingSkin, u32)
    FIELD(26, BuildingExpiresAt, optional<date>)
    FIELD(27, TieredLoot, map<u32, optional<TierCrateStatsProto>>)
    FIELD(28, TopContributors, list<ContributorItemProto>)
    FIELD(29, TokenCount, u32)
    FIELD(30, ResetAt, date)
    FIELD(31, EmpireOwnerId, text)
    FIELD(32, EmpireOwnerName, text)
    FIELD(33, EmpireOwnerFlagId, u32)
    FIELD(34, VillageCaptureCosts, list<VillageCaptureCostItemProto>)
    FIELD(35, State, text)
    FIELD(36, Country, text))

MESSAGE(TileEntitySummaryProto,
    FIELD(1, Id, text)
    FIELD(2, Location, text)
    FIELD(3, ParcelId, u32)
    FIELD(4, EntityType, u32)
    FIELD(5, CityName, text)
    FIELD(6, State, text)
    FIELD(7, Country, text))

MESSAGE(BuildingListItemProto,
    FIELD(1, BuildingType, u32)
    FIELD(2, RequiredResearches, list<u32>)
    FIELD(3, BuildingListEntry, u32)
    FIELD(4, CurrentBuildingCount, i32)
    FIELD(5, MaxBuildingCount, map<u32, u32>)
    FIELD(6, SampleBuilding, optional<BuildingProto>))

MESSAGE(SummonedTroopItemProto,
    FIELD(1, Id, text)
    FIELD(2, TroopType, u32) // TroopTypeEnum
    FIELD(3, Level, u32))

// Troops and research

MESSAGE(BarrackUnitProto,
    FIELD(1, UnitType, u32) // TroopTypeEnum
    FIELD(2, AvailableAfter, date)
    FIELD(3, CreatedAt, date)
    FIELD(4, Id, text)
    FIELD(5, BattlesSurvived, u32))

MESSAGE(BattleBuffProto,
    FIELD(1, HealthBuff, f64)
    FIELD(2, AttackBuff, f64)
    FIELD(3, HitSpeedBuff, f64)
    FIELD(4, SpeedBuff, f64)
    FIELD(5, BuffType, map<u32, u32>)) // BuffTypeEnum, BuffOperatorEnum

MESSAGE(SpellLevelStatProto,
    FIELD(1, BaseCooldown, span)
    FIELD(2, CooldownAdditive, span)
    FIELD(3, ArmySpace, u32)
    FIELD(4, BaseRange, f64)
    FIELD(5, BaseHealth, f64)
    FIELD(6, BaseOperator, u32) // BuffOperatorEnum
    FIELD(7, AoERange, f64)
    FIELD(8, AoEDuration, span)
    FIELD(9, AoEHealth, f64)
    FIELD(10, AoEOperator, u32) // BuffOperatorEnum
    FIELD(11, AoEMovementSpeed, f64)
    FIELD(12, AoEAttackSpeed, f64)
    FIELD(13, AoEAttackPower, f64)
    FIELD(14, CardsRequired, u32)
    FIELD(15, UpgradeCost, list<ResourceProto>)
    FIELD(16, CraftItemCost, list<InventoryItemProto>))

MESSAGE(TroopUnitProto,
    FIELD(1, InventoryCost, list<ResourceProto>)
    FIELD(2, WaitTime, map<u32, span>)
    FIELD(3, AttackType, i32) // AttackTypeEnum
    FIELD(4, PreferredTarget, i32) // PreferredTargetEnum
    FIELD(5, ArmySpace, i32)
    FIELD(6, Speed, f64)
    FIELD(7, Range, f64)
    FIELD(8, Damage, f64)
    FIELD(9, Hp, i32)
    FIELD(10, TroopType, i32) // TroopTypeEnum
    FIELD(11, HitSpeed, f64)
    FIELD(12, IsMercenary, bool)
    FIELD(13, DamageDelay, f64)
    FIELD(14, Level, u32)
    FIELD(15, RangedUnitMoveFowardChanceModifier, i32)
    FIELD(16, TargetDeathExtraWaitTimeMinMilliseconds, i32)
    FIELD(17, TargetDeathExtraWaitTimeMaxMilliseconds, i32)
    FIELD(18, UpgradeCost, list<ResourceProto>)
    FIELD(19, CardsRequired, i32)
    FIELD(20, DamageClassTypes, list<i32>) // DamageClassTypeEnum
    FIELD(21, DoTSpeed, f32)
    FIELD(22, DoTLength, f32)
    FIELD(23, AoERange, f32)
    FIELD(24, FreezeDuration, f32)
    FIELD(25, UpgradeRequiredItems, list<InventoryItemProto>)
    FIELD(26, UnlockItemCost, list<InventoryItemProto>)
    FIELD(27, RechargeItemCost, list<InventoryItemProto>)
    FIELD(28, FetchDuration, span)
    FIELD(29, RechargeDuration, span))

MESSAGE(ResearchItemProto,
    FIELD(1, WaitTime, span)
    FIELD(2, ParentIds, list<u32>)
    FIELD(3, AvailableAt, date)
    FIELD(4, StartedAt, date)
    FIELD(5, ItemType, u32)
    FIELD(6, ResearchAvailable, bool)
    FIELD(7, ResearchCost, optional<ResourceProto>)
    FIELD(8, UniversityLevelRequired, u32)
    FIELD(9, Category, u32)
    FIELD(10, ResearchBonus, f64)
    FIELD(11, BonusOperator, u32)
    FIELD(12, StatApplied, u32)
    FIELD(13, EnumType, u32)
    FIELD(14, EnumValues, list<u32>))

MESSAGE(ResearchBonusProto,
    FIELD(1, EnumType, u32)
    FIELD(2, EnumValues, list<u32>)
    FIELD(3, CummulativeResearchBonus, f64)
    FIELD(4, BonusOperator, u32)
    FIELD(5, StatApplied, u32))

MESSAGE(ResearchStatProto,
    FIELD(1, ResearchType, u32)
    FIELD(2, StartedAt, optional<date>)
    FIELD(3, AvailableAt, optional<date>)
    FIELD(4, BuildTime, span)
    FIELD(5, ResourceCost, list<ResourceProto>)
    FIELD(6, ItemCost, list<InventoryItemProto>)
    FIELD(7, ParentResearches, list<u32>)
    FIELD(8, ChildResearches, list<u32>)
    FIELD(9, LabLevelRequired, u32)
    FIELD(10, LabTier, u32)
    FIELD(11, IsPreviousTierUnlocked, bool)
    FIELD(12, ResearchCategory, u32)
    FIELD(13, BonusValue, f32)
    FIELD(14, BonusOperator, u32))

MESSAGE(SummoningLedgerItemProto,
    FIELD(1, MessengerName, text)
    FIELD(2, Avatar, i32)
    FIELD(3, DonatorName, text)
    FIELD(4, ReceiverName, text)
    FIELD(5, ItemsDonated, map<u32, i32>))

// Battles

MESSAGE(BattleBuildingStatsProto,
    FIELD(1, BuildingType, u32) // ParcelBuildingTypeEnum
    FIELD(2, BuildingBattleBuff, optional<BattleBuffProto>)
    FIELD(3, DefenseTargetRange, map<u32, f32>)
    FIELD(4, BuildingHp, map<u32, u32>)
    FIELD(5, DefenseDamageFrequency, map<u32, span>)
    FIELD(6, DefenseDamageValue, map<u32, u32>)
    FIELD(7, DefenseDamageDelay, map<u32, f32>)
    FIELD(8, StorageItems, map<u32, list<ResourceProto>>)
    FIELD(9, DefenseUnitsGenerationTimeSpans, map<u32, list<span>>)
    FIELD(10, SentryUnitCounts, map<u32, u32>)
    FIELD(11, DefenseSplashRadius, map<u32, f32>)
    FIELD(12, BuildingSize, u32)
    FIELD(13, DefenseInnerRadius, map<u32, f32>)
    FIELD(14, SpellsBlocked, map<u32, list<u32>>) // SpellTypeEnum
    FIELD(15, SpecialDefenseEndAt, date))

MESSAGE(BattleBuildingEntryProto,
    FIELD(1, BuildingType, u32) // ParcelBuildingTypeEnum
    FIELD(2, BuildingLevel, u32)
    FIELD(3, GridPosition, text)
    FIELD(4, IsBuildingOrUpgrading, bool)
    FIELD(5, Id, text)
    FIELD(6, LootableResourceReserve, optional<ResourceProto>)
    FIELD(7, IsActive, bool)
    FIELD(8, CurrentHealth, optional<f32>)
    FIELD(9, SpecialDefenseEndAt, date))

MESSAGE(BattleUnitEntryProto,
    FIELD(1, TroopType, u32) // TroopTypeEnum
    FIELD(2, BattleUnitLevel, u32)
    FIELD(3, DeployAtTime, f32)
    FIELD(4, PlacedAt, text)
    FIELD(5, Id, text))

MESSAGE(BattleSpellEntryProto,
    FIELD(1, SpellType, u32) // SpellTypeEnum
    FIELD(2, DeployAtTime, f32)
    FIELD(3, PlacedAt, text))

MESSAGE(BattlePetEntryProto,
    FIELD(1, TroopType, u32) // TroopTypeEnum
    FIELD(2, BattlePetLevel, u32))

MESSAGE(SummonedTroopDetailsProto,
    FIELD(1, TroopType, u32) // TroopTypeEnum
    FIELD(2, BattleUnitLevel, u32))

MESSAGE(BattleSummoningTreeEntryProto,
    FIELD(1, DeployAtTime, f32)
    FIELD(2, PlacedAt, text)
    FIELD(3, SummonedTroops, list<SummonedTroopDetailsProto>))

MESSAGE(BattleInputProto,
    FIELD(1, BattleBuildingStats, map<u32, optional<BattleBuildingStatsProto>>) // ParcelBuildingTypeEnum
    FIELD(2, BattleBuildingEntries, list<BattleBuildingEntryProto>)
    FIELD(3, TroopStats, map<u32, map<u32, optional<TroopUnitProto>>>) // TroopTypeEnum
    FIELD(4, AvailableResources, list<ResourceProto>)
    FIELD(5, UnitsAddedDuringBattle, list<BattleUnitEntryProto>)
    FIELD(6, TotalAvailableTroopCount, i32)
    FIELD(7, TimeToSurrender, optional<f32>)
    FIELD(8, FullPlayerArmy, map<u32, u32>) // TroopTypeEnum
    FIELD(9, BattleDuration, f32)
    FIELD(10, AttackerUsername, text)
    FIELD(11, DefenderUsername, text)
    FIELD(12, BattleVersion, text)
    FIELD(13, BaseSkin, u32)
    FIELD(14, SpellLevelStats, map<u32, map<u32, optional<SpellLevelStatProto>>>) // SpellTypeEnum
    FIELD(15, SpellsAddedDuringBattle, list<BattleSpellEntryProto>)
    FIELD(16, SpellCurrentLevels, map<u32, u32>) // SpellTypeEnum
    FIELD(17, AttackerCrownPayouts, map<u32, i32>)
    FIELD(18, DefenderCrownPayouts, map<u32, i32>)
    FIELD(19, FullSpellCounts, map<u32, i32>) // SpellTypeEnum
    FIELD(20, BattlePetEntries, list<BattlePetEntryProto>)
    FIELD(21, SummoningTreesAddedDuringBattle, list<BattleSummoningTreeEntryProto>)
    FIELD(22, TotalAvailableSummoningTreeCount, i32))

MESSAGE(BattleUnitResultProto,
    FIELD(1, Id, text)
    FIELD(2, CurrentHealth, f32))

MESSAGE(BattleBuildingResultProto,
    FIELD(1, Id, text)
    FIELD(2, CurrentHealth, f32)
    FIELD(3, ReservesTaken, f32))

MESSAGE(BattleResultProto,
    FIELD(1, BattleOutcome, u32)
    FIELD(2, ResourcesGained, list<ResourceProto>)
    FIELD(3, UnitResults, list<BattleUnitResultProto>)
    FIELD(4, BuildingResults, list<BattleBuildingResultProto>)
    FIELD(5, DestructionPercentage, f32)
    FIELD(6, CurBattleTime, f32))

// Events, chat and friends

MESSAGE(ChatMessageItemProto,
    FIELD(1, Id, i32)
    FIELD(2, Username, text)
    FIELD(3, Avatar, i32)
    FIELD(4, Message, text)
    FIELD(5, SentAt, date)
    FIELD(6, RemovedAt, optional<date>)
    FIELD(7, IsBot, bool))

MESSAGE(EventItemProto,
    FIELD(1, EventType, u32) // EventTypeEnum
    FIELD(2, ActivatedAt, optional<date>)
    FIELD(3, EndAt, optional<date>)
    FIELD(4, RewardType, u32) // ItemTypeEnum
    FIELD(5, RewardCount, i32)
    FIELD(6, EventCategory, u32) // EventCategoryTypeEnum
    FIELD(7, EventId, text)
    FIELD(8, TileLocation, text) // TileEntityTypeEnum
    FIELD(9, ParcelId, u32)
    FIELD(10, Address, text)
    FIELD(11, MerchantId, text)
    FIELD(12, MinPurchase, f64)
    FIELD(13, IsStackable, bool)
    FIELD(14, Order, i32)
    FIELD(15, Title, text)
    FIELD(16, Description, text)
    FIELD(17, MerchantText, text)
    FIELD(18, POICoordinates, text)
    FIELD(19, ActivationExpiresAt, optional<date>)
    FIELD(20, MerchantLogoUrl, text)
    FIELD(21, MerchantBackgroundImageUrl, text)
    FIELD(22, MerchantThumbnailImageUrl, text)
    FIELD(23, EmpireId, text)
    FIELD(24, StartAt, date)
    FIELD(25, ContributionItemTypeRequired, u32) // ItemTypeEnum
    FIELD(26, DonationChestTiers, map<u32, i32>)
    FIELD(27, PlayerMaxContribution, optional<i32>)
    FIELD(28, PlayerContributionAmount, i32)
    FIELD(29, EventPrizes, map<u32, map<u32, optional<PrizeCrateItemProto>>>)
    FIELD(30, DisclaimerText, text)
    FIELD(31, ContestPrizes, list<ContestPrizeItemProto>)
    FIELD(32, GhLevelRequired, u32)
    FIELD(33, BottomPlaceCashWinner, i32)
    FIELD(34, EmpireName, text)
    FIELD(35, EmpireFlagId, u32)
    FIELD(36, OpponentEmpireId, text)
    FIELD(37, OpponentEmpireName, text)
    FIELD(38, OpponentEmpireFlagId, u32)
    FIELD(39, MerchantStoreId, text))

MESSAGE(FriendItemProto,
    FIELD(1, ItemId, text)
    FIELD(2, UserName, text)
    FIELD(3, Avatar, i32)
    FIELD(4, BaseCityName, text)
    FIELD(5, BaseId, text)
    FIELD(6, BaseTileLocation, text)
    FIELD(7, BaseParcelId, u32)
    FIELD(8, FriendRequestAcceptedAt, date))

// The inbox

MESSAGE(UsernameRejectedDataProto,
    FIELD(1, RejectedUsername, text))

MESSAGE(NewFeaturePopupProto,
    FIELD(1, FeatureType, u32) // NewFeatureTypeEnum
    FIELD(2, CallToAction, u32) // CallToActionTypeEnum
    FIELD(3, StartAt, date)
    FIELD(4, EndAt, date))

MESSAGE(BattleInboxItemProto,
    FIELD(1, BattleId, text)
    FIELD(2, DefenderUserName, text)
    FIELD(3, DefenderAvatar, u32)
    FIELD(4, RaiderUserName, text)
    FIELD(5, RaiderAvatar, u32)
    FIELD(6, RaidedAt, date)
    FIELD(7, BattleOutcome, u32)
    FIELD(8, ResourcesRaided, list<ResourceProto>)
    FIELD(9, RetaliatedAt, optional<date>)
    FIELD(10, RetaliationStreak, u32)
    FIELD(11, DefenderCrownsGained, i32)
    FIELD(12, BattleVersion, text)
    FIELD(13, AttackerCrownPayout, i32))

MESSAGE(OutpostRaidInboxItemProto,
    FIELD(1, OutpostId, text)
    FIELD(2, RaiderUserName, text)
    FIELD(3, RaiderAvatar, u32)
    FIELD(4, RaidedAt, date)
    FIELD(5, ResourcesRaided, list<ResourceProto>)
    FIELD(6, OutpostCityName, text))

MESSAGE(FriendRequestInboxItemProto,
    FIELD(1, PlayerUserName, text)
    FIELD(2, PlayerAvatar, u32)
    FIELD(3, BaseCityName, text)
    FIELD(4, BaseId, text)
    FIELD(5, BaseTileLocation, text)
    FIELD(6, RequestSentAt, date)
    FIELD(7, BaseParcelId, u32)
    FIELD(8, RequestAcceptedAt, optional<date>))

MESSAGE(AllianceRequestInboxItemProto)

MESSAGE(NewFeatureInboxItemProto,
    FIELD(1, FeatureTitle, text)
    FIELD(2, FeatureDescription, text)
    FIELD(3, ReleaseDate, date)
    FIELD(4, NewFeatureType, u32) // NewFeatureTypeEnum
    FIELD(5, CallToAction, u32) // CallToActionTypeEnum
    FIELD(6, StartAt, date)
    FIELD(7, EndAt, date)
    FIELD(8, BundleId, text))

MESSAGE(ReferralCompletedInboxItemProto,
    FIELD(1, ReferredUsername, text)
    FIELD(2, ReferredAvatar, u32)
    FIELD(3, CompletedAt, date)
    FIELD(4, ReferralReward, optional<ResourceProto>)
    FIELD(5, IsCollected, bool))

MESSAGE(MerchantEventInboxItemProto,
    FIELD(1, EventType, u32)
    FIELD(2, MerchantName, text))

MESSAGE(EmpireInboxItemProto,
    FIELD(1, EmpireId, text)
    FIELD(2, EmpireName, text)
    FIELD(3, EmpireFlagId, u32)
    FIELD(4, InviterUsername, text)
    FIELD(5, GhLevelRequired, u32))

MESSAGE(SharedOutpostInboxItemProto,
    FIELD(1, OutpostId, text)
    FIELD(2, Location, text)
    FIELD(3, ParcelId, u32)
    FIELD(4, Tier, u32) // OutpostTierLevelEnum
    FIELD(5, ExpiresAt, date)
    FIELD(6, SharerUsername, text))

MESSAGE(SeasonalContestRewardItemProto,
    FIELD(1, ResourceRewards, list<ResourceProto>)
    FIELD(2, ItemRewards, list<InventoryItemProto>)
    FIELD(3, Placed, i32)
    FIELD(4, IsCashPrize, bool)
    FIELD(5, RewardCode, text)
    FIELD(6, EventType, u32) // EventTypeEnum
    FIELD(7, EventCategory, u32))

MESSAGE(MapVillageCapturedInboxItemProto,
    FIELD(1, EmpireId, text)
    FIELD(2, EmpireName, text)
    FIELD(3, EmpireFlagId, u32)
    FIELD(4, CapturedAt, date)
    FIELD(5, CityName, text))

MESSAGE(WelcomeBackGiftInboxItemProto,
    FIELD(1, ResourceRewards, list<ResourceProto>)
    FIELD(2, ItemRewards, list<InventoryItemProto>))

MESSAGE(InboxItemProto,
    FIELD(1, InboxItemType, u32) // NotificationTypeEnum
    FIELD(2, ItemId, text)
    FIELD(3, BattleData, optional<BattleInboxItemProto>)
    FIELD(4, OutpostRaidData, optional<OutpostRaidInboxItemProto>)
    FIELD(5, FriendRequestData, optional<FriendRequestInboxItemProto>)
    FIELD(6, AllianceRequestData, optional<AllianceRequestInboxItemProto>)
    FIELD(7, NewFeatureData, optional<NewFeatureInboxItemProto>)
    FIELD(8, PinnedAt, optional<date>)
    FIELD(9, ReferralCompletedInboxItemProto, optional<Protobuf::ReferralCompletedInboxItemProto>)
    FIELD(10, ReadFromInboxAt, optional<date>)
    FIELD(11, UsernameRejectedDataProto, optional<Protobuf::UsernameRejectedDataProto>)
    FIELD(12, MerchantEventData, optional<MerchantEventInboxItemProto>)
    FIELD(13, EmpireData, optional<EmpireInboxItemProto>)
    FIELD(14, SentToInboxAt, date)
    FIELD(15, SharedOutpostData, optional<SharedOutpostInboxItemProto>)
    FIELD(16, SeasonalContestRewardData, optional<SeasonalContestRewardItemProto>)
    FIELD(17, MapVillageCapturedData, optional<MapVillageCapturedInboxItemProto>)
    FIELD(18, WelcomeBackGiftData, optional<WelcomeBackGiftInboxItemProto>))

} // namespace Palvo::inline Communication::inline Protobuf
