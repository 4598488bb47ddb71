#pragma once

#include "protocol/Message.h"
#include "protocol/messages/Shared.h"

// Empires, friends, chat, events and revolts.
// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// The part of an empire in an event

MESSAGE(EventBattleAttemptProto,
    FIELD(1, BattleId, text)
    FIELD(2, ContributedDestructionPercentage, f32)
    FIELD(3, BaseTier, u32))

MESSAGE(EventParticipentProto,
    FIELD(1, Username, text)
    FIELD(2, Avatar, i32)
    FIELD(3, TotalDonationAmount, i32)
    FIELD(4, IsPlayer, bool)
    FIELD(5, BattleAttempts, map<i32, optional<EventBattleAttemptProto>>)
    FIELD(6, Crowns, i32))

MESSAGE(EmpireEventBaseStatsProto,
    FIELD(1, BaseId, text)
    FIELD(2, GhLevel, u32)
    FIELD(3, TotalDestructionPercentage, f32))

MESSAGE(EventBattleReplayProto,
    FIELD(1, Username, text)
    FIELD(2, Avatar, u32)
    FIELD(3, BattleStartAt, date)
    FIELD(4, BattleEndAt, date)
    FIELD(5, ContributedDestructionPercentage, f32)
    FIELD(6, BattleId, text)
    FIELD(7, BaseTier, u32))

MESSAGE(EventDetailsProto,
    FIELD(1, EventId, text)
    FIELD(2, EventType, u32) // EventTypeEnum
    FIELD(3, EventCategory, u32) // EventCategoryTypeEnum
    FIELD(4, StartAt, date)
    FIELD(5, EndAt, date)
    FIELD(6, DonationItemTypeRequired, u32) // ItemTypeEnum
    FIELD(7, DonationChestTiers, map<u32, i32>)
    FIELD(8, PlayerMaxDonation, i32)
    FIELD(9, Participants, list<EventParticipentProto>)
    FIELD(10, TotalDonationAmount, i32)
    FIELD(11, EmpireId, text)
    FIELD(12, EventPrizes, map<u32, map<u32, optional<PrizeCrateItemProto>>>)
    FIELD(13, GhLevelRequired, u32)
    FIELD(14, EmpireName, text)
    FIELD(15, EmpireFlagId, u32)
    FIELD(16, OpponentEmpireId, text)
    FIELD(17, OpponentEmpireName, text)
    FIELD(18, OpponentEmpireFlagId, u32)
    FIELD(19, EmpireBaseProgress, map<u32, optional<EmpireEventBaseStatsProto>>)
    FIELD(20, OpponentBaseProgress, map<u32, optional<EmpireEventBaseStatsProto>>)
    FIELD(21, OpponentEventParticipants, list<EventParticipentProto>)
    FIELD(22, MaxBattleAttempts, i32)
    FIELD(23, EmpireLastBattleEndAt, date)
    FIELD(24, LastBattleAttackingMemberName, text)
    FIELD(25, OpponentLastBattleEndAt, date)
    FIELD(26, LastBattleAttackingOpponentName, text)
    FIELD(27, EmpireTotalDestructionPercentage, f32)
    FIELD(28, OpponentTotalDestructionPercentage, f32)
    FIELD(29, LeadingEmpireId, text)
    FIELD(30, NextAvailableInteraction, date)
    FIELD(31, IsPrizeClaimable, bool)
    FIELD(32, BattleReplays, list<EventBattleReplayProto>)
    FIELD(33, OpponentBattleReplays, list<EventBattleReplayProto>))

// Empires

MESSAGE(EmpireMemberProto,
    FIELD(1, UserName, text)
    FIELD(2, Avatar, u32)
    FIELD(3, EmpireRank, u32) // EmpireRankTypeEnum
    FIELD(4, TotalCrowns, i32)
    FIELD(5, IsPlayer, bool)
    FIELD(6, JoinedAt, date)
    FIELD(7, LastActiveAt, date))

