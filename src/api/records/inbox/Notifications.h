/*
 * Defines the notifications as plain data in three layers. NotificationBase holds what they share,
 * a payload struct holds the fields of a kind, and NotificationWith joins the two into a named
 * type. Kinds with equal fields share a payload yet stay separate types. RetreiveNotifications
 * then gathers them with one list for each kind, so a reader knows the type from the list and
 * needs no cast.
 */
#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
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
namespace Palvo::inline Api::inline Poco {

// Declarations are enough here because the payloads hold these only through a Ref; code that reads
// their fields must include Inbox.h.
struct SeasonalContestRewardInboxItem;
struct UsernameRejectedInboxItem;
struct VillageLostInboxItem;

// The virtual destructor lets any notification be destroyed through a pointer to this base. The
// payloads have none, so a notification must not be deleted through a pointer to its payload.
struct NotificationBase {
    virtual ~NotificationBase() = default;
    // The derived structs do not set this, so whoever creates a notification must fill it in to
    // match the type.
    NotificationTypeEnum NotificationType{};
    std::string Identifier;
    std::string PlayerId;
    bool IsOfflineNotification = false; // such a notification is not shown
};

// A notification has its payload's fields as its own.
template <class Payload> struct NotificationWith : NotificationBase, Payload { using Data = Payload; };

struct BattleNotificationData {
    std::string RaiderUsername;
    DateTime AttackedAt;
    // The type is qualified because the member has the same name and would otherwise hide it
    // inside the struct.
    Palvo::BattleOutcome BattleOutcome{}; // for the attacker
    std::vector<Resource> ResourcesRaided;
    std::vector<Resource> UpdatedPlayerInventory;
    OrderedMap<std::string, uint32_t> DamagedBuildingIds;
    std::string BattleId;
    Version BattleEngineVersion{0, 0, 0};
    uint32_t RaiderAvatar = 0;
    uint32_t RetaliationStreak = 0;
    std::optional<DateTime> RetaliatedAt;
    int32_t DefenderCrownsGained = 0;
    int32_t AttackerCrownPayout = 0;
    std::vector<InventoryItem> UpdatedInventoryItems;
};
// A struct of its own rather than an alias, so that overloads and templates can tell the kinds
// apart even where payloads are equal.
struct BaseAttackedNotification : NotificationWith<BattleNotificationData> {};

struct FriendNotificationData {
    std::string PlayerUserName;
    uint32_t PlayerAvatar = 0;
    std::string BaseCityName;
    std::string BaseId;
    // A vector here, while FriendRequestInboxItem keeps the place as "x,y" text, so passing it
    // from one to the other takes a conversion.
    Vector2 BaseTileLocation;
    uint32_t BaseParcelId = 0;
    DateTime RequestSentAt;
    // Not optional, unlike in FriendRequestInboxItem, so it cannot be absent for a request that is
    // still open; the notification's type tells the two cases apart.
    DateTime RequestAcceptedAt;
    std::string ItemId;
};
struct FriendRequestReceivedNotification : NotificationWith<FriendNotificationData> {};
struct FriendRequestAcceptedNotification : NotificationWith<FriendNotificationData> {};

struct ReferralCompletedData {
    std::string ReferredUsername;
    uint32_t ReferredAvatar = 0;
    DateTime CompletedAt;
    Resource ReferralReward;
    // A time that may be absent, where ReferralCompletedInboxItem has the plain flag IsCollected.
    std::optional<DateTime> CollectedAt;
};
struct ReferralCompletedNotification : NotificationWith<ReferralCompletedData> {};

struct UsernameRejectedData {
    // Holds the inbox record itself instead of copying its fields, so check the Ref before reading
    // through it. The Poco prefix is needed because the member is named like its type.
    Ref<Poco::UsernameRejectedInboxItem> UsernameRejectedInboxItem;
};
struct UsernameRejectedNotification : NotificationWith<UsernameRejectedData> {};

struct MerchantEventRewardData {
    // Typed as the enumeration here but a bare number in MerchantEventInboxItem, so moving it
    // across takes a cast.
    EventTypeEnum EventType{};
    std::string MerchantName;
    std::vector<Resource> Rewards;
};
struct MerchantEventRewardNotification : NotificationWith<MerchantEventRewardData> {};

struct MerchantEventExpiredData {
    std::string MerchantName;
};
struct MerchantEventExpiredNotification : NotificationWith<MerchantEventExpiredData> {};

// Serves both the invitation and the accepted request, which differ only in the type built on it.
struct EmpireNotificationData {
    std::string EmpireId;
    std::string EmpireName;
    uint32_t EmpireFlagId = 0;
    std::string InviterUsername;
};
struct EmpireInvitedNotification : NotificationWith<EmpireNotificationData> {};
struct EmpireRequestAcceptedNotification : NotificationWith<EmpireNotificationData> {};

struct SharedOutpostData {
    std::string OutpostId;
    std::string Location; // "x,y"
    uint32_t ParcelId = 0;
    OutpostTierLevelEnum Tier{};
    DateTime ExpiresAt;
    std::string SharerUsername;
};
struct SharedOutpostNotification : NotificationWith<SharedOutpostData> {};

struct SeasonalContestRewardData {
    Ref<Poco::SeasonalContestRewardInboxItem> SeasonalContestRewardInboxItem;
};
struct SeasonalContestRewardNotification : NotificationWith<SeasonalContestRewardData> {};

struct VillageLostData {
    Ref<Poco::VillageLostInboxItem> VillageLostInboxItem;
};
struct VillageLostNotification : NotificationWith<VillageLostData> {};

// An empty payload, so that kinds without fields of their own still fit NotificationWith and have
// a Data type.
struct NoNotificationData {};
struct WelcomeToSpellsNotification : NotificationWith<NoNotificationData> {};
struct GettingStartedNotification : NotificationWith<NoNotificationData> {};
struct WelcomeBackNotification : NotificationWith<NoNotificationData> {};

// A new kind needs a list here as well. The order between notifications of different kinds is not
// kept, as each list has only its own.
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

} // namespace Palvo::inline Api::inline Poco
