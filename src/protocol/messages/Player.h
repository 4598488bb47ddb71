#pragma once

#include "protocol/Message.h"
#include "protocol/messages/Shared.h"

// The player: snapshot, log-in, profile, tutorial, rewards and quests.
// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// Statistics

MESSAGE(PlayerStatsProto,
    FIELD(1, TopEmpireRank, u32))

MESSAGE(AdBonusTypeStatsProto,
    FIELD(1, BonusValue, f64)
    FIELD(2, BonusOperator, u32) // BuffOperatorEnum
    FIELD(3, BonusDuration, span))

// The whole player, as the client asks for it at its start

MESSAGE(PlayerRetrieveProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, NickName, text)
    FIELD(5, Avatar, i32)
    FIELD(6, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(7, TileBuildings, list<BuildingProto>)
    FIELD(8, AvailableTroopUnits, list<BarrackUnitProto>)
    FIELD(9, TrainingTroopUnits, list<BarrackUnitProto>)
    FIELD(10, TroopStats, map<u32, map<u32, optional<TroopUnitProto>>>)
    FIELD(11, NextCitizenAvailableAt, date)
    FIELD(12, CitizenCount, u32)
    FIELD(13, ResearchItems, list<ResearchItemProto>)
    FIELD(14, CurrentResearchItem, optional<ResearchItemProto>)
    FIELD(15, ScholarCostList, list<ResourceProto>)
    FIELD(16, ScholarCount, u32)
    FIELD(18, VacantCost, list<ResourceProto>)
    FIELD(20, GreatHallLevel, u32)
    FIELD(21, UpdatedCardInventory, list<CardProto>)
    FIELD(22, TaxBoostStartAt, date)
    FIELD(23, TaxBoostEndAt, date)
    FIELD(24, TaxBoostDuration, span)
    FIELD(25, TaxLastCollectedAt, date)
    FIELD(26, CitizenTaxProductionRate, u32)
    FIELD(27, BattleCost, map<u32, optional<ResourceProto>>)
    FIELD(28, GhLevelEndAt, date)
    FIELD(29, InventoryQueue, list<TransactionProto>)
    FIELD(30, TaxBoostMultiplier, u32)
    FIELD(31, TaxMaxDuration, f32)
    FIELD(32, TaxReserve, i32)
    FIELD(33, Theme, u32)
    FIELD(34, MatchMakingCost, list<ResourceProto>)
    FIELD(35, DailyCrateAvailableAt, date)
    FIELD(36, DailyCrateBonusStack, u32)
    FIELD(37, DailyCrateBonusTypes, map<u32, u32>)
    FIELD(38, TileBuildingList, list<BuildingListItemProto>)
    FIELD(39, TaxBonusLevel1, f64)
    FIELD(40, TaxBonusLevel2, f64)
    FIELD(41, PlayerAchievements, map<u32, optional<PlayerAchievementProto>>)
    FIELD(42, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(43, LumberMillResearchBonus, f64)
    FIELD(44, StoneQuarryResearchBonus, f64)
    FIELD(45, CardDealerSummonCost, optional<ResourceProto>)
    FIELD(46, ResearchBonuses, list<ResearchBonusProto>)
    FIELD(47, TutorialId, text)
    FIELD(48, TutorialCheckpoint, u32)
    FIELD(49, PlayableRadius, f64)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool)
    FIELD(53, AlertIcons, list<AlertIconProto>)
    FIELD(54, AvailableBaseSkins, list<BaseSkinSettingsProto>)
    FIELD(55, OutpostProductionAdBoostMultiplier, f64)
    FIELD(56, OutpostProductionAdBoostEndAt, date)
    FIELD(57, PlayerInbox, list<InboxItemProto>)
    FIELD(58, InboxContinuationToken, text)
    FIELD(59, Friends, list<FriendItemProto>)
    FIELD(60, NextCitizenStartAt, date)
    FIELD(61, ChangeUsernameCost, list<ResourceProto>)
    FIELD(62, PlayerStats, optional<PlayerStatsProto>)
    FIELD(63, ConsumableItems, list<ConsumableItemProto>)
    FIELD(64, PlayerBarracks, list<ParcelBuildingProto>)
    FIELD(65, Banners, list<BannerItemProto>)
    FIELD(66, LatestNewFeature, optional<NewFeaturePopupProto>)
    FIELD(67, PurchasableItems, list<PurchasableItemProto>)
    FIELD(68, AvailableEmpireBanners, list<u32>)
    FIELD(69, DailyCrateAvailabilityTimespan, span)
    FIELD(70, WoodProductionAdBoostMultiplier, f64)
    FIELD(71, WoodProductionAdBoostEndAt, date)
    FIELD(72, WoodProductionAdBoostDuration, span)
    FIELD(73, StoneProductionAdBoostMultiplier, f64)
    FIELD(74, StoneProductionAdBoostEndAt, date)
    FIELD(75, StoneProductionAdBoostDuration, span)
    FIELD(76, GoldProductionAdBoostMultiplier, f64)
    FIELD(77, TroopsInBarracks, list<u32>)
    FIELD(78, LoyaltyRewards, list<ResourceProto>)
    FIELD(79, PlayerOutposts, map<u32, optional<BuildingProto>>)
    FIELD(80, AdBonusStats, map<u32, optional<AdBonusTypeStatsProto>>)
    FIELD(81, GoldProductionAdBoostEndAt, date)
    FIELD(82, GenerateTokensAdRewardRespawnsAt, date)
    FIELD(83, WoodProductionRate, i32)
    FIELD(84, StoneProductionRate, i32)
    FIELD(85, ActiveResourceBoosts, list<ResourceBoostItemProto>)
    FIELD(86, PlayerBaseInfo, optional<TileEntitySummaryProto>)
    FIELD(87, OutpostGhLevelRequired, u32)
    FIELD(88, LumoraUserId, text)
    FIELD(89, TotalCrowns, i32)
    FIELD(90, EmpireId, text)
    FIELD(91, EmpireGhLevelRequired, u32)
    FIELD(92, IsEmpireChatViewable, bool)
    FIELD(93, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(94, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(95, PreviousPlayableRadius, f64)
    FIELD(96, ResearchStats, list<ResearchStatProto>)
    FIELD(97, CurrentResearchStat, optional<ResearchStatProto>)
    FIELD(98, LabLevel, u32)
    FIELD(99, LabLevelAvailableAt, date)
    FIELD(100, MoveBaseResourceCost, list<ResourceProto>)
    FIELD(101, MoveBaseCostResetsAt, date)
    FIELD(102, InventoryEtag, text))

// Signing in

MESSAGE(GenerateJwtFromFbProtoRequest,
    FIELD(1, FbToken, text))

MESSAGE(GenerateJwtFromFbProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, Jwt, text)
    FIELD(3, ErrorDetails, text)
    FIELD(4, ErrorType, u32)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool)
    FIELD(53, RefreshToken, text))

