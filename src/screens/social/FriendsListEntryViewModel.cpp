#include "screens/social/FriendsListEntryViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/social/Friends.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/GameState.h"
#include "screens/Travel.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "ui/ShortDate.h"

namespace Palvo {

FriendsListEntryViewModel::FriendsListEntryViewModel(const Ref<FriendItem>& item, const Needs& needs)
    : _needs(needs) {
    SetFriend(item);
}

void FriendsListEntryViewModel::SetFriend(const Ref<FriendItem>& item) {
    _friend = item;
    SetUserName(QString::fromStdString(item->UserName));
    SetAvatarID(item->Avatar);
    SetLocationString(QString::fromStdString(item->BaseCityName));
    SetFriendsSinceString(ShortDate(item->FriendRequestAcceptedAt));
}

void FriendsListEntryViewModel::OnVisitBaseButtonPressed() {
    if (_friend->BaseId.empty()) return;
    AttributionEvents::Log("Friends.VisitBase");
    const bool isInBase = _needs.GameState.CurrentState() == GameState::BaseView;
    _needs.Visit.Fire(_friend->UserName, _friend->Avatar,
                      isInBase ? VisitBaseExitIntent::FriendsList_Base
                               : VisitBaseExitIntent::FriendsList_Map);
    const auto base = std::make_shared<BaseInfo>();
    base->BaseID = _friend->BaseId;
    base->TileX = uint32_t(_friend->BaseTileLocation.X);
    base->TileY = uint32_t(_friend->BaseTileLocation.Y);
    base->ParcelID = _friend->BaseParcelId;
    base->EntryIntent = EntryIntentEnum::VisitBase;
    _needs.Travel.ToBase(base);
}

void FriendsListEntryViewModel::OnViewProfileButtonPressed() {
    _needs.Stats->SetupAndActivateViewModel(_friend->UserName, ProfileStatsViewModel::ExitIntent::FriendsList,
                                            _friend->Avatar, _friend->ItemId);
    AttributionEvents::Log("Friends.ViewProfile");
}

} // namespace Palvo

#include "moc_FriendsListEntryViewModel.cpp"
