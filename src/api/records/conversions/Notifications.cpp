/*
 * Sorts a player's pending notifications into lists of typed records. The conversion to
 * RetreiveNotifications hands each list of the response to ReadAll, which converts entry by entry
 * through the Convert overload for the record's type and catches what that throws. Most overloads
 * start with ReadHead, which checks the kind and fills the part common to all kinds, and go on to
 * the payload if the kind has one. A missing payload is either covered by placeholder text or
 * demanded through Required.
 */
#include "api/records/inbox/Notifications.h"
#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "api/records/inbox/Inbox.h"
#include "core/Guid.h"
#include "core/Log.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Shared.h"

namespace Palvo::inline Api::inline Poco {
namespace {

// Fills the head without checking the kind. A missing identifier or player id is replaced by a new
// GUID, so converting the same message twice gives two different ids, and such an id matches
// nothing outside the record.
void ReadHead(const NotificationDataProto& message, NotificationBase& record) {
    record.NotificationType = NotificationTypeEnum(message.NotificationType);
    record.Identifier = message.Identifier ? *message.Identifier : NewGuid();
    record.PlayerId = message.PlayerId ? *message.PlayerId : NewGuid();
}

// The same for a record of one kind alone.
void ReadHead(const NotificationDataProto& message, NotificationBase& record, NotificationTypeEnum kind,
              const char* recordName, const char* kindName = "NotifcationType") {
    // Checked before anything is written, so a message of another kind leaves the record as it
    // was. The two names passed in serve only the text of the exception.
    if (NotificationTypeEnum(message.NotificationType) != kind)
        throw InvalidCastError(std::string("Cannot cast NotificationDataProto to ") + recordName + " if " +
                               kindName + " is not " + ToString(kind) + "!");
    ReadHead(message, record);
}

// Shared by the two empire kinds. The caller's kind is stamped on the record whatever type the
// message states, and missing ids are left to Assign instead of being replaced by new GUIDs as in
// ReadHead. Callers pass the same object as both record and empire, once for its head and once for
// its empire data.
void ReadEmpire(const NotificationDataProto& message, NotificationTypeEnum kind, NotificationBase& record,
                EmpireNotificationData& empire) {
    record.NotificationType = kind;
    Assign(message.Identifier, record.Identifier);
    Assign(message.PlayerId, record.PlayerId);
    // The empire's data has no placeholder. Should this throw, the head is already written, but
    // ReadAll never appends the record.
    Copy(Required(message.EmpireDataProto, "EmpireDataProto"), empire);
}

void ReadFriend(const NotificationDataProto& message, FriendNotificationData& record) {
    // The placeholders depend on the payload as a whole: if it is present but lacks a name, they
    // are not used.
    if (message.FriendNotificationDataProto) {
        Copy(*message.FriendNotificationDataProto, record);
    } else {
        record.PlayerUserName = "Anonymous";
        record.BaseCityName = "Unknown City";
    }
}

} // namespace

// Accepts a message of any kind: ReadHead without a kind copies the type it finds, and the line
// after it overwrites that with PlayerBaseAttacked. Swapping the two would let the message's type
// win.
void Convert(const NotificationDataProto& message, BaseAttackedNotification& record) {
    ReadHead(message, record);
    record.NotificationType = NotificationTypeEnum::PlayerBaseAttacked;
    const auto& battle = message.BattleNotificationDataProto;
    // The cast limits Copy to the battle's part of the record, apart from the head that is already
    // filled.
    if (battle)
        Copy<"RaiderUsername = RaiderUserName, AttackedAt = RaidedAt, BattleEngineVersion = BattleVersion">(
            *battle, static_cast<BattleNotificationData&>(record));
    // Covers a missing battle as well as a battle without a raider's name; the order of the test
    // keeps an absent battle from being dereferenced. A name that is present but empty is kept.
    if (!battle || !battle->RaiderUserName) record.RaiderUsername = "Anonymous";
}

void Convert(const NotificationDataProto& message, FriendRequestReceivedNotification& record) {
    // Throws for any other kind before ReadFriend runs, so the placeholder names can only appear
    // on a genuine friend request.
    ReadHead(message, record, NotificationTypeEnum::FriendRequestRecieved,
             "FriendRequestReceivedNotification");
    ReadFriend(message, record);
}

void Convert(const NotificationDataProto& message, FriendRequestAcceptedNotification& record) {
    ReadHead(message, record, NotificationTypeEnum::FriendRequestAccepted,
             "FriendRequestAcceptedNotification");
    ReadFriend(message, record);
}

void Convert(const NotificationDataProto& message, ReferralCompletedNotification& record) {
    ReadHead(message, record, NotificationTypeEnum::ReferralCompleted, "ReferralCompletedNotification");
    // Without the payload only the username gets a substitute; the reward stays as the record had
    // it.
    if (message.ReferralCompletedDataProto)
        Copy<"ReferralReward!">(*message.ReferralCompletedDataProto,
                                static_cast<ReferralCompletedData&>(record));
    else
        record.ReferredUsername = "Anonymous";
}

// Takes the type as the message states it, without comparing it to an expected kind, and makes up
// no GUID for an id that is missing.
void Convert(const NotificationDataProto& message, UsernameRejectedNotification& record) {
    record.NotificationType = NotificationTypeEnum(message.NotificationType);
    Assign(message.Identifier, record.Identifier);
    Assign(message.PlayerId, record.PlayerId);
    Assign(message.UsernameRejectedDataProto, record.UsernameRejectedInboxItem);
}

void Convert(const NotificationDataProto& message, MerchantEventRewardNotification& record) {
    ReadHead(message, record, NotificationTypeEnum::MerchantEventRewardRecieved,
             "MerchantEventRewardNotification", "NotificationTypeEnum");
    // The bracketed name marks a missing payload; a payload that merely lacks the merchant's name
    // does not get it.
    if (message.MerchantEventRewardDataProto)
        Copy<"Rewards = ResourceRewards">(*message.MerchantEventRewardDataProto,
                                          static_cast<MerchantEventRewardData&>(record));
    else
        record.MerchantName = "[Merchant Name Missing]";
}

void Convert(const NotificationDataProto& message, MerchantEventExpiredNotification& record) {
    ReadHead(message, record, NotificationTypeEnum::MerchantEventExpired, "MerchantEventExpiredNotification",
             "NotificationTypeEnum");
    // An expired event comes with the same payload type as a reward, but only the merchant's name
    // is taken from it. Rewards it may hold are ignored.
    if (message.MerchantEventRewardDataProto)
        Assign(message.MerchantEventRewardDataProto->MerchantName, record.MerchantName);
    else
        record.MerchantName = "[Merchant Name Missing]";
}

void Convert(const NotificationDataProto& message, EmpireInvitedNotification& record) {
    ReadEmpire(message, NotificationTypeEnum::EmpireInviteRecieved, record, record);
}

void Convert(const NotificationDataProto& message, EmpireRequestAcceptedNotification& record) {
    ReadEmpire(message, NotificationTypeEnum::EmpireRequestAccepted, record, record);
}

void Convert(const NotificationDataProto& message, SharedOutpostNotification& record) {
    ReadHead(message, record, NotificationTypeEnum::SharedOutpost, "SharedOutpostNotification");
    // Demanded rather than replaced by placeholders: without the outpost's data the entry is an
    // error.
    Copy(Required(message.SharedOutpostDataProto, "SharedOutpostDataProto"),
         static_cast<SharedOutpostData&>(record));
}

void Convert(const NotificationDataProto& message, WelcomeToSpellsNotification& record) {
    // No payload is read for this kind, nor for GettingStarted and WelcomeBackGift: the checked
    // head is all that is filled.
    ReadHead(message, record, NotificationTypeEnum::WelcomeToSpells, "WelcomeToSpellsNotification");
}

void Convert(const NotificationDataProto& message, GettingStartedNotification& record) {
    ReadHead(message, record, NotificationTypeEnum::GettingStarted, "GettingStartedNotification");
}

void Convert(const NotificationDataProto& message, SeasonalContestRewardNotification& record) {
    ReadHead(message, record, NotificationTypeEnum::SeasonalContestRewardReceived,
             "SeasonalContestRewardNotification", "NotificationTypeEnum");
    Assign(Required(message.SeasonalContestRewardDataProto, "SeasonalContestRewardDataProto"),
           record.SeasonalContestRewardInboxItem);
}

void Convert(const NotificationDataProto& message, VillageLostNotification& record) {
    // The record speaks of a lost village where the protocol speaks of a captured one; the kind,
    // the payload and the list in the response all go by the protocol's word.
    ReadHead(message, record, NotificationTypeEnum::MapVillageCaptured, "VillageLostNotification");
    Assign(Required(message.MapVillageCapaturedDataProto, "MapVillageCapaturedDataProto"),
           record.VillageLostInboxItem);
}

void Convert(const NotificationDataProto& message, WelcomeBackNotification& record) {
    ReadHead(message, record, NotificationTypeEnum::WelcomeBackGift, "WelcomeBackNotification");
}

namespace {

// Pending notifications come again until they are read: one that is malformed must not hide the others.
template <class T>
void ReadAll(const std::vector<NotificationDataProto>& messages, std::vector<Ref<T>>& records) {
    for (const NotificationDataProto& message : messages) {
        // The try stands inside the loop so that a failure costs a single entry: of three messages
        // whose second one throws, the first and third are still appended, in that order. An
        // exception not derived from std::exception would pass through and end the whole
        // conversion.
        try {
            // The conversion finishes or throws before push_back runs, so a half-filled record
            // never enters the list. Entries already in the list are kept.
            records.push_back(To<Ref<T>>(message));
        } catch (const std::exception& error) {
            Log::Exception(error, "RetreiveNotifications");
        }
    }
}

} // namespace

// The element type of each target list picks the Convert overload. For kinds that ReadHead checks,
// an entry that arrives in the wrong list is therefore logged and dropped, not moved to the right
// one.
void Convert(const RetrievePendingPushNotificationsProtoResponse& message, RetreiveNotifications& record) {
    ReadAll(message.BaseNotifications, record.BaseNotifications);
    ReadAll(message.FriendRequestRecievedNotifications, record.FriendRequestReceivedNotifications);
    ReadAll(message.FriendRequestAcceptedNotifications, record.FriendRequestAcceptedNotifications);
    ReadAll(message.ReferralCompletedNotifications, record.ReferralCompletedNotifications);
    ReadAll(message.UsernameRejectedNotifications, record.UsernameRejectedNotifications);
    ReadAll(message.MerchantEventRewardNotifications, record.MerchantEventRewardNotifications);
    ReadAll(message.MerchantEventExpiredNotifications, record.MerchantEventExpiredNotifications);
    ReadAll(message.EmpireInviteNotifications, record.EmpireInvitedNotifications);
    ReadAll(message.EmpireRequestAcceptedNotifications, record.EmpireRequestAcceptedNotifications);
    ReadAll(message.SharedOutpostNotifications, record.SharedOutpostNotifications);
    ReadAll(message.GettingStartedNotifications, record.GettingStartedNotifications);
    ReadAll(message.WelcomeToSpellsNotifications, record.WelcomeToSpellsNotifications);
    ReadAll(message.SeasonalContestRewardReceivedNotifications, record.SeasonalContestRewardNotifications);
    ReadAll(message.VillageCapturedNotifications, record.VillageLostNotifications);
    ReadAll(message.WelcomeBackGiftNotifications, record.WelcomeBackNotifications);
}

} // namespace Palvo::inline Api::inline Poco