MESSAGE(EmpireProto,
    FIELD(1, EmpireId, text)
    FIELD(2, Name, text)
    FIELD(3, EmpireFlagId, u32)
    FIELD(4, ActiveMembers, list<EmpireMemberProto>)
    FIELD(5, TotalCrowns, i32)
    FIELD(6, MemberCapacity, i32)
    FIELD(7, RankRolesGranted, map<u32, list<u32>>) // EmpireRankTypeEnum, EmpireRoleTypeEnum
    FIELD(8, EmpireRankCapcities, map<u32, u32>) // EmpireRankTypeEnum
    FIELD(9, InviteType, u32) // EmpireInviteTypeEnum
    FIELD(10, RegionState, text)
    FIELD(11, RegionCountry, text)
    FIELD(12, GhLevelRequired, u32)
    FIELD(13, CrownCountRequired, i32)
    FIELD(14, PendingMembers, list<EmpireMemberProto>)
    FIELD(15, ActiveEventId, text)
    FIELD(16, ActiveEventType, u32)
    FIELD(17, ActiveEventStartAt, date)
    FIELD(18, ActiveEventEndAt, date)
    FIELD(19, EmpireRankWeights, map<u32, i32>) // EmpireRankTypeEnum
    FIELD(20, TotalMemberCount, i32)
    FIELD(21, MinGhLevelRequirement, i32)
    FIELD(22, MaxGhLevelRequirement, i32)
    FIELD(23, ValidInviteTypes, list<u32>) // EmpireInviteTypeEnum
    FIELD(24, AvailableEmpireFlags, list<u32>)
    FIELD(25, MinChatMessageLength, i32)
    FIELD(26, MaxChatMessageLength, i32)
    FIELD(27, EmpireEditResourceCost, list<ResourceProto>)
    FIELD(28, Description, text)
    FIELD(29, TotalStrongholdWins, i32)
    FIELD(30, MaxDescriptionLength, i32))

MESSAGE(RevoltVoteItemProto,
    FIELD(1, Username, text)
    FIELD(2, Avatar, u32)
    FIELD(3, IsUpvote, bool))

MESSAGE(RevoltDetailsProto,
    FIELD(1, InactivityTimer, span)
    FIELD(2, TotalVotesRequired, i32)
    FIELD(3, VoteResults, list<RevoltVoteItemProto>)
    FIELD(4, NextEmperorUsername, text)
    FIELD(5, StartAt, date)
    FIELD(6, IsPlayerVoteCasted, bool)
    FIELD(7, CompletedAt, optional<date>)
    FIELD(8, EndAt, date)
    FIELD(9, IsPlayerEligible, bool))

MESSAGE(EmpireRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, Empire, optional<EmpireProto>)
    FIELD(8, PlayerRank, u32) // EmpireRankTypeEnum
    FIELD(9, IsEventEligible, bool)
    FIELD(10, IsPrizeClaimable, bool)
    FIELD(11, ActiveEvent, optional<EventDetailsProto>)
    FIELD(12, ImperialBuildingsUnlocked, list<u32>) // ImperialBuildingTypeEnum
    FIELD(13, AlertIcons, list<AlertIconProto>)
    FIELD(14, ActiveRevolt, optional<RevoltDetailsProto>))

MESSAGE(EmpireSearchProtoItem,
    FIELD(1, EmpireId, text)
    FIELD(2, EmpireName, text)
    FIELD(3, FlagId, u32)
    FIELD(4, InviteType, u32) // EmpireInviteTypeEnum
    FIELD(5, TotalCrowns, i32)
    FIELD(6, MemberCount, i32)
    FIELD(7, MemberCapacity, i32))

MESSAGE(EmpireSearchProtoResponse,
    RESPONSE_HEADER
    FIELD(7, SearchResult, list<EmpireSearchProtoItem>))

