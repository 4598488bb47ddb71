#include "screens/social/SearchPlayerListEntryViewModel.h"

#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/IDialogService.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "stores/social/IFriendsProvider.h"
#include "ui/Texts.h"

namespace Palvo {

SearchPlayerListEntryViewModel::SearchPlayerListEntryViewModel(const SearchedPlayerItem& player,
                                                               const Needs& needs)
    : _needs(needs), _playerId(player.PlayerId) {
    SetUserName(QString::fromStdString(player.UserName));
    SetAvatarID(int(player.Avatar));
    SetFriendRequestSent(player.FriendRequestAlreadySent);
    SetAddFriendButtonInteractable(!player.FriendRequestAlreadySent);
}

void SearchPlayerListEntryViewModel::OnViewProfileButtonPressed() {
    _needs.Stats->SetupAndActivateViewModel(GetUserName().toStdString(),
                                            ProfileStatsViewModel::ExitIntent::SearchPlayer, GetAvatarID());
    AttributionEvents::Log("Friends.ViewProfile");
}

void SearchPlayerListEntryViewModel::OnAddFriendButtonPressed() {
    if (!GetAddFriendButtonInteractable()) return;
    const std::string key = "FriendsList.Popup.SearchListEntry.";
    const std::string name = PlainAmongMarks(GetUserName().toStdString());
    const std::vector<std::string> builtIn{"Add Friend", "Send friend request to " + name + "?", "Yes", "No",
                                           "Friend request sent!"};
    const std::vector<TextWithArgs> keys{
        {key + "AddFriend"}, {key + "SendRequest", {name}}, {"Yes"}, {"No"}, {key + "FriendRequestSent"}};
    _needs.Texts.GetText(keys)
        .Catch(this, [builtIn](const std::exception&) { return builtIn; })
        .Then(this, [this](const std::vector<std::string>& texts) {
            _needs.Dialogs.DisplayAlert(texts[0], texts[1], texts[2], texts[3], false)
                .Then(this, [this, sent = texts[4]](bool isAgreed) {
                    if (isAgreed) SendRequest(sent);
                });
        });
}

void SearchPlayerListEntryViewModel::SendRequest(const std::string& confirmation) {
    if (!GetAddFriendButtonInteractable()) return;
    SetAddFriendButtonInteractable(false);
    _needs.Friends.SendFriendRequest(_playerId).Then(
        this,
        [this, confirmation] {
            SetFriendRequestSent(true);
            _needs.Dialogs.ShowText(confirmation, 3, false, 0.775f);
        },
        [this](const std::exception& error) {
            SetAddFriendButtonInteractable(true);
            Log::Exception(error, "SearchPlayerListEntryViewModel.OnAddFriendButtonPressed");
        });
}

} // namespace Palvo

#include "moc_SearchPlayerListEntryViewModel.cpp"