MESSAGE(GenerateJwtFromGoogleProtoRequest,
    FIELD(1, IdToken, text)
    FIELD(2, AuthCode, text))

MESSAGE(GenerateJwtFromGoogleProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, Jwt, text)
    FIELD(3, ErrorDetails, text)
    FIELD(4, ErrorType, u32)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool)
    FIELD(53, RefreshToken, text))

MESSAGE(GenerateJwtFromAppleProtoRequest,
    FIELD(1, AppleIdentityToken, text))

MESSAGE(GenerateJwtFromAppleProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, Jwt, text)
    FIELD(3, ErrorDetails, text)
    FIELD(4, ErrorType, u32)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool)
    FIELD(53, RefreshToken, text))

MESSAGE(GenerateJwtFromRefreshTokenProtoRequest,
    FIELD(1, Jwt, text)
    FIELD(2, RefreshToken, text))

MESSAGE(GenerateJwtFromRefreshTokenProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, Jwt, text)
    FIELD(3, ErrorDetails, text)
    FIELD(4, ErrorType, u32)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool)
    FIELD(53, RefreshToken, text))

// Log and attribution

MESSAGE(LogProtoRequest,
    FIELD(1, SessionId, text)
    FIELD(2, Type, i32) // LogTypeEnum
    FIELD(3, Message, text)
    FIELD(4, AppVersion, text)
    FIELD(5, DeviceModel, text)
    FIELD(6, DeviceType, i32)
    FIELD(7, DeviceUniqueIdentifier, text)
    FIELD(8, OperatingSystem, text)
    FIELD(9, ActionExecuteTime, span)
    FIELD(10, Name, text))

MESSAGE(LogProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(TrackAttributionsProtoRequest,
    FIELD(1, Attributions, map<string, string>))

MESSAGE(TrackAttributionsProtoResponse,
    RESPONSE_HEADER)

// Messages of the realtime channel

MESSAGE(RealtimeMessageProto,
    FIELD(1, Command, i32)
    FIELD(2, TileX, i32)
    FIELD(3, TileY, i32)
    FIELD(4, MessageId, i32)
    FIELD(5, SourceType, i32)) // ImperialBuildingTypeEnum

// Versions of the content bundles

MESSAGE(RetrieveAssetsVersionProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UiAssetsVersion, text)
    FIELD(5, ModelsAssetsVersion, text)
    FIELD(6, MappingAssetsVersion, text)
    FIELD(7, SoundAssetsVersion, text)
    FIELD(8, TextAssetsVersion, text)
    FIELD(9, Environment, text)
    FIELD(10, TutorialAssetsVersion, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Lumora cards

MESSAGE(LumoraCardProto,
    FIELD(1, Id, text)
    FIELD(2, LastFourDigits, text)
    FIELD(3, CardType, u32) // LumoraCardTypeEnum
    FIELD(4, CreatedAt, date))

MESSAGE(LumoraUserRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, LumoraUserId, text))

MESSAGE(LumoraUserCardsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UserCards, list<LumoraCardProto>))

