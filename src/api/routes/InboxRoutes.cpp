/*
 * Ties the inbox, notification and alert operations to their routes. Two of them get special
 * handling: the answer to a friend request is read by NewFriend, and the deactivation of alerts is
 * wrapped so that an empty list sends no request. The wrapper takes over the operation that ROUTE
 * has tied and then replaces it, so the two steps must keep their order.
 */
#include "api/records/base/BaseInfo.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/inbox/Notifications.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/social/Friends.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Shared.h"

namespace Palvo {
namespace {

// Reader for Player.Inbox.FriendRequest.Put. When the response names no new friend, the caller
// gets an empty FriendItem instead of null, so a null check does not tell whether a friend was
// added.
Ref<FriendItem> NewFriend(const HandleFriendProtoResponse& response, const HttpResponse&) {
    return response.NewlyAddedFriend ? To<Ref<FriendItem>>(*response.NewlyAddedFriend)
                                     : std::make_shared<FriendItem>();
}

} // namespace

// Inbox.Get and Inbox.Put share one path and are told apart by the verb; each fills its request
// from a record through In. The two Identifier routes also share a path, and both name the
// identifier as a request field, not as part of the path.
void HttpApiClient::TieInboxRoutes() {
    ROUTE(Player.Inbox.Get, "api/player/inbox", {4, 0.1f, WhenSettled}, As<InboxRetrieveProtoResponse>,
          In<InboxRetrieveProtoRequest>)
    ROUTE(Player.Inbox.Delete, "api/player/inbox/{id}", Paid(4, 0.1f, WhenSettled),
          As<RemoveFromInboxProtoResponse>)
    ROUTE(Player.Inbox.Put, "api/player/inbox", {2, 0.2f, WhenSettled}, As<ProtoResponseBase>,
          In<InboxItemUpdateProtoRequest>)
    ROUTE(Player.Inbox.Base.Get, "api/player/inbox/{id}/base", {5, 1 / 3.f, WhenSettled},
          As<BaseRetrieveProtoResponse>)
    ROUTE(Player.Inbox.FriendRequest.Put, "api/player/inbox/friendRequest/{itemId}", Paid(5, 0.4f), NewFriend,
          &HandleFriendProtoRequest::IsApproved)
    ROUTE(Player.Inbox.Referral.Put, "api/player/inbox/referral/{inboxItemId}", Paid(2, 0.2f, WhenSettled),
          As<CollectReferralRewardProtoResponse>)
    ROUTE(Player.Inbox.EmpireInvite.Put, "api/player/inbox/empireInvite/{itemId}", Paid(2, 0.2f, WhenSettled),
          As<HandleEmpireInviteInboxProtoResponse>, &HandleEmpireInviteInboxProtoRequest::IsAccepted)
    ROUTE(Player.Inbox.MerchantEvent.Put, "api/player/inbox/merchantEvent/{itemId}",
          Paid(2, 0.2f, WhenSettled), As<CollectMerchantEventRewardProtoResponse>)
    ROUTE(Player.Inbox.Rewards.Put, "api/player/inbox/rewards/{itemId}", Paid(2, 0.2f, WhenSettled),
          As<CollectInboxRewardProtoResponse>)

    ROUTE(Player.Notifications.Get, "api/player/notifications", {4, 0.2f, WhenSettled},
          As<RetrievePendingPushNotificationsProtoResponse>)
    ROUTE(Player.Notifications.Put, "api/player/notifications/{notificationId}", {4, 0.1f, WhenSettled},
          As<MarkNotificationAsReadProtoResponse>)
    ROUTE(Player.Notifications.Identifier.Put, "api/player/notifications/identifier", {4, 0.2f, WhenSettled},
          As<AddNotificationIdentifierProtoResponse>,
          &AddNotificationIdentifierProtoRequest::NotificationIdentifier)
    ROUTE(Player.Notifications.Identifier.Delete, "api/player/notifications/identifier",
          {4, 0.2f, WhenSettled}, As<RemoveNotificationIdentifierProtoResponse>,
          &RemoveNotificationIdentifierProtoRequest::NotificationId)

    ROUTE(Player.Alerts.Deactivate.Put, "api/player/alerts/deactivate", {4, 0.2f, WhenSettled},
          As<DeactivateAlertIconsProtoResponse>, &DeactivateAlertIconsProtoRequest::AlertTypes)

    // Without alerts there is nothing to tell the server.
    const auto deactivate = std::make_shared<Operation<void(std::vector<AlertTypeEnum>)>>(
        std::move(Player.Alerts.Deactivate.Put));
    // The lambda owns the tied operation through the shared pointer, because the member it came
    // from is overwritten here. Calling the member from inside would run this lambda again,
    // without end.
    Player.Alerts.Deactivate.Put = [deactivate](const std::vector<AlertTypeEnum>& alertTypes) {
        // An empty list gives a promise that is already resolved, so callers can wait on it as
        // usual. A list with one alert goes on to the tied operation.
        return alertTypes.empty() ? Promise<>::Resolved() : (*deactivate)(alertTypes);
    };
}

} // namespace Palvo
