#include "screens/player/UserProfileViewModel.h"

#include "api/records/events/Achievements.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/ITutorialService.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "screens/events/ShownObjectiveLogger.h"
#include "screens/inbox/InboxViewModel.h"
#include "screens/permissions/IPermissionService.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "screens/player/UserNameViewModel.h"
#include "screens/player/UserProfileEntryIntentSignal.h"
#include "screens/social/FriendsViewModel.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/events/IQuestsProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

using Alert = AlertTypeEnum;

UserProfileViewModel::UserProfileViewModel(const Needs& needs)
    : _valueName(&needs.Name), _valueFriends(&needs.Friends), _valueInbox(&needs.Inbox), _needs(needs) {
    SetAvatarScreenAlertIcon(MakeAlertIcon({Alert::NewAvatarSkins}));
    SetRewardsTabAlertIcon(MakeAlertIcon({Alert::QuestPrizeUnlocked}));
    SetFriendsTabAlertIcon(MakeAlertIcon({Alert::NewFriends, Alert::ReferralRewardNewFeature}));
    SetInboxTabAlertIcon(MakeAlertIcon({Alert::NewInboxMessages}));
    SetSendInviteButtonAlertIcon(MakeAlertIcon({Alert::ReferralRewardNewFeature}));
    SetExitButtonAlertIcon(MakeAlertIcon({}));

    const auto showPicture = [this](const std::pair<int32_t, Sprite>& picture) {
        SetAvatarID(picture.first);
    };
    needs.Profile.GetProfilePic().Then(this, showPicture);
    needs.Profile.OnProfilePicChanged.Subscribe(this, showPicture);
    const auto showCrowns = [this](int32_t crowns) {
        SetPlayerTotalCrowns(_needs.Tutorial.IsInTutorial() ? 0 : crowns);
    };
    needs.Profile.GetTotalCrowns().Then(this, showCrowns);
    needs.Profile.OnTotalCrownsChanged.Subscribe(this, showCrowns);
    needs.Tutorial.OnTutorialFinished.Subscribe(
        this, [this, showCrowns] { _needs.Profile.GetTotalCrowns().Then(this, showCrowns); });
    const auto showCitizens = [this](uint32_t citizens) { SetCitizenCount(int(citizens)); };
    needs.GreatHall.GetCitizenCount().Then(this, showCitizens);
    needs.GreatHall.OnCitizenCountChanged.Subscribe(this, showCitizens);

    needs.EntryIntent.Subscribe(this, [this](UserProfileEntryIntent tab) {
        if (tab != UserProfileEntryIntent::None) SetActiveTabIndex(int(tab) - 1);
    });
    needs.Quests.OnQuestUpdated.Subscribe(this, [this](QuestTypeEnum type, const Ref<QuestItem>& quest) {
        for (const auto& row : QuestList())
            if (row->QuestType() == type) return row->Setup(quest);
    });
    SetupQuestList();
}

AlertIconViewModel* UserProfileViewModel::MakeAlertIcon(std::vector<AlertTypeEnum> types) {
    return _alertIcons.emplace_back(_needs.AlertIcons.Create(std::move(types))).get();
}

void UserProfileViewModel::SetupQuestList() {
    _needs.Quests.GetQuests().Then(
        this,
        [this](const OrderedMap<QuestTypeEnum, Ref<QuestItem>>& quests) {
            OwnedRows<QuestListEntryViewModel>::List rows;
            for (const auto& [type, quest] : quests)
                rows.push_back(MakeOwned<QuestListEntryViewModel>(quest, _needs.Quests, _needs.Notices));
            QuestList().Set(std::move(rows));
            SetAreQuestsKnown(true);
        },
        [](const std::exception& error) {
            Log::Exception(error, "UserProfileViewModel.SetupQuestList failed to get quests!");
        });
}

bool UserProfileViewModel::GetRewardsTabActive() const { return _open == Tab::Rewards; }
bool UserProfileViewModel::GetFriendsTabActive() const { return _open == Tab::Friends; }
bool UserProfileViewModel::GetInboxTabActive() const { return _open == Tab::Inbox; }

void UserProfileViewModel::OnOpened() {
    if (_needs.Navigator.IsOn("Inbox")) SetActiveTabIndex(int(Tab::Inbox));
    UpdateTab();
}

void UserProfileViewModel::OnClosed() {
    _needs.Name.SetUserNameConfirmCancelActive(false);
    _needs.Alerts.RemoveFromDismissOnActivation({Alert::NewFriends});
    GetFriendsTabAlertIcon()->SetParentOverrideDisable(false);
}

