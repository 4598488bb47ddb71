/*
 * Turns server messages about the inbox, collected rewards and opponents' bases into records. An
 * inbox entry has a separate field for each kind of content, and the kinds are converted by the
 * lines that follow it. Rewards keep the inventory that comes with them, and updated achievements
 * are gathered by type. Two different responses fill a BaseInfo: they share the reading of the
 * tile and differ in how much they fill and in the intent they set.
 */
#include "api/records/inbox/Inbox.h"
#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/events/Achievements.h"
#include "api/records/inventory/LootCrates.h"
#include "core/Log.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"

namespace Palvo::inline Api::inline Poco {

// In InboxItem the names on the left are the record's: VillageLostInboxItem, for example, is
// filled from MapVillageCapturedData.
COPY(Inbox, InboxRetrieveProtoResponse)
COPY(
    InboxItem, InboxItemProto,
    "ReferralCompletedInboxItem = ReferralCompletedInboxItemProto, "
    "UsernameRejectedInboxItem = UsernameRejectedDataProto, MerchantEventInboxItem = MerchantEventData, "
    "EmpireInboxItemData = EmpireData, WelcomeBackInboxItemData = WelcomeBackGiftData, "
    "SharedOutpostInboxItem = SharedOutpostData, SeasonalContestRewardInboxItem = SeasonalContestRewardData, "
    "VillageLostInboxItem = MapVillageCapturedData")
COPY(BattleInboxItem, BattleInboxItemProto,
     "DefenderUsername = DefenderUserName, BattleEngineVersion = BattleVersion")
COPY(FriendRequestInboxItem, FriendRequestInboxItemProto)
COPY(AllianceRequestInboxItem, AllianceRequestInboxItemProto)
COPY(NewFeatureInboxItem, NewFeatureInboxItemProto,
     "FeatureTitleDefault = FeatureTitle, FeatureDescriptionDefault = FeatureDescription, "
     "CallToActionType = CallToAction")

void Convert(const ReferralCompletedInboxItemProto& message, ReferralCompletedInboxItem& record) {
    // The copy runs before the check, so the entry keeps its other fields when the reward is
    // missing.
    Copy(message, record);
    // The rest of the page is worth more than this entry's reward.
    if (!message.ReferralReward)
        Log::Exception("A completed referral has no reward", "ReferralCompletedInboxItem");
}

// SeasonalContestRewardInboxItem and VillageLostInboxItem are read from two message types each, so
// a change to their fields concerns both of their lines.
COPY(UsernameRejectedInboxItem, UsernameRejectedDataProto)
COPY(MerchantEventInboxItem, MerchantEventInboxItemProto)
COPY(EmpireInboxItem, EmpireInboxItemProto)
COPY(SharedOutpostInboxItem, SharedOutpostInboxItemProto)
COPY(SeasonalContestRewardInboxItem, SeasonalContestRewardItemProto)
COPY(SeasonalContestRewardInboxItem, SeasonalContestRewardDataProto)
COPY(VillageLostInboxItem, MapVillageCapturedInboxItemProto)
COPY(VillageLostInboxItem, MapVillageCapaturedNotificationDataProto)
COPY(WelcomeBackInboxItem, WelcomeBackGiftInboxItemProto,
     "LootCrateItems = ItemRewards, LootCrateResources = ResourceRewards")

void Convert(const RemoveFromInboxProtoResponse& message, RemoveFromInboxData& record) {
    Copy(message, record);
    // CollectedLoot is empty when the message brought none. Otherwise it needs the inventory from
    // the message around it, once the copy has filled it.
    if (record.CollectedLoot)
        Assign(message.OriginalPlayerInventory, record.CollectedLoot->OriginalPlayerInventory);
}

COPY(CollectInboxRewardResponse, CollectInboxRewardProtoResponse)

void Convert(const CollectRewardProtoRepsonse& message, CollectedReward& record) {
    // GeneratedLootCrateItem is read from this whole message by its own conversion, which sets the
    // crate type to RareLootCrate. The achievements arrive as a list and are kept by type, so the
    // loop files them.
    Copy<"GeneratedLootCrateItem = *, -UpdatedAchievements">(message, record);
    // The server has paid already: of two updates of one achievement the later counts.
    for (const UpdatedAchievementProto& achievement : message.UpdatedAchievements)
        record.UpdatedAchievements.Set(AchievementTypeEnum(achievement.AchievementType),
                                       To<Ref<Achievement>>(achievement));
}

namespace {
void ReadTile(const std::optional<std::string>& location, BaseInfo& record) {
    const auto tile = To<Vector2>(location);
    // The fraction is dropped, so 12.9 gives 12. Going through int32_t keeps a negative tile
    // defined, since a negative float may not be turned straight into an unsigned number: -3
    // becomes 4294967293.
    record.TileX = uint32_t(int32_t(tile.X));
    record.TileY = uint32_t(int32_t(tile.Y));
}
} // namespace

void Convert(const MatchmakingOpponentResponse& message, BaseInfo& record) {
    // IsPlayers, RetaliationEntryOptions and StrongholdWarsOptions keep the values the record had;
    // the tile and the intent are set after the copy.
    Copy<"BaseID = BaseId, -TileX, -TileY, -IsPlayers, -EntryIntent, -RetaliationEntryOptions, "
         "-StrongholdWarsOptions, MatchedEmpireFlagID = MatchedEmpireFlagId, MatchedPlayer = BaseName">(
        message, record);
    ReadTile(message.Location, record);
    record.EntryIntent = EntryIntentEnum::Matchmaking;
}

void Convert(const BaseRetrieveProtoResponse& message, BaseInfo& record) {
    // This response gives just the two ids and the tile. The other fields, apart from EntryIntent,
    // stay as they were in the record.
    Assign(message.BaseId, record.BaseID);
    Assign(message.ParcelId, record.ParcelID);
    ReadTile(message.BaseLocation, record);
    record.EntryIntent = EntryIntentEnum::Retaliation;
}

COPY(ProfileStats, PlayerProfileRetrieveProtoRepsonse)

} // namespace Palvo::inline Api::inline Poco
