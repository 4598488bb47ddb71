/*
 * Ties the operations around a player's account to their routes, from shop, inbox and friends to
 * quests, rewards and Lumora cards. TiePlayerAccountRoutes fills operation members of
 * HttpApiClient; a later call supplies the path values and body fields, and the entry's reader
 * turns the answer into a record or a single value. Friend requests use NewFriend as their reader.
 * Deactivating alerts is wrapped after it has been tied, because the wrapper moves the tied
 * operation out of the member and puts a lambda in its place.
 */
#include "api/records/base/BaseInfo.h"
#include "api/records/events/Achievements.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/inbox/Notifications.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/player/Player.h"
#include "api/records/shop/Ads.h"
#include "api/records/shop/Lumora.h"
#include "api/records/shop/Shop.h"
#include "api/records/social/Friends.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"
#include "protocol/messages/Shop.h"

namespace Palvo {
namespace {

// Reader for Player.Inbox.FriendRequest.Put, which sends IsApproved and may or may not bring back
// a friend. It takes the parsed message and the HTTP reply, as readers do, but needs just the
// message.
Ref<FriendItem> NewFriend(const HandleFriendProtoResponse& response, const HttpResponse&) {
    // The field is tested before it is dereferenced. Without a new friend the result is a default
    // FriendItem, so callers can read its fields without a null check but must look at the
    // contents to see whether somebody was added.
    return response.NewlyAddedFriend ? To<Ref<FriendItem>>(*response.NewlyAddedFriend)
                                     : std::make_shared<FriendItem>();
}

} // namespace

// What the player has around the game: shop, inbox, friends, profile and rewards.
void HttpApiClient::TiePlayerAccountRoutes() {
    // Some readers pick one field, so the caller gets a plain value: Crowns.Get gives TotalCrowns
    // and Lumora.Profile.Get gives LumoraUserId. Others give more than the path suggests:
    // SpecialOffers.Put reads its answer as a whole player. The optional part of Profile.Get
    // starts with a question mark inside the brackets, since notificationId would be the first
    // query parameter and the path must end cleanly without it. Nickname.Put and Avatar.Put carry
    // the new value in the path and name no body field. Their rules differ: the nickname is Paid,
    // the avatar is not.
    ROUTE(Player.Shop.Get, "api/player/shop", {2, 0.2f, WhenSettled}, As<ShopRetrieveProtoResponse>)
    ROUTE(Player.Shop.Items.Put, "api/player/shop/items/{itemId}", Paid(2, 0.2f),
          As<ShopItemPurchaseProtoResponse>)
    ROUTE(Player.Shop.SpecialOffers.Get, "api/player/shop/specialOffers", {4, 0.2f},
          As<SpecialOffersRetrieveProtoResponse>)
    ROUTE(Player.Shop.SpecialOffers.Put, "api/player/shop/specialOffers/{purchaseId}", {2, 0.2f},
          As<PlayerRetrieveProtoResponse>)

    ROUTE(Player.Ad.Post, "api/player/ads/{adType}", Paid(2, 0.2f, WhenSettled),
          As<CreateAdInstanceProtoResponse>, In<CreateAdInstanceProtoRequest>)

    ROUTE(Player.Crowns.Get, "api/player/crowns", {3, 0.4f}, &PlayerCrownsRetrieveProtoResponse::TotalCrowns)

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

    ROUTE(Player.Friends.Get, "api/player/friends", {5, 0.4f}, &FriendsRetrieveProtoResponse::FriendsList)
    ROUTE(Player.Friends.Post, "api/player/friends", Paid(5, 0.4f), As<SendFriendRequestProtoResponse>,
          &SendFriendRequestProtoRequest::RecieverPlayerId)
    ROUTE(Player.Friends.Delete, "api/player/friends/{itemId}", {5, 0.4f}, As<RemoveFriendProtoResponse>)
    ROUTE(Player.Friends.Search.Get, "api/player/friends/search?userName={userName}", {5, 0.4f},
          &SearchForPlayerProtoResponse::PlayerSearchResult)

    ROUTE(Player.Gifts.Put, "api/player/gifts/{giftType}", Paid(3, 0.25f, WhenSettled),
          As<ApplyGiftProtoResponse>)

    ROUTE(Player.Referral.Get, "api/player/referral", {5, 0.4f}, As<ReferralLinkRetrieveProtoResponse>)
    ROUTE(Player.Referral.Put, "api/player/referral?senderUsername={userName}", Paid(5, 0.4f),
          As<CompleteReferralProtoResponse>)

    ROUTE(Player.Profile.Get, "api/player/profile/{userName}[?notificationId={notificationId}]", {3, 0.5f},
          As<PlayerProfileRetrieveProtoRepsonse>)
    ROUTE(Player.Profile.Nickname.Put, "api/player/profile/nickname/{newNickname}", Paid(2),
          As<PlayerUpdateProtoResponse>)
    ROUTE(Player.Profile.Avatar.Put, "api/player/profile/avatar/{newAvatar}", {2},
          As<PlayerUpdateProtoResponse>)

    ROUTE(Player.Banners.ShowAt.Put, "api/player/banners/showAt", {2, 0.5f},
          As<UpdateBannerShownProtoResponse>, &UpdateBannerShownProtoRequest::BannerIdsShown)

    ROUTE(Player.Objectives.Checked.Put, "api/player/objectives/checked", {2, 0.25f, WhenSettled},
          As<UpdateObjectivesCheckedProtoResponse>, &UpdateObjectivesCheckedProtoRequest::ObjectiveTypes)

    ROUTE(Player.Quests.Get, "api/player/quests", {5, 0.5f}, As<QuestsRetrieveProtoResponse>)
    ROUTE(Player.Quests.Put, "api/player/quests/{questType}", Paid(4, 0.2f, WhenSettled),
          As<ClaimQuestRewardProtoResponse>)

    ROUTE(Player.Rewards.Get, "api/player/rewards", {2, 1 / 3.f}, As<RewardsRetrieveProtoResponse>)
    ROUTE(Player.Rewards.Put, "api/player/rewards/{rewardType}?sourceType={rewardSourceType}", Paid(2, 0.2f),
          As<CollectRewardProtoRepsonse>)

    ROUTE(Player.Tutorial.Put, "api/player/tutorial/{tutorialCheckpoint}", {4, 0.25f, WhenSettled},
          As<PlayerTutorialUpdateProtoResponse>)

    ROUTE(Player.Lumora.Profile.Get, "api/player/lumora/profile", {5, 0.4f},
          &LumoraUserRetrieveProtoResponse::LumoraUserId)
    ROUTE(Player.Lumora.Cards.Get, "api/player/lumora/cards/", {3, 0.4f},
          &LumoraUserCardsRetrieveProtoResponse::UserCards)
    ROUTE(Player.Lumora.Cards.Delete, "api/player/lumora/cards/{cardId}", {3, 0.4f},
          As<RemoveLumoraCardProtoResponse>)

    // Without alerts there is nothing to tell the server.
    const auto deactivate = std::make_shared<Operation<void(std::vector<AlertTypeEnum>)>>(
        std::move(Player.Alerts.Deactivate.Put));
    // The tied operation has been moved to shared storage, which the lambda keeps alive for as
    // long as it exists. It must not go through Player.Alerts.Deactivate.Put, as that member now
    // holds this lambda and would call itself. Sharing the pointer also means that a copy of the
    // lambda uses the same operation.
    Player.Alerts.Deactivate.Put = [deactivate](const std::vector<AlertTypeEnum>& alertTypes) {
        // Both branches return a promise, so callers need not treat the empty list as a special
        // case. With two alert types in the list, the tied operation sends both in one request as
        // AlertTypes.
        return alertTypes.empty() ? Promise<>::Resolved() : (*deactivate)(alertTypes);
    };
}

} // namespace Palvo
