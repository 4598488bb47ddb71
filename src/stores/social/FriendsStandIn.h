#pragma once

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/social/Friends.h"
#include "stores/Lists.h"
#include "stores/StandIn.h"
#include "stores/social/IFriendsProvider.h"

namespace Palvo {

class FriendsStandIn final : public IFriendsProvider, private Store {
public:
    FriendsStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    void Setup(const Friends& friends) override {
        _friends = friends;
        OnFriendsChanged.Raise(_friends);
        FinishSetup();
    }
    Promise<> Setup() override {
        return Refresh([this] { return _api.Friends.Get(); },
                       [this](const Friends& friends) { Setup(friends); });
    }
    Promise<Friends> GetFriends() override {
        return WhenSetup([this] { return _friends; });
    }
    Promise<Ref<FriendItem>> SearchFriends(const std::string& userName) override {
        return WhenSetup([this, userName] {
            const Ref<FriendItem>* found = FindBy(_friends, &FriendItem::UserName, userName);
            return found ? *found : nullptr;
        });
    }
    Promise<std::vector<Ref<SearchedPlayerItem>>> SearchForPlayer(const std::string& userName) override {
        return _api.Friends.Search.Get(userName);
    }
    Promise<> SendFriendRequest(const std::string& playerId) override { return _api.Friends.Post(playerId); }
    Promise<> SendReferralLink() override { return NotAvailable(); }
    Promise<> HandleFriendRequest(const Ref<InboxItem>&, bool) override { return NotAvailable(); }
    Promise<> RemoveFriend(const std::string&) override { return NotAvailable(); }

private:
    IApiClientPlayer& _api;
    Friends _friends;
};

} // namespace Palvo