void UserProfileViewModel::UpdateTab() {
    Open(Tab::None);
    if (GetActiveTabIndex() == int(Tab::Rewards)) return OnRewardsTabPressed();
    GetActiveTabIndex() == int(Tab::Friends) ? OnFriendsTabPressed() : OnInboxTabPressed();
}

void UserProfileViewModel::Open(Tab tab) {
    _open = tab;
    if (tab != Tab::None) SetActiveTabIndex(int(tab));
    if (tab != Tab::Friends) GetFriends()->SetFriendSearchBarText("");
    for (const char* name : {"RewardsTabActive", "FriendsTabActive", "InboxTabActive"})
        OnPropertyChanged(name);
}

bool UserProfileViewModel::MayLeaveRewards() {
    if (!_needs.Tutorial.IsInTutorial()) return true;
    _needs.Notices.Show("CloseMenuToContinueTutorial", "Close this menu to continue tutorial!");
    return false;
}

void UserProfileViewModel::OnRewardsTabPressed() {
    if (_open == Tab::Rewards) return;
    Open(Tab::Rewards);
    _needs.Alerts.RemoveFromDismissOnActivation({Alert::NewFriends});
    GetFriendsTabAlertIcon()->SetParentOverrideDisable(false);
    if (GetRewardsTabAlertIcon()->GetIsActive()) _needs.Alerts.DismissAlertIcons({Alert::QuestPrizeUnlocked});
    AttributionEvents::Log("UserProfile.Rewards");
    _needs.ShownObjectives.LogLoadedEventsAsShown();
}

void UserProfileViewModel::OnFriendsTabPressed() {
    if (!MayLeaveRewards() || _open == Tab::Friends) return;
    // While they look at their friends, no badge tells them of new ones.
    _needs.Alerts.AddToDismissOnActivation({Alert::NewFriends});
    Open(Tab::Friends);
    if (GetFriendsTabAlertIcon()->GetIsActive()) {
        _needs.Alerts.DismissAlertIcons({Alert::NewFriends});
        GetFriends()->Refresh(); // no notification may have named them
    }
    GetFriendsTabAlertIcon()->SetParentOverrideDisable(true);
    AttributionEvents::Log("UserProfile.Friends");
}

void UserProfileViewModel::OnInboxTabPressed() {
    const bool hasNews = GetInboxTabAlertIcon()->GetIsActive();
    if (!MayLeaveRewards() || (_open == Tab::Inbox && !hasNews)) return;
    _needs.Alerts.RemoveFromDismissOnActivation({Alert::NewInboxMessages});
    Open(Tab::Inbox);
    InboxViewModel& inbox = _needs.Inbox;
    const bool isToldOfNews = _needs.Permissions.HasPermission(PermissionType::PushNotification);
    if (!isToldOfNews) _needs.Profile.UpdateTotalCrowns();
    if (!isToldOfNews || inbox.InboxEntryList().Count() == 0)
        inbox.SetupInbox();
    else if (!hasNews)
        inbox.MarkAsRead();
    if (hasNews)
        _needs.Alerts.DismissAlertIcons({Alert::NewInboxMessages})
            .Catch(this, [](const std::exception&) {})
            .Then(this, [&inbox] { inbox.SetupInbox(); });
    AttributionEvents::Log("UserProfile.Inbox");
}

void UserProfileViewModel::OnSettingsButtonPressed() { _needs.Navigator.Open("UserSettings"); }
void UserProfileViewModel::OnCreditsButtonPressed() { _needs.Navigator.Open("Credits"); }

void UserProfileViewModel::OnLeaderboardsButtonPressed() {
    _needs.Navigator.Open("Leaderboards");
    AttributionEvents::Log("UserProfile.Leaderboards");
}

void UserProfileViewModel::OnUserAvatarPressed() { _needs.Navigator.Open("UserAvatarSelection"); }

void UserProfileViewModel::OnViewProfileButtonPressed() {
    _needs.Stats.SetupAndActivateViewModel(_needs.Name.GetUserName().toStdString(),
                                           ProfileStatsViewModel::ExitIntent::UserProfile, GetAvatarID());
    AttributionEvents::Log("UserProfile.Stats");
}

void UserProfileViewModel::OnExitButtonPressed() { _needs.Navigator.Home(); }

} // namespace Palvo

#include "moc_UserProfileViewModel.cpp"
