#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct FriendItem;
struct InboxItem;
struct SearchedPlayerItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The player's friends, and the ways to find more.
class IFriendsProvider {
public:
    virtual ~IFriendsProvider() = default;
    using Friends = std::vector<Ref<FriendItem>>;

    Event<const Friends&> OnFriendsChanged;
    Event<const Ref<FriendItem>&> OnFriendItemChanged;
    UnderWay Requests; // by the players who are asked to become friends

    virtual void Setup(const Friends& friends) = 0;
    virtual Promise<> Setup() = 0; // asks the server
    virtual Promise<Friends> GetFriends() = 0;
    virtual Promise<> SendReferralLink() = 0; // shares it through the device
    virtual Promise<std::vector<Ref<SearchedPlayerItem>>> SearchForPlayer(const std::string& userName) = 0;
    virtual Promise<> SendFriendRequest(const std::string& playerId) = 0;
    virtual Promise<> HandleFriendRequest(const Ref<InboxItem>& inboxItem, bool isApproved) = 0;
    virtual Promise<Ref<FriendItem>> SearchFriends(const std::string& userName) = 0; // may be empty
    virtual Promise<> RemoveFriend(const std::string& itemId) = 0;
};

} // namespace Palvo
