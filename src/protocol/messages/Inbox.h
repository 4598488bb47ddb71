#pragma once

#include "protocol/Message.h"
#include "protocol/messages/Shared.h"

// Notifications, alert icons and the inbox.
// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// Notifications

MESSAGE(FriendNotificationDataProto,
    FIELD(1, PlayerUserName, text)
    FIELD(2, PlayerAvatar, u32)
    FIELD(3, BaseId, text)
    FIELD(4, BaseTileLocation, text)
    FIELD(5, BaseParcelId, u32)
    FIELD(6, RequestSentAt, date)
    FIELD(7, RequestAcceptedAt, optional<date>)
    FIELD(8, RequestRejectedAt, optional<date>)
    FIELD(9, ItemId, text)
    FIELD(10, BaseCityName, text))

MESSAGE(ReferralCompletedNotificationDataProto,
    FIELD(1, ReferredUsername, text)
    FIELD(2, ReferredAvatar, u32)
    FIELD(3, CompletedAt, date)
    FIELD(4, ReferralReward, optional<ResourceProto>)
    FIELD(5, CollectedAt, optional<date>))

MESSAGE(BattleNotificationDataProto,
    FIELD(1, BattleId, text)
    FIELD(2, DefenderUserName, text)
    FIELD(3, DefenderAvatar, u32)
    FIELD(4, RaiderUserName, text)
    FIELD(5, RaiderAvatar, u32)
    FIELD(6, RaidedAt, date)
    FIELD(7, BattleOutcome, u32)
    FIELD(8, ResourcesRaided, list<ResourceProto>)
    FIELD(9, DefenderCrownsGained, i32)
    FIELD(10, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(11, InventoryQueue, list<TransactionProto>)
    FIELD(12, DamagedBuildingIds, map<string, u32>)
    FIELD(13, TotalBaseDestroyed, f64)
    FIELD(14, RetaliatedAt, optional<date>)
    FIELD(15, RetaliationStreak, u32)
    FIELD(16, BattleVersion, text)
    FIELD(17, AttackerCrownPayout, i32)
    FIELD(18, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(19, IsTroopSummonUpdated, bool)
    FIELD(20, UpdatedSummonedTroops, list<SummonedTroopItemProto>)
    FIELD(21, UpdatedSummonedTroopStatus, u32))

MESSAGE(OutpostRaidedNotificationDataProto,
    FIELD(1, OutpostId, text)
    FIELD(2, RaiderUserName, text)
    FIELD(3, RaiderAvatar, u32)
    FIELD(4, RaidedAt, date)
    FIELD(5, ResourcesRaided, list<ResourceProto>)
    FIELD(6, OutpostCityName, text)
    FIELD(7, ResourceReserve, i32))

MESSAGE(MerchantEventRewardDataProto,
    FIELD(1, EventType, u32) // EventTypeEnum
    FIELD(2, MerchantName, text)
    FIELD(3, ResourceRewards, list<ResourceProto>))

MESSAGE(EmpireNotificationDataProto,
    FIELD(1, EmpireId, text)
    FIELD(2, EmpireName, text)
    FIELD(3, EmpireFlagId, u32)
    FIELD(4, InviterUsername, text)
    FIELD(5, GhLevelRequired, u32))

MESSAGE(SharedOutpostNotificationDataProto,
    FIELD(1, OutpostId, text)
    FIELD(2, Location, text)
    FIELD(3, ParcelId, u32)
    FIELD(4, Tier, u32) // OutpostTierLevelEnum
    FIELD(5, ExpiresAt, date)
    FIELD(6, SharerUsername, text))

MESSAGE(SeasonalContestRewardDataProto,
    FIELD(1, ResourceRewards, list<ResourceProto>)
    FIELD(2, ItemRewards, list<InventoryItemProto>)
    FIELD(3, Placed, i32)
    FIELD(4, IsCashPrize, bool)
    FIELD(5, RewardCode, text)
    FIELD(6, EventType, u32) // EventTypeEnum
    FIELD(7, EventCategory, u32))

MESSAGE(MapVillageCapaturedNotificationDataProto,
    FIELD(1, EmpireId, text)
    FIELD(2, EmpireName, text)
    FIELD(3, EmpireFlagId, u32)
    FIELD(4, CapturedAt, date)
    FIELD(5, CityName, text))

MESSAGE(WelcomeBackGiftNotificationDataProto,
    FIELD(1, ResourceRewards, list<ResourceProto>)
    FIELD(2, ItemRewards, list<InventoryItemProto>))

MESSAGE(TroopSummoningNotificationDataProto,
    FIELD(1, TroopsDonated, map<u32, i32>)
    FIELD(2, UpdatedSummonedTroops, list<SummonedTroopItemProto>)
    FIELD(3, SummonedTroopsActiveAt, date)
    FIELD(4, SummonedTroopsStatus, u32)
    FIELD(5, SummoningCooldownElapsedAt, date)
    FIELD(6, IsSummonRequestFilled, bool)
    FIELD(7, IsSummonRequestRemoved, bool)
    FIELD(8, MemberName, text))

MESSAGE(NotificationDataProto,
    FIELD(1, NotificationType, u32) // NotificationTypeEnum
    FIELD(2, Identifier, text)
    FIELD(3, PlayerId, text)
    FIELD(4, RaiderUserName, text)
    FIELD(5, RaidedAt, date)
    FIELD(6, Outcome, u32)
    FIELD(7, ResourcesRaided, list<ResourceProto>)
    FIELD(8, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, DamagedBuildingIds, unique_map<string, u32>)
    FIELD(11, OutpostCityName, text)
    FIELD(12, ResourceReserve, i32)
    FIELD(13, OutpostId, text)
    FIELD(14, TotalBaseDestroyed, f32)
    FIELD(15, FriendNotificationDataProto, optional<Protobuf::FriendNotificationDataProto>)
    FIELD(16, DefenderCrownsGained, i32)
    FIELD(17, ReferralCompletedDataProto, optional<ReferralCompletedNotificationDataProto>)
    FIELD(18, BattleNotificationDataProto, optional<Protobuf::BattleNotificationDataProto>)
    FIELD(19, OutpostRaidedNotificationDataProto, optional<Protobuf::OutpostRaidedNotificationDataProto>)
    FIELD(20, UsernameRejectedDataProto, optional<Protobuf::UsernameRejectedDataProto>)
    FIELD(21, MerchantEventRewardDataProto, optional<Protobuf::MerchantEventRewardDataProto>)
    FIELD(22, EmpireDataProto, optional<EmpireNotificationDataProto>)
    FIELD(23, SharedOutpostDataProto, optional<SharedOutpostNotificationDataProto>)
    FIELD(24, SeasonalContestRewardDataProto, optional<Protobuf::SeasonalContestRewardDataProto>)
    FIELD(25, MapVillageCapaturedDataProto, optional<MapVillageCapaturedNotificationDataProto>)
    FIELD(26, WelcomeBackGiftDataProto, optional<WelcomeBackGiftNotificationDataProto>)
    FIELD(27, TroopSummoningDataProto, optional<TroopSummoningNotificationDataProto>))

// Push identifiers, pending notifications and alert icons

MESSAGE(AddNotificationIdentifierProtoRequest,
    FIELD(1, NotificationIdentifier, text))

MESSAGE(AddNotificationIdentifierProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(RemoveNotificationIdentifierProtoRequest,
    FIELD(1, NotificationId, text))

MESSAGE(RemoveNotificationIdentifierProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(RetrievePendingPushNotificationsProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, BaseNotifications, list<NotificationDataProto>)
    FIELD(5, OutpostNotifications, list<NotificationDataProto>)
    FIELD(6, AlertIcons, list<AlertIconProto>)
    FIELD(7, FriendRequestRecievedNotifications, list<NotificationDataProto>)
    FIELD(8, FriendRequestAcceptedNotifications, list<NotificationDataProto>)
    FIELD(9, ReferralCompletedNotifications, list<NotificationDataProto>)
    FIELD(10, UsernameRejectedNotifications, list<NotificationDataProto>)
    FIELD(11, MerchantEventRewardNotifications, list<NotificationDataProto>)
    FIELD(12, MerchantEventExpiredNotifications, list<NotificationDataProto>)
    FIELD(13, EmpireInviteNotifications, list<NotificationDataProto>)
    FIELD(14, EmpireRequestAcceptedNotifications, list<NotificationDataProto>)
    FIELD(15, SharedOutpostNotifications, list<NotificationDataProto>)
    FIELD(16, WelcomeToEmpireNotifications, list<NotificationDataProto>)
    FIELD(17, WelcomeToSpellsNotifications, list<NotificationDataProto>)
    FIELD(18, WelcomeToCrystalHammersNotifications, list<NotificationDataProto>)
    FIELD(19, GettingStartedNotifications, list<NotificationDataProto>)
    FIELD(20, SeasonalContestRewardReceivedNotifications, list<NotificationDataProto>)
    FIELD(21, VillageCapturedNotifications, list<NotificationDataProto>)
    FIELD(22, WelcomeBackGiftNotifications, list<NotificationDataProto>)
    FIELD(23, TroopSummoningUpdateNotifications, list<NotificationDataProto>)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(MarkNotificationAsReadProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>))

MESSAGE(DeactivateAlertIconsProtoRequest,
    FIELD(1, AlertTypes, list<u32>)) // AlertTypeEnum

MESSAGE(DeactivateAlertIconsProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>))

// The inbox and its rewards

MESSAGE(InboxRetrieveProtoRequest,
    FIELD(1, RequestedInboxItemTypes, list<u32>) // NotificationTypeEnum
    FIELD(2, ContinuationToken, text))

MESSAGE(InboxRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, InboxItems, list<InboxItemProto>)
    FIELD(8, ContinuationToken, text)
    FIELD(9, AlertIcons, list<AlertIconProto>)
    FIELD(10, LatestNewFeature, optional<u32>))

MESSAGE(CollectReferralRewardProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, UpdatedCardInventory, list<CardProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, AlertIcons, list<AlertIconProto>)
    FIELD(11, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(12, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(13, UpdatedQuests, list<QuestItemProto>)
    FIELD(14, InventoryEtag, text))

MESSAGE(RemoveFromInboxProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(9, UpdatedCardInventory, list<CardProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, CollectedLoot, optional<GeneratedLootCrateItemProto>)
    FIELD(12, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, InventoryEtag, text))

MESSAGE(InboxItemUpdateProtoRequest,
    FIELD(1, InboxItemIds, list<string>))

MESSAGE(HandleEmpireInviteInboxProtoRequest,
    FIELD(1, IsAccepted, bool))

MESSAGE(HandleEmpireInviteInboxProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>))

MESSAGE(CollectMerchantEventRewardProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, UpdatedCardInventory, list<CardProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, AlertIcons, list<AlertIconProto>)
    FIELD(11, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, CollectedLoot, optional<GeneratedLootCrateItemProto>)
    FIELD(14, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(15, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(16, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(17, UpdatedQuests, list<QuestItemProto>)
    FIELD(18, InventoryEtag, text))

MESSAGE(CollectInboxRewardProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, CollectedLoot, optional<GeneratedLootCrateItemProto>)
    FIELD(16, UpdatedQuests, list<QuestItemProto>)
    FIELD(17, InventoryEtag, text))

// Bases and profiles of other players

MESSAGE(BaseRetrieveProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, RequestUnitCharge, f64)
    FIELD(5, CorrelationId, text)
    FIELD(6, BaseId, text)
    FIELD(7, BaseLocation, text)
    FIELD(8, ParcelId, u32)
    FIELD(9, ParcelBuildings, list<ParcelBuildingProto>)
    FIELD(10, AvailableResources, list<ResourceProto>)
    FIELD(11, CooldownElapsedAt, date)
    FIELD(12, PendingPushNotifications, bool)
    FIELD(13, AlertIcons, list<AlertIconProto>)
    FIELD(15, TotalAvailableCrowns, i32))

MESSAGE(PlayerProfileRetrieveProtoRepsonse,
    RESPONSE_HEADER
    FIELD(7, BaseId, text)
    FIELD(8, BaseTileLocation, text)
    FIELD(9, BaseParcelId, u32)
    FIELD(10, TotalBattles, u32)
    FIELD(11, BattleWinPercentage, f64)
    FIELD(12, Avatar, u32)
    FIELD(13, TotalCrowns, i32)
    FIELD(14, EmpireId, text)
    FIELD(15, EmpireName, text)
    FIELD(16, EmpireFlagId, u32)
    FIELD(17, MemberRank, u32) // EmpireRankTypeEnum
    FIELD(18, PlayerRank, u32) // EmpireRankTypeEnum
    FIELD(19, EmpireRankWeights, map<u32, i32>) // EmpireRankTypeEnum
    FIELD(20, RankRolesGranted, map<u32, list<u32>>) // EmpireRoleTypeEnum
    FIELD(21, TroopCards, list<InventoryItemProto>)
    FIELD(22, CityName, text)
    FIELD(23, GreatHallLevel, u32)
    FIELD(24, GhLevelAvailableAt, date))

} // namespace Palvo::inline Communication::inline Protobuf
