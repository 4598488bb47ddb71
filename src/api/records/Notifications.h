/*
 * Holds notifications as plain data: each kind adds its own fields to a common base, and one
 * answer record gathers them in a separate list per kind. Amounts are held by value, while inbox
 * entries hang on shared references that may be empty. The using directive at the end lets code in
 * Palvo name the records without Api::Poco.
 */
#pragma once

#include "api/records/InventoryItem.h"
#include "api/records/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "core/Vector2.h"
#include "core/Version.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Empires.h"
#include "protocol/enumerations/Notifications.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// What the server notifies the player of, one record a kind.
namespace Palvo::Api::Poco {

// Declared only, as a Ref can be a member while its target is incomplete; code that reads through
// one needs the full definition.
struct SeasonalContestRewardInboxItem;
struct UsernameRejectedInboxItem;
struct VillageLostInboxItem;

// The virtual destructor lets a notification be destroyed through a pointer to this base, and its
// real kind be found by dynamic_cast.
struct NotificationBase {
    virtual ~NotificationBase() = default;
    // No derived struct sets this, so whoever fills a record must keep it in step with the
    // struct's type.
    NotificationTypeEnum NotificationType{};
    std::string Identifier;
    std::string PlayerId;
    bool IsOfflineNotification = false; // such a notification is not shown
};

struct BaseAttackedNotification : NotificationBase {
    std::string RaiderUsername;
    DateTime AttackedAt;
    // The type is qualified because the member bears the same name, which would otherwise change
    // its meaning within the struct.
    Palvo::BattleOutcome BattleOutcome{}; // for the attacker
    std::vector<Resource> ResourcesRaided;
    std::vector<Resource> UpdatedPlayerInventory;
    OrderedMap<std::string, uint32_t> DamagedBuildingIds;
    std::string BattleId;
    Version BattleEngineVersion;
    uint32_t RaiderAvatar = 0;
    uint32_t RetaliationStreak = 0;
    // Empty is a state of its own here, whereas AttackedAt holds some date in any case.
    std::optional<DateTime> RetaliatedAt;
    // Signed, like the payout below, so a loss fits as a negative number.
    int32_t DefenderCrownsGained = 0;
    int32_t AttackerCrownPayout = 0;
    std::vector<InventoryItem> UpdatedInventoryItems;
};

// Differs from FriendRequestAcceptedNotification only in the name of its date, but the two share
// no closer base: a field meant for both must be added twice.
struct FriendRequestReceivedNotification : NotificationBase {
    std::string PlayerUserName;
    uint32_t PlayerAvatar = 0;
    std::string BaseCityName;
    std::string BaseId;
    Vector2 BaseTileLocation;
    uint32_t BaseParcelId = 0;
    DateTime RequestSentAt;
    std::string ItemId;
};

struct FriendRequestAcceptedNotification : NotificationBase {
    std::string PlayerUserName;
    uint32_t PlayerAvatar = 0;
    std::string BaseCityName;
    std::string BaseId;
    Vector2 BaseTileLocation;
    uint32_t BaseParcelId = 0;
    DateTime RequestAcceptedAt;
    std::string ItemId;
};

struct ReferralCompletedNotification : NotificationBase {
    std::string ReferredUsername;
    uint32_t ReferredAvatar = 0;
    DateTime CompletedAt;
    Resource ReferralReward;
    std::optional<DateTime> CollectedAt;
};

struct UsernameRejectedNotification : NotificationBase {
    // May be empty, so test it before reading through it. The entry is shared: a change made
    // through this reference shows wherever else it is held.
    Ref<Poco::UsernameRejectedInboxItem> UsernameRejectedInboxItem;
};

struct MerchantEventRewardNotification : NotificationBase {
    EventTypeEnum EventType{};
    std::string MerchantName;
    std::vector<Resource> Rewards;
};

struct MerchantEventExpiredNotification : NotificationBase {
    std::string MerchantName;
};

struct EmpireInvitedNotification : NotificationBase {
    std::string EmpireId;
    std::string EmpireName;
    uint32_t EmpireFlagId = 0;
    std::string InviterUsername;
};

struct EmpireRequestAcceptedNotification : NotificationBase {
    std::string EmpireId;
    std::string EmpireName;
    uint32_t EmpireFlagId = 0;
    std::string InviterUsername;
};

struct SharedOutpostNotification : NotificationBase {
    std::string OutpostId;
    // Text, unlike the Vector2 of the friend requests, so it must be split at the comma: "12,7" is
    // x 12 and y 7.
    std::string Location; // "x,y"
    uint32_t ParcelId = 0;
    OutpostTierLevelEnum Tier{};
    DateTime ExpiresAt;
    std::string SharerUsername;
};

// Adds nothing to the base, but being a type of its own gives it its own list in
// RetreiveNotifications.
struct WelcomeToSpellsNotification : NotificationBase {};

struct GettingStartedNotification : NotificationBase {};

struct SeasonalContestRewardNotification : NotificationBase {
    Ref<Poco::SeasonalContestRewardInboxItem> SeasonalContestRewardInboxItem;
};

struct VillageLostNotification : NotificationBase {
    Ref<Poco::VillageLostInboxItem> VillageLostInboxItem;
};

struct WelcomeBackNotification : NotificationBase {};

// A new kind needs a list here too. The split keeps no order between kinds, and the base has no
// date to restore one; some kinds, such as EmpireInvitedNotification, have none either.
struct RetreiveNotifications {
    std::vector<Ref<BaseAttackedNotification>> BaseNotifications;
    std::vector<Ref<FriendRequestReceivedNotification>> FriendRequestReceivedNotifications;
    std::vector<Ref<FriendRequestAcceptedNotification>> FriendRequestAcceptedNotifications;
    std::vector<Ref<ReferralCompletedNotification>> ReferralCompletedNotifications;
    std::vector<Ref<UsernameRejectedNotification>> UsernameRejectedNotifications;
    std::vector<Ref<MerchantEventRewardNotification>> MerchantEventRewardNotifications;
    std::vector<Ref<MerchantEventExpiredNotification>> MerchantEventExpiredNotifications;
    std::vector<Ref<EmpireInvitedNotification>> EmpireInvitedNotifications;
    std::vector<Ref<EmpireRequestAcceptedNotification>> EmpireRequestAcceptedNotifications;
    std::vector<Ref<SharedOutpostNotification>> SharedOutpostNotifications;
    std::vector<Ref<WelcomeToSpellsNotification>> WelcomeToSpellsNotifications;
    std::vector<Ref<WelcomeBackNotification>> WelcomeBackNotifications;
    std::vector<Ref<GettingStartedNotification>> GettingStartedNotifications;
    std::vector<Ref<SeasonalContestRewardNotification>> SeasonalContestRewardNotifications;
    std::vector<Ref<VillageLostNotification>> VillageLostNotifications;
};

} // namespace Palvo::Api::Poco

namespace Palvo {
using namespace Api::Poco;
}
