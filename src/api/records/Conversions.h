#pragma once

#include "api/records/Convert.h"

// clang-format off

// Which record is made of which message. Where a record has several, each fills what it knows.
#define RECORD_CONVERSIONS(DO) \
    /* Figures */ \
    DO(Resource, ResourceProto) \
    DO(ResourceTransaction, TransactionProto) \
    DO(InventoryItem, InventoryItemProto) \
    DO(ResourceBoostItem, ResourceBoostItemProto) \
    DO(TroopUnit, TroopUnitProto) \
    DO(SpellLevelStat, SpellLevelStatProto) \
    DO(BattleBuff, BattleBuffProto) \
    /* Loot */ \
    DO(GeneratedLootCrateItem, GeneratedLootCrateItemProto) \
    DO(GeneratedLootCrateItem, CollectRewardProtoRepsonse) \
    DO(GeneratedLootCrateItem, CollectMerchantEventRewardProtoResponse) \
    DO(LootCrateSettings, LootCrateSettingsProto) \
    DO(LootCrateLevelSettings, LootCrateLevelSettingsProto) \
    DO(LootCrateTypeSettings, LootCrateTypeSettingsProto) \
    DO(LootRateItem, LootRateItemProto) \
    DO(LootRateCardType, LootRateItemProto) \
    DO(LootcrateResourceCollection, CollectResourceProtoResponse) \
    DO(PrizeCrateItem, PrizeCrateItemProto) \
    DO(RarityItemCard, RarityCardItemProto) \
    DO(ContestPrizeItem, ContestPrizeItemProto) \
    /* Player */ \
    DO(PalvoJwt, GenerateJwtFromFbProtoResponse) \
    DO(PalvoJwt, GenerateJwtFromGoogleProtoResponse) \
    DO(PalvoJwt, GenerateJwtFromAppleProtoResponse) \
    DO(PalvoJwt, GenerateJwtFromRefreshTokenProtoResponse) \
    DO(Achievement, PlayerAchievementProto) \
    DO(Achievement, UpdatedAchievementProto) \
    DO(PlayerAchievements, RewardsRetrieveProtoResponse) \
    DO(QuestItem, QuestItemProto) \
    DO(QuestsRetrieve, QuestsRetrieveProtoResponse) \
    DO(ClaimQuestRewardResponse, ClaimQuestRewardProtoResponse) \
    DO(BannerItem, BannerItemProto) \
    DO(AchievementUnlockedBannerArgs, AchievementUnlockedBannerProto) \
    DO(PlayerInfo, PlayerRetrieveProtoResponse) \
    DO(PlayerInfo, PlayerUpdateProtoResponse) \
    DO(TutorialInfo, PlayerRetrieveProtoResponse) \
    DO(PlayerSkins, PlayerRetrieveProtoResponse) \
    DO(PlayerProduction, PlayerRetrieveProtoResponse) \
    DO(PlayerResearchInfo, PlayerRetrieveProtoResponse) \
    DO(CollectResourcesProduced, CollectResourcesProducedProtoResponse) \
    DO(AdInstance, CreateAdInstanceProtoResponse) \
    DO(PrizeWheelTransaction, CreateAdInstanceProtoResponse) \
    DO(AdBonusTypeStats, AdBonusTypeStatsProto) \
    DO(NewFeaturePopup, NewFeaturePopupProto) \
    DO(AlertIcon, AlertIconProto) \
    DO(LumoraCard, LumoraCardProto) \
    DO(PlayerRetrieve, PlayerRetrieveProtoResponse) \
    /* Base */ \
    DO(ParcelBuilding, ParcelBuildingProto) \
    DO(ParcelBuildingTypeEntry, ParcelBuildingListItemProto) \
    DO(ParcelBuildingList, ParcelBuildingListProtoResponse) \
    DO(ParcelBuildingUpdateInfo, ParcelBuildingCreateProtoResponse) \
    DO(ParcelBuildingUpdateInfo, ParcelBuildingUpdateProtoResponse) \
    DO(ParcelBuildingUpdateInfo, AppliedRunesParcelBulidingProtoResponse) \
    DO(ParcelBase, ParcelRetrieveProtoResponse) \
    DO(GreatHallLevelFanfare, GreatHallLevelFanfareProto) \
    DO(GreatHallInfo, PlayerRetrieveProtoResponse) \
    DO(MoveBaseData, PlayerRetrieveProtoResponse) \
    DO(BaseSkinSettings, BaseSkinSettingsProto) \
    DO(ClaimCitizenInfo, ClaimCitizenProtoResponse) \
    DO(BulkWallUpdate, BulkWallUpdateProtoResponse) \
    DO(UpdateBaseLocationResponse, UpdateBaseLocationProtoResponse) \
    DO(BuildingCreation, BuildingCreateProtoResponse) \
    /* Map */ \
    DO(MapEntity, BuildingProto) \
    DO(MapEntitySummary, TileEntitySummaryProto) \
    DO(TileRetrieve, TileRetrieveProtoResponse) \
    DO(TileBuildingRetrieve, TileBuildingRetrieveProtoResponse) \
    DO(CreatedMapEntity, BuildingCreateProtoResponse) \
    DO(ParcelMeta, ParcelMetaProto) \
    DO(ParcelMeta, AvailableParcelProto) \
    DO(ParcelHotspotsRetrieve, ParcelHotspotsRetrieveProtoResponse) \
    DO(AvailableParcelsRetrieve, AvailableParcelsRetrieveProtoResponse) \
    DO(TierCrateStats, TierCrateStatsProto) \
    DO(ContributorItem, ContributorItemProto) \
    DO(VillageCaptureCostItem, VillageCaptureCostItemProto) \
    DO(PlayerOutpostsRetrieve, PlayerRetrieveProtoResponse) \
    DO(PlayerOutpostsRetrieve, PlayerOutpostsRetrieveProtoResponse) \
    DO(OutpostTokenDonationTransaction, OutpostTokenDonationProtoResponse) \
    DO(CardDealerRetrieve, GetDealerProtoResponse) \
    DO(CardDealerPurchase, PurchaseDealerProtoResponse) \
    DO(CardPack, CardPackProto) \
    DO(OutlawShopItem, OutlawShopItemProto) \
    DO(OutlawRetrieve, GetOutlawProtoResponse) \
    DO(OutlawPurchase, PurchaseOutlawShopItemProtoResponse) \
    DO(MapVillageRetrieve, MapVillageRetrieveProtoResponse) \
    DO(CaptureMapVillageRetrieve, CaptureMapVillageProtoResponse) \
    DO(ImperialVillageData, ImperialVillageDataProto) \
    DO(ImperialVillageGiftsRetrieve, ImperialVillageGiftsRetrieveProtoResponse) \
    DO(ClaimImperialVillageGiftsData, ClaimImperialVillageGiftsProtoRequest) \
    DO(TradeOffer, ExchangeRateItemProto) \
    DO(ExchangeRates, GetExchangeRatesProtoResponse) \
    DO(TradeTransaction, ApplyExchangeProtoResponse) \
    /* Army */ \
    DO(ResearchStat, ResearchStatProto) \
    DO(StartLabResearch, StartLabResearchProtoResponse) \
    DO(BarrackUnit, BarrackUnitProto) \
    DO(PlayerBarrack, ParcelBuildingProto) \
    DO(Army, PlayerRetrieveProtoResponse) \
    DO(Army, AppliedRunesTroopUnitProtoResponse) \
    DO(Army, InventoryItemsRetrieveProtoResponse) \
    DO(ArmyFormationItem, ArmyFormationItemProto) \
    DO(ArmyFormationsRetrieve, ArmyFormationsRetrieveProtoResponse) \
    DO(TroopSummonRequest, TroopSummonRequestProto) \
    DO(SummonedTroopItem, SummonedTroopItemProto) \
    DO(SummoningTreeRetrieve, SummoningTreeRetrieveProtoResponse) \
    DO(SummoningTreeDonation, SummoningTreeDonationProtoResponse) \
    DO(BattleInputData, BattleInputProto) \
    DO(BattleBuildingStatsData, BattleBuildingStatsProto) \
    DO(BattleBuildingEntryData, BattleBuildingEntryProto) \
    DO(BattleUnitEntryData, BattleUnitEntryProto) \
    DO(BattleSpellEntryData, BattleSpellEntryProto) \
    DO(BattleSummoningTreeEntryData, BattleSummoningTreeEntryProto) \
    DO(SummonedTroopDetailsData, SummonedTroopDetailsProto) \
    DO(BattleCreation, BattleCreateProtoResponse) \
    DO(BattleValidation, BattleValidateProtoResponse) \
    DO(BattleRetrieve, BattleRetrieveProtoResponse) \
    DO(ScoutRetrieve, ParcelRetrieveProtoResponse) \
    /* Inventory and shop */ \
    DO(EagleTempleRetrieve, InventoryItemsRetrieveProtoResponse) \
    DO(EagleTempleExchangeTransaction, TokenExchangeProtoResponse) \
    DO(InventoryItemStats, InventoryItemStatsProto) \
    DO(Inventory, InventoryItemsRetrieveProtoResponse) \
    DO(InventoryRetrieve, InventoryItemsRetrieveProtoResponse) \
    DO(AppliedInventoryItem, ApplyInventoryItemProtoRepsonse) \
    DO(CraftingTransaction, CraftInventoryItemProtoResponse) \
    DO(ShopRetrieve, ShopRetrieveProtoResponse) \
    DO(ShopItem, ShopItemProto) \
    DO(ShopItemPurchase, ShopItemPurchaseProtoResponse) \
    DO(PurchasableItem, PurchasableItemProto) \
    DO(SpecialOffersRetrieve, SpecialOffersRetrieveProtoResponse) \
    DO(SubscriptionItem, SubscriptionItemProto) \
    /* Empires */ \
    DO(EventItem, EventItemProto) \
    DO(EventsRetrieve, EventsRetrieveProtoResponse) \
    DO(EventDetails, EventDetailsProto) \
    DO(EventParticipant, EventParticipentProto) \
    DO(EventBattleAttempt, EventBattleAttemptProto) \
    DO(EventBattleReplay, EventBattleReplayProto) \
    DO(EmpireEventBaseStats, EmpireEventBaseStatsProto) \
    DO(ClaimEventPrize, ClaimEventPrizeProtoResponse) \
    DO(EmpireEventDonationRetrieve, EmpireEventDonationProtoResponse) \
    DO(CreateEmpireEventBattleRetrieve, CreateEmpireEventBattleProtoResponse) \
    DO(ValidateEmpireEventBattleRetrieve, ValidateEmpireEventBattleProtoResponse) \
    DO(ScoutEmpireEventBaseRetrieve, ScoutEmpireEventBaseProtoResponse) \
    DO(RevoltDetails, RevoltDetailsProto) \
    DO(RevoltVoteItem, RevoltVoteItemProto) \
    DO(Empire, EmpireProto) \
    DO(EmpireMember, EmpireMemberProto) \
    DO(EmpireRetrieve, EmpireRetrieveProtoResponse) \
    DO(EmpireRetrieve, JoinEmpireProtoResponse) \
    DO(EmpireRetrieve, AcceptEmpireInviteProtoResponse) \
    DO(EmpireSettings, EmpireSettingsProto) \
    DO(EmpireRecommendationsRetrieve, EmpireRecommendationsRetrieveProtoResponse) \
    DO(EmpireSearchItem, EmpireSearchProtoItem) \
    DO(PlayerEmpireInfo, PlayerRetrieveProtoResponse) \
    DO(EmpireRevoltResponse, CastRevoltVoteProtoResponse) \
    DO(BattleStarShipment, BattleStarShipmentProto) \
    DO(BattleStarShipment, EmpireBattleStarShipmentRetrieveProtoResponse) \
    DO(PrizeWheelItem, PrizeWheelItemProto) \
    DO(PrizeWheelTransaction, SpinBattleStarShipmentPrizeWheelProtoResponse) \
    DO(DonationItem, ResourceProto) \
    DO(ImperialBuildingDonationsRetrieve, ImperialBuildingDonationsRetrieveProtoResponse) \
    DO(ImperialBuildingDonation, ImperialBuildingDonationProtoResponse) \
    /* Social */ \
    DO(FriendItem, FriendItemProto) \
    DO(FriendsRetrieve, FriendsRetrieveProtoResponse) \
    DO(SearchedPlayerItem, SearchedPlayerProtoItem) \
    DO(InitiateFriendRequest, InitiateFriendRequestProtoResponse) \
    DO(ReferralLinkRetrieve, ReferralLinkRetrieveProtoResponse) \
    DO(ChatMessageItem, ChatMessageItemProto) \
    DO(ChatMessagesRetrieve, EmpireChatMessagesRetrieveProtoResponse) \
    DO(ChatMessagesRetrieve, TopEmpireChatMessagesRetrieveProtoResponse) \
    DO(ScoutMessagesRetrieve, EmpireScoutMessagesRetrieveProtoResponse) \
    DO(ScoutMessagesRetrieve, TopEmpireChatMessagesRetrieveProtoResponse) \
    DO(TopChatMessagesRetrieve, TopEmpireChatMessagesRetrieveProtoResponse) \
    DO(EmpireSummoningLedgerRetrieve, EmpireSummoningLedgerRetrieveProtoResponse) \
    DO(EmpireSummoningLedgerRetrieve, TopEmpireChatMessagesRetrieveProtoResponse) \
    DO(BaseInfo, MatchmakingOpponentResponse) \
    DO(BaseInfo, BaseRetrieveProtoResponse) \
    DO(ProfileStats, PlayerProfileRetrieveProtoRepsonse) \
    /* Inbox */ \
    DO(Inbox, InboxRetrieveProtoResponse) \
    DO(InboxItem, InboxItemProto) \
    DO(BattleInboxItem, BattleInboxItemProto) \
    DO(FriendRequestInboxItem, FriendRequestInboxItemProto) \
    DO(AllianceRequestInboxItem, AllianceRequestInboxItemProto) \
    DO(NewFeatureInboxItem, NewFeatureInboxItemProto) \
    DO(ReferralCompletedInboxItem, ReferralCompletedInboxItemProto) \
    DO(UsernameRejectedInboxItem, UsernameRejectedDataProto) \
    DO(MerchantEventInboxItem, MerchantEventInboxItemProto) \
    DO(EmpireInboxItem, EmpireInboxItemProto) \
    DO(SharedOutpostInboxItem, SharedOutpostInboxItemProto) \
    DO(SeasonalContestRewardInboxItem, SeasonalContestRewardItemProto) \
    DO(SeasonalContestRewardInboxItem, SeasonalContestRewardDataProto) \
    DO(VillageLostInboxItem, MapVillageCapturedInboxItemProto) \
    DO(VillageLostInboxItem, MapVillageCapaturedNotificationDataProto) \
    DO(WelcomeBackInboxItem, WelcomeBackGiftInboxItemProto) \
    DO(RemoveFromInboxData, RemoveFromInboxProtoResponse) \
    DO(CollectInboxRewardResponse, CollectInboxRewardProtoResponse) \
    DO(CollectedReward, CollectRewardProtoRepsonse) \
    /* Notifications */ \
    DO(BaseAttackedNotification, NotificationDataProto) \
    DO(FriendRequestReceivedNotification, NotificationDataProto) \
    DO(FriendRequestAcceptedNotification, NotificationDataProto) \
    DO(ReferralCompletedNotification, NotificationDataProto) \
    DO(UsernameRejectedNotification, NotificationDataProto) \
    DO(MerchantEventRewardNotification, NotificationDataProto) \
    DO(MerchantEventExpiredNotification, NotificationDataProto) \
    DO(EmpireInvitedNotification, NotificationDataProto) \
    DO(EmpireRequestAcceptedNotification, NotificationDataProto) \
    DO(SharedOutpostNotification, NotificationDataProto) \
    DO(WelcomeToSpellsNotification, NotificationDataProto) \
    DO(GettingStartedNotification, NotificationDataProto) \
    DO(SeasonalContestRewardNotification, NotificationDataProto) \
    DO(VillageLostNotification, NotificationDataProto) \
    DO(WelcomeBackNotification, NotificationDataProto) \
    DO(RetreiveNotifications, RetrievePendingPushNotificationsProtoResponse)

