#include "api/records/Conversions.h"
#include "api/records/Records.h"
#include "core/Log.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Map.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"
#include "protocol/messages/Shop.h"

#include <gtest/gtest.h>

#include <set>

namespace Palvo {
namespace {

template <class Record, class Message> bool IsMadeOfNothing() { return bool(To<Ref<Record>>(Message())); }

TEST(Conversions, AnEmptyAnswerGivesARecordUnlessItsCoreIsMissing) {
#define CONVERSION(Record, Message) {#Record " < " #Message, &IsMadeOfNothing<Record, Message>},
    const std::pair<const char*, bool (*)()> conversions[] = {RECORD_CONVERSIONS(CONVERSION)};
#undef CONVERSION
    std::set<std::string> refused;
    for (const auto& [names, isMade] : conversions) {
        try {
            EXPECT_TRUE(isMade()) << names;
        } catch (const Error&) {
            refused.insert(names);
        } catch (const std::invalid_argument&) { // a cell that is none
            refused.insert(names);
        }
    }
    const std::set<std::string> expected = {
        "BattleBuildingEntryData < BattleBuildingEntryProto",
        "BattleSpellEntryData < BattleSpellEntryProto",
        "BattleStarShipment < EmpireBattleStarShipmentRetrieveProtoResponse",
        "BattleSummoningTreeEntryData < BattleSummoningTreeEntryProto",
        "BattleUnitEntryData < BattleUnitEntryProto",
        "CaptureMapVillageRetrieve < CaptureMapVillageProtoResponse",
        "ClaimCitizenInfo < ClaimCitizenProtoResponse",
        "EmpireInvitedNotification < NotificationDataProto",
        "EmpireRequestAcceptedNotification < NotificationDataProto",
        "EmpireRevoltResponse < CastRevoltVoteProtoResponse",
        "FriendRequestAcceptedNotification < NotificationDataProto",
        "FriendRequestReceivedNotification < NotificationDataProto",
        "GeneratedLootCrateItem < CollectMerchantEventRewardProtoResponse",
        "GettingStartedNotification < NotificationDataProto",
        "ImperialVillageGiftsRetrieve < ImperialVillageGiftsRetrieveProtoResponse",
        "MapVillageRetrieve < MapVillageRetrieveProtoResponse",
        "MerchantEventExpiredNotification < NotificationDataProto",
        "MerchantEventRewardNotification < NotificationDataProto",
        "PrizeWheelTransaction < SpinBattleStarShipmentPrizeWheelProtoResponse",
        "ReferralCompletedNotification < NotificationDataProto",
        "SeasonalContestRewardNotification < NotificationDataProto",
        "SharedOutpostNotification < NotificationDataProto",
        "SummoningTreeDonation < SummoningTreeDonationProtoResponse",
        "UpdateBaseLocationResponse < UpdateBaseLocationProtoResponse",
        "ValidateEmpireEventBattleRetrieve < ValidateEmpireEventBattleProtoResponse",
        "VillageLostNotification < NotificationDataProto",
        "WelcomeBackNotification < NotificationDataProto",
        "WelcomeToSpellsNotification < NotificationDataProto"};
    EXPECT_EQ(refused, expected);
}

TEST(Conversions, KindsGoByNumberBothWays) {
    const InventoryItemProto message{.ItemType = 400, .Count = 2, .ItemsFed = {{999, 3}}};
    const auto item = To<InventoryItem>(message);
    EXPECT_EQ(item.ItemType, InventoryItemTypeEnum(400));
    EXPECT_EQ(item.ItemsFed.At(ItemTypeEnum(999)), 3);
    EXPECT_EQ(To<InventoryItemProto>(item).ItemType, 400u);
    EXPECT_EQ(To<InventoryItemProto>(item).ItemsFed, message.ItemsFed);
    EXPECT_EQ(To<ResourceProto>(To<Resource>(ResourceProto{999, -5, 10})).MaxCapacityValue, 10);
}

TEST(Conversions, TroopFiguresAreSinglePrecisionAndAlwaysHit) {
    TroopUnitProto message{.WaitTime = {{1, TimeSpan(5)}}, .Speed = 1.1, .Level = 4, .CardsRequired = 6};
    const auto troop = To<TroopUnit>(message);
    EXPECT_EQ(troop.Speed, 1.1f);
    EXPECT_EQ(troop.CardsRequiredForUpgrade, 6);
    EXPECT_EQ(troop.DamageClassTypes, std::vector{DamageClassTypeEnum::Hit});
    const auto back = To<TroopUnitProto>(troop);
    EXPECT_EQ(back.Speed, double(1.1f));
    EXPECT_EQ(back.WaitTime, message.WaitTime);
    EXPECT_EQ(back.DamageClassTypes, std::vector{0});
    EXPECT_EQ(back.Level, 0u);
}

// Each of the absurd ones hung the game, or filled its memory or its stack.
TEST(Conversions, AbsurdFiguresAreCutWhereBattlesEnd) {
    ParcelBuildingProto message{.BuildingSize = 100'000};
    message.DefenseTargetRange = {{1, 0}, {2, 40}, {3, 1e9}, {4, NAN}};
    const auto building = To<ParcelBuilding>(message);
    EXPECT_EQ(building.BuildingSize, 32u);
    EXPECT_EQ(building.DefenseTargetRange, (ByLevel<float>{{1, 0}, {2, 40}, {3, 204}, {4, 0}}));
    EXPECT_EQ(To<BattleBuildingStatsData>(BattleBuildingStatsProto{.BuildingSize = 100'000}).BuildingSize,
              32u);
    const auto troop = To<TroopUnit>(TroopUnitProto{
        .Speed = 1e9, .Range = 1e5, .HitSpeed = 1e-9, .TargetDeathExtraWaitTimeMinMilliseconds = -1});
    EXPECT_EQ(troop.Speed, 60);
    EXPECT_EQ(troop.Range, 204);
    EXPECT_EQ(troop.HitSpeed, 0.001f);
    EXPECT_EQ(troop.TargetDeathExtraWaitTimeMinMilliseconds, 0);
    EXPECT_EQ(To<TroopUnit>(TroopUnitProto()).HitSpeed, 0) << "it never hits";
    EXPECT_EQ(To<TroopUnit>(TroopUnitProto{.DoTSpeed = 0.01}).DoTSpeed, 0.01f) << "several times in a step";
}

TEST(Conversions, RequestsCarryWhatTheirArgumentsSay) {
    const auto update = To<UpdateEmpireDetailsProtoRequest>(
        UpdateEmpireArgs{.InviteType = EmpireInviteTypeEnum::Open, .GhLevelRequired = 0});
    EXPECT_EQ(update.InviteType, uint32_t(EmpireInviteTypeEnum::Open));
    EXPECT_EQ(update.GhLevelRequired, 0);
    EXPECT_FALSE(update.Name || update.FlagId || update.Description || update.IsUpdatingDescription);
    EXPECT_EQ(To<CreateEmpireProtoRequest>(CreateEmpireArgs{.EmpireName = "Ours"}).EmpireName, "Ours");
}

TEST(Conversions, ABuildingKeepsWhatItsMessageLacks) {
    ParcelBuildingProto message{.LotId = 33, .BuildingLevel = 7, .DefenseTargetRange = {{1, 20.1}}};
    message.ActivationCost[3];
    message.ResourceProduction[2];
    message.SpellsBlocked[1] = {72};
    const auto building = To<Ref<ParcelBuilding>>(message);
    EXPECT_EQ(building->BuildingLevel, 7u);
    EXPECT_EQ(building->DefenseTargetRange.At(1), 20.1f);
    EXPECT_TRUE(building->ActivationCost.At(3).empty());
    EXPECT_EQ(building->ResourceProduction.At(2), Resource());
    EXPECT_EQ(building->SpellsBlocked.At(1), std::vector{SpellTypeEnum::FreezeSpell});
    EXPECT_FALSE(building->ActiveAt || building->CurrentHealth);
    EXPECT_NE(building->BaseBuildingId, To<Ref<ParcelBuilding>>(message)->BaseBuildingId);

    ParcelRetrieveProtoResponse base{
        .ParcelBuildings = {{}, message}, .DefendersNickName = "", .GreatHallFanfares = {{4, {}}}};
    const auto converted = To<Ref<ParcelBase>>(base);
    EXPECT_EQ(converted->ParcelBuildings.At({1, 1})->BuildingLevel, 7u);
    EXPECT_EQ(converted->ScoutRetrieve->DefendersNickName, "Anonymous");
    EXPECT_EQ(converted->GreatHallLevelUpFanfares.At(4).Level, 4);
    base.ParcelBuildings.push_back(message); // two buildings on one cell
    EXPECT_THROW(To<Ref<ParcelBase>>(base), DuplicateKeyError);
}

TEST(Conversions, AMapEntityFallsBackToNames) {
    const auto outpost = To<Ref<MapEntity>>(BuildingProto{
        .Location = "120,-45", .BuildingLevel = 30, .UserNickName = "", .TieredLoot = {{2, {}}}});
    EXPECT_EQ(outpost->Location, (Vector2{120, -45}));
    EXPECT_EQ(outpost->OutpostTierLevel, OutpostTierLevelEnum::Rare);
    EXPECT_EQ(outpost->UserNickName, "Anonymous");
    EXPECT_TRUE(outpost->TieredLoot.At(2).GeneratedLoot); // of a tier that came without its crate
    const auto outposts = To<Ref<PlayerOutpostsRetrieve>>(
        PlayerOutpostsRetrieveProtoResponse{.PlayerOutposts = {{1, BuildingProto()}, {3, {}}}});
    EXPECT_TRUE(outposts->PlayerOutposts.At(1));
    EXPECT_FALSE(outposts->PlayerOutposts.At(3));
}

TEST(Conversions, ABattleIsReadCellByCell) {
    BattleRetrieveProtoResponse message{
        .BattleInputProto = BattleInputProto{.UnitsAddedDuringBattle = {{.PlacedAt = "12,-3"}},
                                             .TimeToSurrender = 0,
                                             .BattleVersion = "2.3",
                                             .SpellLevelStats = {{71, {}}}}};
    const auto battle = To<Ref<BattleRetrieve>>(message);
    EXPECT_EQ(battle->Input.UnitsAddedDuringBattle.at(0).PlacedAt, GridPosition(12, -3));
    EXPECT_EQ(battle->Input.TimeToSurrender, 0.f);
    EXPECT_TRUE(battle->Input.SpellLevelStats.At(SpellTypeEnum::HealSpell).IsEmpty());
    EXPECT_EQ(battle->BattleEngineVersion, (Version{2, 3}));
    message.BattleInputProto->UnitsAddedDuringBattle[0].PlacedAt = "12;3";
    EXPECT_THROW(To<Ref<BattleRetrieve>>(message), std::invalid_argument);

    const auto missing = To<Ref<BattleRetrieve>>(BattleRetrieveProtoResponse());
    EXPECT_EQ(missing->BattleDuration, 120);
    EXPECT_EQ(missing->BattleEngineVersion, (Version{0, 0, 0}));
    EXPECT_EQ(To<Ref<BattleCreation>>(BattleCreateProtoResponse{.BattleId = ""})->BattleId, "No Battle Id!");
}

TEST(Conversions, RewardsAreSortedByTheirSource) {
    RewardsRetrieveProtoResponse message{
        .Rewards = {
            {.RewardType = 5, .SourceType = 1, .AchievementData = PlayerAchievementProto{.CurrentTier = 2}},
            {.RewardType = 300, .SourceType = 2},
            {.RewardType = 5, .SourceType = 2, .DailyRewardData = DailyRewardDataProto{.Priority = 3}}}};
    const auto rewards = To<Ref<PlayerAchievements>>(message);
    EXPECT_EQ(rewards->CurrentAchievements.At(AchievementTypeEnum(5))->CurrentTier, 2u);
    EXPECT_FALSE(rewards->Rewards.At(RewardTypeEnum(300)));
    EXPECT_EQ(rewards->Rewards.At(RewardTypeEnum(5))->Priority, 3u);

    // A repetition or an empty entry costs nothing of the rest, least of all what is paid already.
    message.Rewards.push_back(message.Rewards[0]);
    message.Rewards.push_back({.RewardType = 6, .SourceType = 1});
    EXPECT_EQ(To<Ref<PlayerAchievements>>(message)->CurrentAchievements.Count(), 1u);
    const auto collected = To<Ref<CollectedReward>>(
        CollectRewardProtoRepsonse{.UpdatedAchievements = {{.AchievementType = 5, .UpdatedValue = 1},
                                                           {.AchievementType = 5, .UpdatedValue = 2}},
                                   .ObjectiveResourceRewards = {{1, 500}}});
    EXPECT_EQ(collected->UpdatedAchievements.At(AchievementTypeEnum(5))->TierValue, 2u);
    EXPECT_EQ(collected->GeneratedLootCrateItem->LootCrateType, ItemTypeEnum::RareLootCrate);
    EXPECT_EQ(collected->GeneratedLootCrateItem->Resources.at(0).ResourceValue, 500);
}

TEST(Conversions, TheSnapshotIsWholeWhateverTheServerLeavesOut) {
    const auto empty = To<Ref<PlayerRetrieve>>(PlayerRetrieveProtoResponse());
    EXPECT_EQ(empty->PlayerInfo->Nickname, "Anonymous");
    EXPECT_EQ(empty->TutorialInfo->TutorialId, "Unassigned");
    EXPECT_TRUE(empty->GreatHallInfo && empty->PlayerSkins && empty->PlayerProduction &&
                empty->PlayerOutposts && empty->PlayerEmpireInfo && empty->MoveBaseData &&
                empty->PlayerResearchInfo->CurrentResearchStat);
    EXPECT_FALSE(empty->LatestNewFeature || empty->PlayerBaseInfo);

    const auto player = To<Ref<PlayerRetrieve>>(PlayerRetrieveProtoResponse{
        .NickName = "",
        .UpdatedPlayerInventory = {{102, 3}, {1, 900}, {102, 5}},
        .TileBuildings = {{.BuildingType = 2, .BuildingSkin = 1},
                          {.BuildingType = 1, .BuildingSkin = 2},
                          {.BuildingType = 1, .BuildingSkin = 4}},
        .AlertIcons = {{.AlertType = 28, .ActiveAt = {DateTime()}, .AlertCount = 2}}});
    EXPECT_EQ(player->PlayerInfo->Nickname, "");
    EXPECT_EQ(player->PlayerSkins->OwnedBuildingSkins,
              (std::vector{BuildingSkinEnum::Jungle, BuildingSkinEnum::SkyIsland}));
    EXPECT_EQ(player->PlayerSkins->CurrentAppliedSkin, BuildingSkinEnum::Alpha);
    EXPECT_EQ(player->AlertIcons.at(0)->AlertCount(), 2u);
    EXPECT_TRUE(player->AlertIcons.at(0)->ActiveAt().empty());
}

TEST(Conversions, PurchasesTellWhatThePlayerHadBefore) {
    const auto purchase =
        To<Ref<ShopItemPurchase>>(ShopItemPurchaseProtoResponse{.OriginalPlayerInventory = {{1, 50}}});
    EXPECT_EQ(purchase->GeneratedLootCrateItem->OriginalPlayerInventory.at(0).ResourceValue, 50);
    const auto prize = To<Ref<ClaimEventPrize>>(ClaimEventPrizeProtoResponse{
        .PrizeRewardsCollected = GeneratedLootCrateItemProto(), .OriginalPlayerInventory = {{1, 60}}});
    EXPECT_EQ(prize->PrizeRewardsCollected->OriginalPlayerInventory.at(0).ResourceValue, 60);

    SpecialOffersRetrieveProtoResponse offers{
        .SpecialOffers = {{.InAppPurchaseType = 1, .IsSubscription = true}, {.InAppPurchaseType = 301}}};
    EXPECT_EQ(To<Ref<SpecialOffersRetrieve>>(offers)
                  ->SpecialOffers.At(InAppPurchaseTypeEnum(1))
                  ->InAppPurchaseProductType,
              InAppPurchaseProductType::Subscription);
    offers.SpecialOffers[1].InAppPurchaseType = 1;
    EXPECT_EQ(To<Ref<SpecialOffersRetrieve>>(offers)->SpecialOffers.Count(), 1u);

    const auto applied =
        To<Ref<AppliedInventoryItem>>(ApplyInventoryItemProtoRepsonse{.AvailableTroopUnits = {{}}});
    EXPECT_TRUE(applied->AvailableTroopUnits);
    EXPECT_FALSE(applied->TrainingTroopUnits);
}

TEST(Conversions, DonationsListResourcesFirst) {
    const auto donations =
        To<Ref<ImperialBuildingDonationsRetrieve>>(ImperialBuildingDonationsRetrieveProtoResponse{
            .ResourcesDonated = {{1, 5}, {2, 6}}, .ItemsDonated = {{51, 7}}});
    ASSERT_EQ(donations->ItemsDonated.size(), 3u);
    EXPECT_EQ(donations->ItemsDonated[2].ItemType, ItemTypeEnum::CrystalHammer);
    EXPECT_EQ(donations->ItemsDonated[2].CurrentValue, 7);
}

TEST(Conversions, ABaseToOpenSaysWhy) {
    const auto opponent = To<Ref<BaseInfo>>(
        MatchmakingOpponentResponse{.Location = "-5,3", .ParcelID = 7, .BaseName = "Ada", .BaseId = "b"});
    EXPECT_EQ(opponent->TileX, uint32_t(-5));
    EXPECT_EQ(opponent->TileY, 3u);
    EXPECT_EQ(opponent->MatchedPlayer, "Ada");
    EXPECT_EQ(opponent->EntryIntent, EntryIntentEnum::Matchmaking);
    const auto attacker =
        To<Ref<BaseInfo>>(BaseRetrieveProtoResponse{.BaseId = "c", .BaseLocation = "12,34"});
    EXPECT_EQ(attacker->TileY, 34u);
    EXPECT_EQ(attacker->EntryIntent, EntryIntentEnum::Retaliation);
}

TEST(Conversions, ANotificationOfAnotherKindIsRefused) {
    NotificationDataProto message{.NotificationType = 6};
    try {
        To<Ref<FriendRequestReceivedNotification>>(message);
        FAIL();
    } catch (const InvalidCastError& error) {
        EXPECT_STREQ(error.what(),
                     "Cannot cast NotificationDataProto to FriendRequestReceivedNotification if "
                     "NotifcationType is not FriendRequestRecieved!");
    }
    const auto accepted = To<Ref<FriendRequestAcceptedNotification>>(message);
    EXPECT_EQ(accepted->PlayerUserName, "Anonymous");
    EXPECT_EQ(accepted->BaseCityName, "Unknown City");
    EXPECT_EQ(accepted->Identifier.size(), 36u);
    EXPECT_NE(accepted->Identifier, accepted->PlayerId);

    message.EmpireDataProto = EmpireNotificationDataProto{.EmpireName = "Ours"};
    const auto invited = To<Ref<EmpireInvitedNotification>>(message);
    EXPECT_EQ(invited->NotificationType, NotificationTypeEnum::EmpireInviteRecieved);
    EXPECT_EQ(invited->Identifier, "");
    EXPECT_EQ(invited->EmpireName, "Ours");

    const auto attacked = To<Ref<BaseAttackedNotification>>(NotificationDataProto{
        .NotificationType = 9,
        .BattleNotificationDataProto =
            BattleNotificationDataProto{.ResourcesRaided = {{1, 5}}, .BattleVersion = "1.4"}});
    EXPECT_EQ(attacked->NotificationType, NotificationTypeEnum::PlayerBaseAttacked);
    EXPECT_EQ(attacked->RaiderUsername, "Anonymous");
    EXPECT_EQ(attacked->ResourcesRaided.at(0).ResourceValue, 5);
    EXPECT_EQ(attacked->BattleEngineVersion, (Version{1, 4}));
}

TEST(Conversions, AMalformedEntryDoesNotHideTheOthers) {
    const auto pending = To<Ref<RetreiveNotifications>>(RetrievePendingPushNotificationsProtoResponse{
        .SharedOutpostNotifications = {
            {.NotificationType = 21},
            {.NotificationType = 21,
             .SharedOutpostDataProto = SharedOutpostNotificationDataProto{.Tier = 30}}}});
    ASSERT_EQ(pending->SharedOutpostNotifications.size(), 1u);
    EXPECT_EQ(pending->SharedOutpostNotifications[0]->Tier, OutpostTierLevelEnum::Rare);

    const auto inbox = To<Ref<Inbox>>(
        InboxRetrieveProtoResponse{.InboxItems = {{.ReferralCompletedInboxItemProto =
                                                       ReferralCompletedInboxItemProto{.ReferredAvatar = 4}}},
                                   .ContinuationToken = ""});
    EXPECT_EQ(inbox->InboxItems.at(0)->ReferralCompletedInboxItem->ReferredAvatar, 4u);
    EXPECT_TRUE(inbox->InboxItems[0]->SentToInboxAt);
    EXPECT_FALSE(inbox->InboxItems[0]->BattleData);
    EXPECT_EQ(inbox->ContinuationToken, "");
}

TEST(Conversions, LeaderboardsKeepTheOrderOfTheirDocument) {
    EXPECT_FALSE(To<Ref<Leaderboard<LeaderboardEntry>>>(LeaderboardDto())->LeaderboardEntries);
    const auto board = To<Ref<Leaderboard<TerritoryWarsLeaderboardEntry>>>(TerritoryWarsLeaderboardDto{
        {{{.Name = "First", .FlagId = 3, .Id = "a", .Crowns = 5, .OwnedLandSize = 9}, {.Crowns = 50}}}});
    ASSERT_EQ(board->LeaderboardEntries->size(), 2u);
    const EmpireLeaderboardEntry& first = board->LeaderboardEntries->front();
    EXPECT_EQ(first.IconId, 3);
    EXPECT_EQ(first.EmpireId, "a");
    EXPECT_EQ(board->LeaderboardEntries->back().CrownCount, 50);
}

} // namespace
} // namespace Palvo
