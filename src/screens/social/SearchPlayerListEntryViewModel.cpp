#include "screens/social/SearchPlayerListEntryViewModel.h"

#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/IDialogService.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "stores/social/IFriendsProvider.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

namespace Palvo {

SearchPlayerListEntryViewModel::SearchPlayerListEntryViewModel(const SearchedPlayerItem& player,
                                                               const Needs& needs)
    : _needs(needs), _playerId(player.PlayerId) {
    SetUserName(QString::fromStdString(player.UserName));
    SetAvatarID(int(player.Avatar));
    SetFriendRequestSent(player.FriendRequestAlreadySent);
    ShowWhetherToAsk();
    needs.Friends.Requests.OnChanged.Subscribe(this, &SearchPlayerListEntryViewModel::ShowWhetherToAsk);
}

void SearchPlayerListEntryViewModel::ShowWhetherToAsk() {
    SetAddFriendButtonInteractable(!GetFriendRequestSent() && !_needs.Friends.Requests.Has(_playerId));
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
    const Promise<> sent = _needs.Friends.SendFriendRequest(_playerId);
    sent.Then(this,
              [this] {
                  SetFriendRequestSent(true);
                  ShowWhetherToAsk();
              })
        .Catch(this, [](const std::exception&) {});
    // The player may look for somebody else meanwhile.
    sent.Then(
        nullptr,
        [&needs = _needs, confirmation] { needs.Dialogs.ShowText(confirmation, 3, false, NoticeHeight); },
        [&needs = _needs](const std::exception_ptr& error) {
            Log::Exception(error, "SearchPlayerListEntryViewModel.OnAddFriendButtonPressed");
            needs.Notices.ShowReason(error);
        });
}

} // namespace Palvo

#include "moc_SearchPlayerListEntryViewModel.cpp"
