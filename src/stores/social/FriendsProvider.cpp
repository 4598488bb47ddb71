#include "stores/social/FriendsProvider.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/social/Friends.h"
#include "core/Errors.h"
#include "foundation/PalvoTime.h"
#include "foundation/StringExtensions.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/ISharingService.h"
#include "foundation/contracts/ITextProvider.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "stores/Lists.h"
#include "stores/social/IFriendRequestAcceptedNotificationHandler.h"

namespace Palvo {

FriendsProvider::FriendsProvider(
    IApiClientPlayer& api, ISharingService& sharingService, ITextProvider& textProvider,
    IFriendRequestAcceptedNotificationHandler& friendRequestAcceptedNotificationHandler,
    PromiseTimerRunner& timers, LogoutSignal& logoutSignal)
    : Store(timers), _api(api), _sharingService(sharingService), _textProvider(textProvider) {
    friendRequestAcceptedNotificationHandler.OnFriendRequestAccepted.Subscribe(
        this, [this](const Ref<FriendItem>& newFriend) { Add(newFriend); });
    ForgetSetupAfter(logoutSignal);
}

void FriendsProvider::Setup(const Friends& friends) {
    _friends.Set(friends);
    FinishSetup();
}

Promise<> FriendsProvider::Setup() {
    return Reload([this] { return _api.Friends.Get(); }, [this](const Friends& friends) { Setup(friends); });
}

Promise<FriendsProvider::Friends> FriendsProvider::GetFriends() {
    return WhenSetup([this] { return _friends.Get(); });
}

Promise<Ref<FriendItem>> FriendsProvider::SearchFriends(const std::string& userName) {
    return WhenSetup([this, userName] {
        const Ref<FriendItem>* found = FindBy(_friends.Get(), &FriendItem::UserName, userName);
        return found ? *found : nullptr;
    });
}

void FriendsProvider::Add(const Ref<FriendItem>& newFriend) {
    Friends friends = _friends.Get();
    friends.push_back(newFriend);
    _friends.Set(std::move(friends));
}

void FriendsProvider::Drop(const std::string& itemId) {
    Friends friends = _friends.Get();
    std::erase_if(friends, [&](const Ref<FriendItem>& item) { return item->ItemId == itemId; });
    _friends.Set(std::move(friends));
}

Promise<std::vector<Ref<SearchedPlayerItem>>> FriendsProvider::SearchForPlayer(const std::string& userName) {
    using Players = std::vector<Ref<SearchedPlayerItem>>;
    return _api.Friends.Search.Get(userName).Catch(this, [](const ApiResponseException& error) {
        if (error.ApiErrorType != ErrorTypeEnum::PlayerMetaNotFoundException) throw;
        return Players();
    });
}

Promise<> FriendsProvider::SendFriendRequest(const std::string& playerId) {
    const auto send = [this, playerId] { return _api.Friends.Post(playerId).WithoutValue(); };
    return _ask.Run(this, playerId, send, [this, send] {
        return send().Then(this, [] { return true; }).Catch(this, [](const ApiResponseException& refusal) {
            return refusal.ApiErrorType == ErrorTypeEnum::FriendRequestAlreadySentException;
        });
    });
}

Promise<> FriendsProvider::HandleFriendRequest(const Ref<InboxItem>& inboxItem, bool isApproved) {
    if (inboxItem->InboxItemType != NotificationTypeEnum::FriendRequestRecieved ||
        !inboxItem->FriendRequestData)
        return Promise<>::Rejected(Error("FriendsProvider.HandleFriendRequest: InboxItem is not of type "
                                         "FriendRequestRecieved!"));
    const auto answer = Answer(*inboxItem, isApproved);
    if (!isApproved) return answer.WithoutValue();

    // The new friend shows at once, and leaves again if the server refuses.
    const auto added = std::make_shared<FriendItem>();
    const FriendRequestInboxItem& request = *inboxItem->FriendRequestData;
    added->ItemId = inboxItem->ItemId;
    added->UserName = request.PlayerUserName;
    added->Avatar = int32_t(request.PlayerAvatar);
    added->BaseCityName = request.BaseCityName;
    added->BaseId = request.BaseId;
    added->BaseParcelId = request.BaseParcelId;
    added->BaseTileLocation = StringExtensions::LocationToVector2(request.BaseTileLocation);
    added->FriendRequestAcceptedAt = PalvoTime::UtcNow();
    Add(added);
    return answer
        .Then(this,
              [this, added](const Ref<FriendItem>& confirmed) {
                  if (confirmed->ItemId.empty()) return FindOutMore(added);
                  if (FindBy(_friends.Get(), &FriendItem::ItemId, confirmed->ItemId))
                      return Drop(added->ItemId); // who is a friend already
                  Replace(added, *confirmed);
              })
        .Catch(this, [this, added](const std::exception_ptr& error) {
            Drop(added->ItemId);
            return Promise<>::Rejected(error);
        });
}

void FriendsProvider::Replace(const Ref<FriendItem>& shown, const FriendItem& known) {
    *shown = known;
    RaiseLogged("FriendsProvider.OnFriendItemChanged Invoke Failed", OnFriendItemChanged, shown);
}

// The answer has not told of the friend: until the list does, what the request has told stays.
void FriendsProvider::FindOutMore(const Ref<FriendItem>& added) {
    _api.Friends.Get()
        .Then(this,
              [this, added](const Friends& friends) {
                  if (const auto* found = FindBy(friends, &FriendItem::UserName, added->UserName))
                      Replace(added, **found);
              })
        .Catch(this, [](const std::exception&) {});
}

Promise<Ref<FriendItem>> FriendsProvider::Answer(const InboxItem& request, bool isApproved) {
    using Found = std::optional<Ref<FriendItem>>;
    const auto send = [this, id = request.ItemId, isApproved] {
        return _api.Inbox.FriendRequest.Put(id, isApproved);
    };
    // A request that was answered is there no more. Then the friend tells what the answer was.
    const auto lookForFriend = [this, name = request.FriendRequestData->PlayerUserName, isApproved] {
        return _api.Friends.Get().Then(this, [name, isApproved](const Friends& friends) {
            const Ref<FriendItem>* found = FindBy(friends, &FriendItem::UserName, name);
            return found ? Found(*found) : isApproved ? Found() : Found(nullptr);
        });
    };
    // Whoever sends a refusal again does no harm, unless the player wants the opposite by then.
    const auto findOut = [this, send, lookForFriend, isApproved, isAsked = std::make_shared<bool>()] {
        if (isApproved) return lookForFriend();
        if (std::exchange(*isAsked, true)) return Promise<Found>::Resolved(Found());
        return send()
            .Then(this, [](const Ref<FriendItem>& added) { return Found(added); })
            .Catch(this, [lookForFriend](const ApiResponseException&) { return lookForFriend(); });
    };
    return _answer.Run(this, request.ItemId, send, findOut, isApproved ? "yes" : "no");
}

Promise<> FriendsProvider::RemoveFriend(const std::string& itemId) {
    if (itemId.empty()) return Promise<>::Rejected(Error("FriendsProvider.RemoveFriend: nobody is named"));
    return _api.Friends.Delete(itemId)
        .Catch(this,
               [](const ApiResponseException& error) {
                   if (error.ApiErrorType != ErrorTypeEnum::FriendNotFoundException) throw;
               })
        .Then(this, [this, itemId] { Drop(itemId); });
}

Promise<> FriendsProvider::SendReferralLink() {
    return _api.Referral.Get().Then(this, [this](const Ref<ReferralLinkRetrieve>& referral) {
        const auto textOr = [this](const std::string& key, const char* builtIn) {
            return _textProvider.GetText(key).Catch(
                this, [builtIn](const std::exception&) { return std::string(builtIn); });
        };
        return All<std::string>(
                   {textOr("FriendsList.Referral.Text" + referral->ReferralTextId,
                           "Hey! Come build an Empire right where you live in Veyra Realms! Just "
                           "tap this link!"),
                    textOr("FriendsList.Referral.Subject", "Join me in Veyra Realms!")})
            .Then(this, [this, referral](const std::vector<std::string>& texts) {
                _sharingService.ShareMessage(texts[0] + "\n" + referral->ReferralLink, "Share", texts[1]);
            });
    });
}

} // namespace Palvo
