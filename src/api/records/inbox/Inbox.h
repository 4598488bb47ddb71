#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "core/Version.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Empires.h"
#include "protocol/enumerations/Items.h"
#include "protocol/enumerations/Notifications.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The inbox, and what collecting a reward gives.
namespace Palvo::inline Api::inline Poco {

struct Achievement;
struct GeneratedLootCrateItem;

// An attack on the player's base.
struct BattleInboxItem {
    std::string BattleId; // to replay
    std::string DefenderUsername;
    uint32_t DefenderAvatar = 0;
    std::string RaiderUserName;
    uint32_t RaiderAvatar = 0;
    DateTime RaidedAt;
    uint32_t BattleOutcome = 0; // the number of the attacker's BattleOutcome
    std::vector<Resource> ResourcesRaided;
    std::optional<DateTime> RetaliatedAt;
    uint32_t RetaliationStreak = 0;
    Version BattleEngineVersion{0, 0, 0};
    int32_t DefenderCrownsGained = 0;
    int32_t AttackerCrownPayout = 0;
};

// A request of friendship, or its acceptance.
struct FriendRequestInboxItem {
    std::string PlayerUserName;
    uint32_t PlayerAvatar = 0;
    std::string BaseCityName;
    std::string BaseId;
    std::string BaseTileLocation; // "x,y"
    uint32_t BaseParcelId = 0;
    DateTime RequestSentAt;
    std::optional<DateTime> RequestAcceptedAt;
};

struct AllianceRequestInboxItem {};

struct NewFeatureInboxItem {
    std::string FeatureTitleDefault; // in the server's own words
    std::string FeatureDescriptionDefault;
    DateTime StartAt;
    DateTime EndAt;
    NewFeatureTypeEnum NewFeatureType{};
    CallToActionTypeEnum CallToActionType{}; // where the entry's button leads
};

struct ReferralCompletedInboxItem {
    std::string ReferredUsername;
    uint32_t ReferredAvatar = 0;
    DateTime CompletedAt;
    Resource ReferralReward;
    bool IsCollected = false;
};

struct UsernameRejectedInboxItem {
    std::string RejectedUsername;
};

struct MerchantEventInboxItem {
    uint32_t EventType = 0;
    std::string MerchantName;
};

// An invitation to an empire, or an accepted request to join one.
struct EmpireInboxItem {
    std::string EmpireId;
    std::string EmpireName;
    uint32_t EmpireFlagId = 0;
    std::string InviterUsername;
    uint32_t GhLevelRequired = 0;
};

// An outpost that another player shares.
struct SharedOutpostInboxItem {
    std::string OutpostId;
    std::string Location; // "x,y"
    uint32_t ParcelId = 0;
    OutpostTierLevelEnum Tier{};
    DateTime ExpiresAt;
    std::string SharerUsername;
};

struct SeasonalContestRewardInboxItem {
    std::vector<Resource> ResourceRewards;
    std::vector<InventoryItem> ItemRewards;
    int32_t Placed = 0;
    bool IsCashPrize = false;
    std::string RewardCode; // worth money: never logged
    EventTypeEnum EventType{};

    // The kind that stands for all: of the first resource, else of the first item.
    ItemTypeEnum RewardItemType() const;
};

// A village that another empire has taken.
struct VillageLostInboxItem {
    std::string EmpireId;
    std::string EmpireName;
    uint32_t EmpireFlagId = 0;
    DateTime CapturedAt;
    std::string CityName;
};

struct WelcomeBackInboxItem {
    std::vector<InventoryItem> LootCrateItems;
    std::vector<Resource> LootCrateResources;
};

// One entry, with the one payload that belongs to its kind.
struct InboxItem {
    NotificationTypeEnum InboxItemType{};
    std::string ItemId;
    Ref<BattleInboxItem> BattleData;
    Ref<FriendRequestInboxItem> FriendRequestData;
    Ref<AllianceRequestInboxItem> AllianceRequestData;
    Ref<NewFeatureInboxItem> NewFeatureData;
    Ref<Poco::ReferralCompletedInboxItem> ReferralCompletedInboxItem;
    Ref<Poco::UsernameRejectedInboxItem> UsernameRejectedInboxItem;
    Ref<Poco::MerchantEventInboxItem> MerchantEventInboxItem;
    Ref<EmpireInboxItem> EmpireInboxItemData;
    Ref<WelcomeBackInboxItem> WelcomeBackInboxItemData;
    Ref<Poco::SharedOutpostInboxItem> SharedOutpostInboxItem;
    Ref<Poco::SeasonalContestRewardInboxItem> SeasonalContestRewardInboxItem;
    Ref<Poco::VillageLostInboxItem> VillageLostInboxItem;
    std::optional<DateTime> PinnedAt;
    std::optional<DateTime> SentToInboxAt;
};

// One page.
struct Inbox {
    std::vector<Ref<InboxItem>> InboxItems;
    std::optional<std::string> ContinuationToken; // for the next page; absent on the last, else perhaps empty
};

struct RemoveFromInboxData {
    Ref<GeneratedLootCrateItem> CollectedLoot; // of entries that hold a gift
};

struct CollectInboxRewardResponse {
    std::vector<Resource> OriginalPlayerInventory; // before the collection
};

// What a reward gave that was not in the inbox.
struct CollectedReward {
    int32_t ObjectivePointsRequired = 0;
    int32_t TotalObjectivePoints = 0;
    DateTime ObjectivesActiveAt;
    std::optional<DateTime> ObjectivesResetAt;
    Ref<Poco::GeneratedLootCrateItem> GeneratedLootCrateItem;
    OrderedMap<AchievementTypeEnum, Ref<Achievement>> UpdatedAchievements;
};

} // namespace Palvo::inline Api::inline Poco
