#pragma once

#include "api/records/social/Friends.h"
#include "stores/social/IFriendsProvider.h"

#include <algorithm>

namespace Palvo {

// Knows the friends that a test names.
struct FakeFriends : IFriendsProvider {
    Friends All;
    std::string Removed;
    Promise<> Removal;

    void Add(const std::string& name) {
        const auto item = std::make_shared<FriendItem>();
        item->ItemId = "friend of " + name;
        item->UserName = name;
        All.push_back(item);
    }
    Promise<Friends> GetFriends() override { return Promise<Friends>::Resolved(All); }
    Promise<Ref<FriendItem>> SearchFriends(const std::string& userName) override {
        const auto found =
            std::ranges::find(All, userName, [](const Ref<FriendItem>& item) { return item->UserName; });
        return Promise<Ref<FriendItem>>::Resolved(found == All.end() ? Ref<FriendItem>() : *found);
    }
    Promise<> RemoveFriend(const std::string& itemId) override { return Removed += itemId, Removal; }

    void Setup(const Friends&) override {}
    Promise<> Setup() override { return {}; }
    Promise<> SendReferralLink() override { return {}; }
    Promise<std::vector<Ref<SearchedPlayerItem>>> SearchForPlayer(const std::string&) override { return {}; }
    Promise<> SendFriendRequest(const std::string&) override { return {}; }
    Promise<> HandleFriendRequest(const Ref<InboxItem>&, bool) override { return {}; }
};

} // namespace Palvo