MESSAGE(EmpireSettingsProto,
    FIELD(1, MinGhLevelRequired, i32)
    FIELD(2, MaxGhLevelRequired, i32)
    FIELD(3, MinCrownCountRequired, i32)
    FIELD(4, MaxCrownCountRequired, i32)
    FIELD(5, CrownCountIncrementer, i32)
    FIELD(6, CreationCost, list<ResourceProto>)
    FIELD(7, AvailableFlags, list<u32>)
    FIELD(8, ValidInviteTypes, list<u32>) // EmpireInviteTypeEnum
    FIELD(9, RegionType, u32) // EmpireRegionTypeEnum
    FIELD(10, RegionState, text)
    FIELD(11, RegionCountry, text))

MESSAGE(EmpireRecommendationsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, RecommendedEmpires, list<EmpireSearchProtoItem>)
    FIELD(8, EmpireSettings, optional<EmpireSettingsProto>)
    FIELD(9, AlertIcons, list<AlertIconProto>))

MESSAGE(CreateEmpireProtoRequest,
    FIELD(1, EmpireName, text)
    FIELD(2, FlagId, u32)
    FIELD(3, InviteType, u32) // EmpireInviteTypeEnum
    FIELD(4, GhLevelRequired, i32)
    FIELD(5, CrownCountRequired, i32))

MESSAGE(CreateEmpireProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, UpdatedCardInventory, list<CardProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, AlertIcons, list<AlertIconProto>)
    FIELD(11, CreatedEmpire, optional<EmpireProto>)
    FIELD(12, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(13, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(14, InventoryEtag, text))

MESSAGE(UpdateEmpireDetailsProtoRequest,
    FIELD(1, InviteType, optional<u32>) // EmpireInviteTypeEnum
    FIELD(2, FlagId, optional<u32>)
    FIELD(3, Name, text)
    FIELD(4, GhLevelRequired, optional<i32>)
    FIELD(5, CrownCountRequired, optional<i32>)
    FIELD(6, Description, text)
    FIELD(7, IsUpdatingDescription, bool))

MESSAGE(UpdateEmpireDetailsProtoRepsonse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(11, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(12, InventoryEtag, text)
    FIELD(13, UpdatedEmpire, optional<EmpireProto>))

// Members of empires

MESSAGE(RemoveEmpireMemberProtoResponse,
    RESPONSE_HEADER
    FIELD(7, Empire, optional<EmpireProto>)
    FIELD(8, ActiveRevolt, optional<RevoltDetailsProto>)
    FIELD(9, AlertIcons, list<AlertIconProto>)
    FIELD(10, IsPlayerSummonRequestRemoved, bool))

MESSAGE(UpdateEmpireMemberProtoRequest,
    FIELD(1, Rank, optional<u32>)) // EmpireRankTypeEnum

MESSAGE(UpdateEmpireMemberProtoRepsonse,
    RESPONSE_HEADER)

MESSAGE(JoinEmpireProtoResponse,
    RESPONSE_HEADER
    FIELD(7, Empire, optional<EmpireProto>)
    FIELD(8, PlayerRank, u32) // EmpireRankTypeEnum
    FIELD(9, ActiveEvent, optional<EventDetailsProto>)
    FIELD(10, IsEventEligible, bool)
    FIELD(11, IsPrizeClaimable, bool)
    FIELD(12, ImperialBuildingsUnlocked, list<u32>) // ImperialBuildingTypeEnum
    FIELD(13, ActiveRevolt, optional<RevoltDetailsProto>))

MESSAGE(EmpirePlayerInviteProtoResponse,
    RESPONSE_HEADER
    FIELD(7, Empire, optional<EmpireProto>))

MESSAGE(AcceptPendingEmpireMemberProtoResponse,
    RESPONSE_HEADER
    FIELD(7, Empire, optional<EmpireProto>))

MESSAGE(RejectPendingEmpireMemberProtoResponse,
    RESPONSE_HEADER
    FIELD(7, Empire, optional<EmpireProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>))

MESSAGE(AcceptEmpireInviteProtoResponse,
    RESPONSE_HEADER
    FIELD(7, Empire, optional<EmpireProto>)
    FIELD(8, PlayerRank, u32) // EmpireRankTypeEnum
    FIELD(11, ActiveEvent, optional<EventDetailsProto>)
    FIELD(12, IsEventEligible, bool)
    FIELD(13, IsPrizeClaimable, bool)
    FIELD(14, ImperialBuildingsUnlocked, list<u32>) // ImperialBuildingTypeEnum
    FIELD(15, ActiveRevolt, optional<RevoltDetailsProto>))

// Revolts

MESSAGE(CastRevoltVoteProtoRequest,
    FIELD(1, IsUpvote, bool))

MESSAGE(CastRevoltVoteProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedRevolt, optional<RevoltDetailsProto>)
    FIELD(9, UpdatedActiveMembers, list<EmpireMemberProto>)
    FIELD(10, TotalCrowns, i32))

// Chat and scout messages

MESSAGE(EmpireChatMessagesRetrieveProtoRequest,
    FIELD(1, StartingMessageId, i32)
    FIELD(2, EndingMessageId, i32))

MESSAGE(EmpireChatMessagesRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, ChatMessages, list<ChatMessageItemProto>)
    FIELD(8, IsAllMessagesLoaded, bool))

MESSAGE(TopEmpireChatMessagesRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, TopMessages, list<ChatMessageItemProto>)
    FIELD(8, TopMessageId, i32)
    FIELD(9, IsAllMessagesLoaded, bool)
    FIELD(10, TopScoutMessages, list<ChatMessageItemProto>)
    FIELD(11, TopScoutMessageId, i32)
    FIELD(12, IsAllScoutMessagesLoaded, bool)
    FIELD(13, TopSummoningLedger, list<SummoningLedgerItemProto>)
    FIELD(14, IsSummoningLedgerFullyLoaded, bool)
    FIELD(15, AlertIcons, list<AlertIconProto>)
    FIELD(16, TopSummoningLedgerEntryId, i32)
    FIELD(17, TopSummoningMessages, list<ChatMessageItemProto>))

MESSAGE(AddEmpireChatMessageProtoRequest,
    FIELD(1, Message, text))

MESSAGE(AddEmpireChatMessageProtoResponse,
    RESPONSE_HEADER
    FIELD(7, CreatedMessage, optional<ChatMessageItemProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>))

MESSAGE(EmpireScoutMessagesRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, ScoutMessages, list<ChatMessageItemProto>)
    FIELD(8, IsAllMessagesLoaded, bool))

// Imperial buildings

MESSAGE(ImperialBuildingDonationsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, ResourcesDonated, list<ResourceProto>)
    FIELD(9, ItemsDonated, list<ResourceProto>)
    FIELD(10, Contributions, list<ContributorItemProto>))

MESSAGE(ImperialBuildingDonationProtoRequest,
    FIELD(1, DonationItemType, i32)
    FIELD(2, DonationAmount, i32)
    FIELD(3, IsAdBonusEnabled, bool))

