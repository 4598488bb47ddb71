#include "protocol/messages/Inbox.h"

#include "protocol/Describe.h"

// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

MESSAGES(InboxMessages,
    (158, AddNotificationIdentifierProtoRequest)
    (159, AddNotificationIdentifierProtoResponse)
    (160, RemoveNotificationIdentifierProtoRequest)
    (161, RemoveNotificationIdentifierProtoResponse)
    (162, RetrievePendingPushNotificationsProtoResponse)
    (163, MarkNotificationAsReadProtoResponse)
    (165, DeactivateAlertIconsProtoRequest)
    (166, DeactivateAlertIconsProtoResponse)
    (220, NotificationDataProto)
    (221, FriendNotificationDataProto)
    (222, ReferralCompletedNotificationDataProto)
    (223, BattleNotificationDataProto)
    (224, OutpostRaidedNotificationDataProto)
    (226, EmpireNotificationDataProto)
    (227, MerchantEventRewardDataProto)
    (228, SeasonalContestRewardDataProto)
    (229, MapVillageCapaturedNotificationDataProto)
    (230, WelcomeBackGiftNotificationDataProto)
    (231, TroopSummoningNotificationDataProto)
    (238, InboxRetrieveProtoRequest)
    (239, InboxRetrieveProtoResponse)
    (240, BaseRetrieveProtoResponse)
    (241, PlayerProfileRetrieveProtoRepsonse)
    (242, CollectReferralRewardProtoResponse)
    (243, RemoveFromInboxProtoResponse)
    (244, InboxItemUpdateProtoRequest)
    (249, HandleEmpireInviteInboxProtoRequest)
    (250, HandleEmpireInviteInboxProtoResponse)
    (251, CollectMerchantEventRewardProtoResponse)
    (252, CollectInboxRewardProtoResponse)
    (370, SharedOutpostNotificationDataProto))

} // namespace Palvo::inline Communication::inline Protobuf
