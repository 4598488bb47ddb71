#pragma once

#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/social/IFriendsProvider.h"

namespace Palvo {

class IFriendRequestAcceptedNotificationHandler;
class ISharingService;
class ITextProvider;
struct IApiClientPlayer;

class FriendsProvider final : public IFriendsProvider, private Store {
public:
    FriendsProvider(IApiClientPlayer& api, ISharingService& sharingService, ITextProvider& textProvider,
                    IFriendRequestAcceptedNotificationHandler& friendRequestAcceptedNotificationHandler,
                    PromiseTimerRunner& timers, LogoutSignal& logoutSignal);

    void Setup(const Friends& friends) override;
    Promise<> Setup() override;
    Promise<Friends> GetFriends() override;
    Promise<> SendReferralLink() override;
    Promise<std::vector<Ref<SearchedPlayerItem>>> SearchForPlayer(const std::string& userName) override;
    Promise<> SendFriendRequest(const std::string& playerId) override;
    Promise<> HandleFriendRequest(const Ref<InboxItem>& inboxItem, bool isApproved) override;
    Promise<Ref<FriendItem>> SearchFriends(const std::string& userName) override;
    Promise<> RemoveFriend(const std::string& itemId) override;

private:
    Promise<Ref<FriendItem>> Answer(const InboxItem& request, bool isApproved); // empty for a no
    void Add(const Ref<FriendItem>& newFriend);
    void Drop(const std::string& itemId);
    void Replace(const Ref<FriendItem>& shown, const FriendItem& known);
    void FindOutMore(const Ref<FriendItem>& added);

    IApiClientPlayer& _api;
    PaidCommand<> _ask{Requests};
    PaidCommand<Ref<FriendItem>> _answer;
    ISharingService& _sharingService;
    ITextProvider& _textProvider;
    Watched<Friends> _friends{OnFriendsChanged, "FriendsProvider.OnFriendsChanged Invoke Failed"};
};

} // namespace Palvo
