#include "screens/player/UserProfileButtonViewModel.h"

#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/player/IPlayerProfile.h"

namespace Palvo {

using Alert = AlertTypeEnum;

UserProfileButtonViewModel::UserProfileButtonViewModel(
    IPlayerProfile& profile, IGreatHallProvider& greatHall, Navigator& navigator,
    const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons)
    : _profile(profile), _greatHall(greatHall), _navigator(navigator),
      _mail(alertIcons.Create({Alert::NewFriends, Alert::ReferralRewardNewFeature, Alert::NewInboxMessages,
                               Alert::NewAvatarSkins, Alert::QuestPrizeUnlocked})) {
    profile.OnDisplayNameChanged.Subscribe(this, &UserProfileButtonViewModel::Refresh);
    profile.OnProfilePicChanged.Subscribe(this, &UserProfileButtonViewModel::Refresh);
    greatHall.OnGreatHallLevelChanged.Subscribe(this, &UserProfileButtonViewModel::Refresh);
    greatHall.OnCitizenCountChanged.Subscribe(this, &UserProfileButtonViewModel::Refresh);
}

void UserProfileButtonViewModel::Refresh() {
    _profile.GetDisplayName().Then(
        this, [this](const std::string& name) { SetPlayerName(QString::fromStdString(name)); });
    _profile.GetProfilePic().Then(
        this, [this](const std::pair<int32_t, Sprite>& picture) { SetAvatarID(picture.first); });
    _greatHall.GetGreatHallLevel().Then(this, [this](uint32_t level) { SetGreatHallLevel(int(level)); });
    _greatHall.GetCitizenCount().Then(this, [this](uint32_t citizens) { SetCitizenCount(int(citizens)); });
}

void UserProfileButtonViewModel::OnUserProfileButtonPressed() {
    SetIsPointedAt(false);
    _navigator.Open("UserProfile");
}

} // namespace Palvo

#include "moc_UserProfileButtonViewModel.cpp"