// Which record goes into which message, for requests.
#define REQUEST_CONVERSIONS(DO) \
    DO(Resource, ResourceProto) \
    DO(InventoryItem, InventoryItemProto) \
    DO(TroopUnit, TroopUnitProto) \
    DO(SpellLevelStat, SpellLevelStatProto) \
    DO(BattleBuff, BattleBuffProto) \
    DO(BattleBuildingStatsData, BattleBuildingStatsProto) \
    DO(BattleUnitEntryData, BattleUnitEntryProto) \
    DO(BattleSpellEntryData, BattleSpellEntryProto) \
    DO(BattleSummoningTreeEntryData, BattleSummoningTreeEntryProto) \
    DO(SummonedTroopDetailsData, SummonedTroopDetailsProto) \
    DO(ClaimImperialVillageGiftsData, ClaimImperialVillageGiftsProtoRequest) \
    DO(CreateEmpireArgs, CreateEmpireProtoRequest) \
    DO(UpdateEmpireArgs, UpdateEmpireDetailsProtoRequest) \
    DO(UpdateEmpireMemberArgs, UpdateEmpireMemberProtoRequest)

// clang-format on

#define DECLARE_TYPES(Record, Message)                                                                       \
    namespace Palvo::inline Communication::inline Protobuf {                                                 \
    struct Message;                                                                                          \
    }                                                                                                        \
    namespace Palvo::inline Api::inline Poco {                                                               \
    struct Record;                                                                                           \
    }
#define DECLARE_CONVERSION(Record, Message) void Convert(const Message& message, Record& record);
#define DECLARE_REQUEST(Record, Message) void Convert(const Record& record, Message& message);

RECORD_CONVERSIONS(DECLARE_TYPES)
REQUEST_CONVERSIONS(DECLARE_TYPES)
DECLARE_TYPES(DailyRewardData, RewardItemProto)

namespace Palvo::inline Api::inline Poco {
RECORD_CONVERSIONS(DECLARE_CONVERSION)
void Convert(const RewardItemProto& message, Ref<DailyRewardData>& record); // empty if the message has none
REQUEST_CONVERSIONS(DECLARE_REQUEST)
} // namespace Palvo::inline Api::inline Poco

#undef DECLARE_TYPES
#undef DECLARE_CONVERSION
#undef DECLARE_REQUEST
