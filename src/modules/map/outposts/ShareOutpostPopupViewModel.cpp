/*
 * Lists the player's friends for the outpost that was shown last and sends a share request for the
 * row that is pressed. OnOpened takes the outpost and asks for the friends; the answer and later
 * OnFriendsChanged events both go through UpdateFriendsList, which creates the rows and subscribes
 * Ask to them. A pressed row marks itself as sent and raises OnAsked, and Ask takes that mark back
 * if the request fails. Rows are matched by ItemId throughout, since they can come and go while a
 * request is on its way.
 */
#include "modules/map/outposts/ShareOutpostPopupViewModel.h"

#include "api/records/map/MapEntity.h"
#include "api/records/social/Friends.h"
#include "core/Log.h"
#include "modules/map/outposts/OutpostViewModel.h"
#include "screens/Navigator.h"
#include "stores/map/IOutpostService.h"
#include "stores/social/IFriendsProvider.h"
#include "ui/ErrorNotices.h"
#include "ui/ShortDate.h"

#include <algorithm>

namespace Palvo {
namespace {

struct Complaint {
    ErrorTypeEnum Error;
    const char* Key;
    const char* Text;
};
// Searched by Error in Ask. Key is appended to "Outposts.Sharing." to name the text, and Text is
// passed along with it.
const Complaint Complaints[] = {
    {ErrorTypeEnum::SharingNonReferencedOutpostException, "SharingWithoutDonating",
     "You must donate to an Outpost before sharing!"},
    {ErrorTypeEnum::SharingExpiredOutpostException, "Expired", "This outpost is expired."},
    {ErrorTypeEnum::SharedOutpostAlreadySentToFriendException, "AlreadySentToFriend",
     "Outpost previously shared with this player!"},
    {ErrorTypeEnum::SharedOutpostAlreadyInFriendsOutpostSlotException, "AlreadyInFriendsSlot",
     "This player has already donated to this outpost!"},
    {ErrorTypeEnum::SharingOutpostWithLowLevelFriendException, "FriendTooLowLevel",
     "This player cannot yet participate in outposts. They need to upgrade their Great Hall."},
};

} // namespace

void ShareOutpostFriendEntryViewModel::SetFriend(const Ref<FriendItem>& item) {
    _itemId = item->ItemId;
    SetAvatarID(item->Avatar);
    SetUserName(QString::fromStdString(item->UserName));
    SetLocationString(QString::fromStdString(item->BaseCityName));
    SetFriendsSinceString(ShortDate(item->FriendRequestAcceptedAt));
}

void ShareOutpostFriendEntryViewModel::OnInviteToOutpostPressed() {
    // The mark is set before the event, so a second press sends nothing. Ask clears it after a
    // failure, which makes the row usable again.
    if (GetHasSent()) return;
    SetHasSent(true);
    OnAsked.Raise(*this);
}

ShareOutpostPopupViewModel::ShareOutpostPopupViewModel(const Needs& needs) : _needs(needs) {
    needs.Friends.OnFriendsChanged.Subscribe(this, &ShareOutpostPopupViewModel::UpdateFriendsList);
    needs.Friends.OnFriendItemChanged.Subscribe(this, [this](const Ref<FriendItem>& item) {
        for (const auto& row : FriendsList())
            if (row->ItemId() == item->ItemId) row->SetFriend(item);
    });
}

void ShareOutpostPopupViewModel::OnOpened() {
    // Rows and requests stay with this outpost even if the outpost screen shows another one later.
    _outpost = _needs.Outpost.Shown();
    // HasSent belongs to one outpost. UpdateFriendsList keeps the rows of known friends, so
    // without this the marks would carry over to the next outpost.
    FriendsList().Clear();
    _needs.Friends.GetFriends()
        .Then(this, [this](const IFriendsProvider::Friends& friends) { UpdateFriendsList(friends); })
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "ShareOutpostPopupViewModel.SetupFriendsList");
        });
}

// Those who stay keep their place, and whether they have been asked.
void ShareOutpostPopupViewModel::UpdateFriendsList(const std::vector<Ref<FriendItem>>& friends) {
    // An empty list counts as known too, so that having no friends differs from not having heard
    // yet.
    SetIsKnown(true);
    FriendsList().RemoveIf([&](const ShareOutpostFriendEntryViewModel& row) {
        return std::ranges::none_of(friends, [&](const auto& item) { return item->ItemId == row.ItemId(); });
    });
    // Newcomers go to the end in one step: rows 1, 2, 3 and friends 4, 2, 3 give 2, 3, 4.
    OwnedRows<ShareOutpostFriendEntryViewModel>::List added;
    for (const Ref<FriendItem>& item : friends) {
        if (std::ranges::any_of(FriendsList(),
                                [&](const auto& row) { return row->ItemId() == item->ItemId; }))
            continue;
        added.push_back(MakeOwned<ShareOutpostFriendEntryViewModel>(item));
        // The key is the outpost's id, a space and the friend's id, such as "own 2".
        added.back()->SetHasSent(_outpost &&
                                 _needs.Outposts.Shares.Has(_outpost->EntityId + " " + item->ItemId));
        added.back()->OnAsked.Subscribe(this, &ShareOutpostPopupViewModel::Ask);
    }
    FriendsList().Append(std::move(added));
}

void ShareOutpostPopupViewModel::Ask(ShareOutpostFriendEntryViewModel& entry) {
    if (!_outpost) return;
    // The id is captured instead of the row, because UpdateFriendsList may have removed the row by
    // the time the answer comes.
    _needs.Outposts
        .ShareOutpost(int32_t(_outpost->Location.X), int32_t(_outpost->Location.Y),
                      int32_t(_outpost->ParcelId), _outpost->EntityId, entry.ItemId())
        .Catch(this, [this, id = entry.ItemId()](const std::exception_ptr& error) {
            // Has to come before the marks are cleared: in this case the row stays marked and no
            // notice appears.
            if (IsStillUnderWay(error)) return;
            Log::Exception(error, "ShareOutpostFriendEntryViewModel.OnInviteToOutpostPressed");
            for (const auto& row : FriendsList())
                if (row->ItemId() == id) row->SetHasSent(false);
            const ApiResponseException* refusal = RefusalIn(error);
            // A failure that is no refusal by the server is looked up with the default enum value.
            // What is not in the table gets the general text under "Outposts.Sharing.Error".
            const auto known = std::ranges::find(
                Complaints, refusal ? refusal->ApiErrorType : ErrorTypeEnum{}, &Complaint::Error);
            const Complaint complaint = known == std::end(Complaints)
                                            ? Complaint{{}, "Error", "Failed to share outpost! Try again."}
                                            : *known;
            _needs.Notices.ShowFailure(error, std::string("Outposts.Sharing.") + complaint.Key,
                                       complaint.Text, 2);
        });
}

void ShareOutpostPopupViewModel::OnExitButtonPressed() { _needs.Navigator.Back(); }

void ShareOutpostPopupViewModel::OnInviteToGamePressed() {
    // A failure is only logged; the player gets no notice.
    _needs.Friends.SendReferralLink().Catch(this, [](const std::exception& error) {
        Log::Exception(error, "ShareOutpostPopupViewModel.OnInviteToGamePressed");
    });
}

} // namespace Palvo

#include "moc_ShareOutpostPopupViewModel.cpp"