MESSAGE(ImperialBuildingDonationProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(9, Banners, list<BannerItemProto>)
    FIELD(10, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(11, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, ResourceDonations, list<ResourceProto>)
    FIELD(16, ItemDonations, list<ResourceProto>)
    FIELD(17, Contributions, list<ContributorItemProto>)
    FIELD(18, AdInstanceId, text)
    FIELD(19, InventoryEtag, text))

// Map events

MESSAGE(EmpireEventDonationProtoRequest,
    FIELD(1, DonationAmount, i32))

MESSAGE(EmpireEventDonationProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>)
    FIELD(9, Banners, list<BannerItemProto>)
    FIELD(10, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(11, InventoryQueue, list<TransactionProto>)
    FIELD(12, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(13, IsPrizeClaimable, bool)
    FIELD(14, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(15, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(16, InventoryEtag, text)
    FIELD(50, UpdatedCardInventory, list<CardProto>))

MESSAGE(EventsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, EventItems, list<EventItemProto>)
    FIELD(9, HasCardsActivated, bool))

MESSAGE(ActivateEventProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, ActivationExpiresAt, optional<date>)
    FIELD(9, UpdatedEvents, list<EventItemProto>)
    FIELD(10, UpdatedQuests, list<QuestItemProto>))

MESSAGE(EventDetailsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, EventDetails, optional<EventDetailsProto>)
    FIELD(9, IsPrizeClaimable, bool))

MESSAGE(ClaimEventPrizeProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>)
    FIELD(9, Banners, list<BannerItemProto>)
    FIELD(10, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(11, InventoryQueue, list<TransactionProto>)
    FIELD(12, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(13, PrizeRewardsCollected, optional<GeneratedLootCrateItemProto>)
    FIELD(14, NextActiveEvent, optional<EventDetailsProto>)
    FIELD(15, IsPrizeClaimable, bool)
    FIELD(16, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(17, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(18, UpdatedQuests, list<QuestItemProto>)
    FIELD(19, InventoryEtag, text)
    FIELD(50, UpdatedCardInventory, list<CardProto>))

MESSAGE(EventPrizesRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, EventPrizes, map<u32, optional<PrizeCrateItemProto>>))

// Battles of empires in an event

MESSAGE(ValidateEmpireEventBattleProtoRequest,
    FIELD(1, ClientBattleInput, optional<BattleInputProto>)
    FIELD(2, ClientBattleResult, optional<BattleResultProto>)
    FIELD(3, ClientBattleVersion, text))

MESSAGE(ScoutEmpireEventBaseProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, Buildings, list<ParcelBuildingProto>)
    FIELD(9, SummonedTroops, list<SummonedTroopItemProto>))

MESSAGE(CreateEmpireEventBattleProtoRequest,
    FIELD(1, BaseTier, u32))

MESSAGE(CreateEmpireEventBattleProtoResponse,
    RESPONSE_HEADER
    FIELD(7, Buildings, list<ParcelBuildingProto>)
    FIELD(8, TrainingTroopUnits, list<BarrackUnitProto>)
    FIELD(9, AvailableTroopUnits, list<BarrackUnitProto>)
    FIELD(10, BattleCards, list<InventoryItemProto>)
    FIELD(11, TroopStats, map<u32, map<u32, optional<TroopUnitProto>>>)
    FIELD(12, SpellStats, map<u32, map<u32, optional<SpellLevelStatProto>>>)
    FIELD(13, BattleId, text)
    FIELD(14, ExpirationTimer, span)
    FIELD(15, TroopBuffs, map<u32, optional<BattleBuffProto>>)
    FIELD(16, BuildingBuffs, map<u32, optional<BattleBuffProto>>)
    FIELD(17, AlertIcons, list<AlertIconProto>)
    FIELD(18, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(19, Banners, list<BannerItemProto>)
    FIELD(20, SummonedTroops, list<SummonedTroopItemProto>))

MESSAGE(ValidateEmpireEventBattleProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, Banners, list<BannerItemProto>)
    FIELD(11, UpdatedQuests, list<QuestItemProto>)
    FIELD(12, UpdatedEvent, optional<EventDetailsProto>)
    FIELD(13, BattleOutcome, u32)
    FIELD(14, TotalDestructionPercentage, f32)
    FIELD(15, ContributedDestructionPercentage, f32)
    FIELD(16, TrainingTroopUnits, list<BarrackUnitProto>)
    FIELD(17, AvailableTroopUnits, list<BarrackUnitProto>)
    FIELD(18, TroopsLost, map<u32, i32>)
    FIELD(19, BattleStartAt, date)
    FIELD(20, BattleEndAt, date)
    FIELD(21, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(22, InventoryQueue, list<TransactionProto>)
    FIELD(23, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(24, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(25, InventoryEtag, text)
    FIELD(26, IsTroopSummonUpdated, bool)
    FIELD(27, UpdatedSummonedTroops, list<SummonedTroopItemProto>)
    FIELD(28, UpdatedSummonedTroopStatus, u32))

// Star shipments and the prize wheel

MESSAGE(BattleStarShipmentProto,
    FIELD(1, StarCount, i32)
    FIELD(2, StarCapacity, i32)
    FIELD(3, Contributors, list<EventParticipentProto>))

MESSAGE(PrizeWheelItemProto,
    FIELD(1, PrizeId, i32)
    FIELD(2, ResourceRewards, list<ResourceProto>)
    FIELD(3, ItemRewards, list<InventoryItemProto>)
    FIELD(4, SelectionRate, f64))

MESSAGE(EmpireBattleStarShipmentRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, IsShipmentRewardClaimable, bool)
    FIELD(9, CurrentShipment, optional<BattleStarShipmentProto>)
    FIELD(10, PrizeWheel, list<PrizeWheelItemProto>))

MESSAGE(SpinBattleStarShipmentPrizeWheelProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(12, Banners, list<BannerItemProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, SelectedPrizeId, i32)
    FIELD(16, TransactionId, text)
    FIELD(17, MaxSpinAmount, i32)
    FIELD(18, CurrentSpinCount, i32)
    FIELD(19, CurrentShipment, optional<BattleStarShipmentProto>)
    FIELD(20, InventoryEtag, text))

// Friends

MESSAGE(SearchedPlayerProtoItem,
    FIELD(1, UserName, text)
    FIELD(2, Avatar, u32)
    FIELD(3, PlayerId, text)
    FIELD(4, FriendRequestAlreadySent, bool))

MESSAGE(HandleFriendProtoRequest,
    FIELD(1, IsApproved, bool))

MESSAGE(HandleFriendProtoResponse,
    RESPONSE_HEADER
    FIELD(7, NewlyAddedFriend, optional<FriendItemProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>))

MESSAGE(FriendsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, FriendsList, list<FriendItemProto>)
    FIELD(8, AlertIcons, list<AlertIconProto>))

MESSAGE(InitiateFriendRequestProtoResponse,
    RESPONSE_HEADER
    FIELD(7, FriendRequestLink, text))

MESSAGE(CompleteFriendRequestProtoRequest,
    FIELD(1, SenderUserName, text)
    FIELD(2, FriendRequestId, text))

MESSAGE(CompleteFriendRequestProtoResponse,
    RESPONSE_HEADER
    FIELD(7, NewlyAddedFriend, optional<FriendItemProto>))

MESSAGE(SearchForPlayerProtoResponse,
    RESPONSE_HEADER
    FIELD(7, PlayerSearchResult, list<SearchedPlayerProtoItem>)
    FIELD(8, AlertIcons, list<AlertIconProto>))

MESSAGE(SendFriendRequestProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>))

MESSAGE(RemoveFriendProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>))

MESSAGE(SendFriendRequestProtoRequest,
    FIELD(1, RecieverPlayerId, text))

// Referrals and gifts

MESSAGE(ReferralLinkRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, ReferralLink, text)
    FIELD(8, ReferralTextId, text)
    FIELD(9, AlertIcons, list<AlertIconProto>))

MESSAGE(CompleteReferralProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>))

MESSAGE(ApplyGiftProtoResponse,
    RESPONSE_HEADER
    FIELD(7, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(8, UpdatedCardInventory, list<CardProto>)
    FIELD(9, InventoryQueue, list<TransactionProto>)
    FIELD(10, AlertIcons, list<AlertIconProto>)
    FIELD(11, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(12, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(13, InventoryEtag, text))

} // namespace Palvo::inline Communication::inline Protobuf