MESSAGE(RemoveLumoraCardProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedCards, list<LumoraCardProto>))

// Name, inventory and buildings

MESSAGE(PlayerBuildingProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, BaseBuildings, list<BuildingProto>)
    FIELD(5, AlertIcons, list<AlertIconProto>)
    FIELD(6, OutpostProductionAdBoostMultiplier, f64)
    FIELD(7, OutpostProductionAdBoostEndAt, date)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(PlayerInventoryProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, Resources, list<ResourceProto>)
    FIELD(5, MercenaryCards, list<CardProto>)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(PlayerUpdateProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, AlertIcons, list<AlertIconProto>)
    FIELD(5, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(6, UpdatedCardInventory, list<CardProto>)
    FIELD(7, InventoryQueue, list<TransactionProto>)
    FIELD(8, ChangeUsernameCost, list<ResourceProto>)
    FIELD(9, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(10, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(11, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Profile, statistics and crowns

MESSAGE(PlayerProfileProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, NickName, text)
    FIELD(5, Avatar, i32)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(PlayerStatsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, PlayerStats, optional<PlayerStatsProto>))

MESSAGE(PlayerCrownsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, TotalCrowns, i32))

// Vacancies for citizens

MESSAGE(PlayerVacancyProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedCardInventory, list<CardProto>)
    FIELD(6, InventoryQueue, list<TransactionProto>)
    FIELD(7, VacantCost, list<ResourceProto>)
    FIELD(8, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(9, AlertIcons, list<AlertIconProto>)
    FIELD(10, Banners, list<BannerItemProto>)
    FIELD(11, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(12, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(13, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Tutorial

MESSAGE(PlayerTutorialUpdateProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(PlayerTutorialUpdateProtoRequest,
    FIELD(1, TutorialId, text)
    FIELD(2, TutorialCheckpoint, u32))

// Banners and objectives that the player has seen

MESSAGE(UpdateBannerShownProtoRequest,
    FIELD(1, BannerIdsShown, list<string>))

MESSAGE(UpdateBannerShownProtoResponse,
    RESPONSE_HEADER)

MESSAGE(UpdateObjectivesCheckedProtoRequest,
    FIELD(1, ObjectiveTypes, list<u32>)) // AchievementTypeEnum

MESSAGE(UpdateObjectivesCheckedProtoResponse,
    RESPONSE_HEADER)

// Rewards

MESSAGE(RewardsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, Rewards, list<RewardItemProto>)
    FIELD(9, Banners, list<BannerItemProto>)
    FIELD(10, ObjectivesResetAt, optional<date>)
    FIELD(11, ObjectivesActiveAt, date)
    FIELD(12, TotalObjectivePoints, i32)
    FIELD(13, ObjectivePointsRequired, i32)
    FIELD(14, ObjectivesChecked, list<u32>)) // AchievementTypeEnum

// Collecting rewards

MESSAGE(CollectedDailyCrateProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedCardInventory, list<CardProto>)
    FIELD(6, InventoryQueue, list<TransactionProto>)
    FIELD(7, NextAvailableDailyCrateAt, date)
    FIELD(8, UpdatedBonusStack, u32)
    FIELD(9, ResourcesCollected, list<ResourceProto>)
    FIELD(10, CardsCollected, list<CardProto>)
    FIELD(11, AlertIcons, list<AlertIconProto>)
    FIELD(12, NewTroopCard, bool)
    FIELD(13, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(14, Banners, list<BannerItemProto>)
    FIELD(15, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(16, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(17, UpdatedQuests, list<QuestItemProto>)
    FIELD(18, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(CollectTierRewardProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedCardInventory, list<CardProto>)
    FIELD(6, InventoryQueue, list<TransactionProto>)
    FIELD(7, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>)
    FIELD(9, Banners, list<BannerItemProto>)
    FIELD(10, UpdatedDailyRewards, list<RewardItemProto>)
    FIELD(11, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(12, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(13, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(CollectRewardProtoRepsonse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(5, UpdatedCardInventory, list<CardProto>)
    FIELD(6, InventoryQueue, list<TransactionProto>)
    FIELD(7, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>)
    FIELD(9, Banners, list<BannerItemProto>)
    FIELD(10, UpdatedDailyRewards, list<RewardItemProto>)
    FIELD(11, ObjectivesResetAt, optional<date>)
    FIELD(12, ObjectivesActiveAt, date)
    FIELD(13, TotalObjectivePoints, i32)
    FIELD(14, ObjectivePointsRequired, i32)
    FIELD(15, ObjectiveResourceRewards, list<ResourceProto>)
    FIELD(16, ObjectiveItemRewards, list<InventoryItemProto>)
    FIELD(17, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(18, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(19, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(20, UpdatedQuests, list<QuestItemProto>)
    FIELD(21, InventoryEtag, text)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Quests

MESSAGE(QuestsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, Quests, list<QuestItemProto>))

MESSAGE(ClaimQuestRewardProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, InventoryEtag, text))

} // namespace Palvo::inline Communication::inline Protobuf
