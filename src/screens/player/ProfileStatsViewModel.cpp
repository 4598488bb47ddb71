#include "screens/player/ProfileStatsViewModel.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/empire/Empire.h"
#include "api/records/social/Friends.h"
#include "core/Log.h"
#include "foundation/StringExtensions.h"
#include "foundation/contracts/GameState.h"
#include "protocol/enumerations/Empires.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/player/IPlayerProfile.h"
#include "stores/social/IFriendsProvider.h"
#include "ui/ErrorNotices.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

using Rank = EmpireRankTypeEnum;
using Role = EmpireRoleTypeEnum;

int32_t WeightOf(IEmpireServiceEntry& empire, Rank rank) {
    const auto weights = empire.EmpireRankWeights();
    const int32_t* weight = weights.Find(rank);
    return weight ? *weight : 0;
}

Ref<EmpireMember> MemberNamed(const std::vector<Ref<EmpireMember>>& members, const std::string& name) {
    const auto found = std::ranges::find(members, name, [](const auto& member) { return member->UserName; });
    return found == members.end() ? nullptr : *found;
}

// The next one above a rank; Unknown if there is none.
Rank RankAbove(IEmpireServiceEntry& empire, Rank rank) {
    std::pair<Rank, int32_t> next{Rank::Unknown, INT32_MAX};
    for (const auto& [other, weight] : empire.EmpireRankWeights())
        if (weight > WeightOf(empire, rank) && weight < next.second) next = {other, weight};
    return next.first;
}

} // namespace

void ProfileStatsViewModel::SetupAndActivateViewModel(const std::string& userName, ExitIntent exitIntent,
                                                      int avatarId, const std::string& notificationId) {
    if (exitIntent != ExitIntent::VisitBase) _page = _needs.Navigator.CurrentScreen();
    Setup(userName, exitIntent, avatarId, notificationId);
    _needs.Navigator.Open("ProfileStats");
}

void ProfileStatsViewModel::Return(const std::string& userName, int avatarId) {
    _needs.Navigator.Open(_page);
    Setup(userName, ExitIntent::EmpireDetailsView, avatarId);
    _needs.Navigator.Open("ProfileStats");
}

void ProfileStatsViewModel::Setup(const std::string& userName, ExitIntent exitIntent, int avatarId,
                                  const std::string& notificationId) {
    _shown.Renew();
    _exitIntent = exitIntent;
    _notificationId = notificationId;
    _friendId.clear();
    SetUserName(QString::fromStdString(userName));
    SetProfilePicID(avatarId);
    SetIsPlayer(exitIntent == ExitIntent::VisitBase);
    SetIsFriend(false);
    Show({.Avatar = uint32_t(avatarId)});
    FindOutWhoItIs();
    SetupStats();
    _needs.Empires.Changes.WhenEnded(&_shown, [this] { SetupStats(); });
}

void ProfileStatsViewModel::OnRetryButtonPressed() {
    Setup(GetUserName().toStdString(), _exitIntent, GetProfilePicID(), std::string(_notificationId));
}

void ProfileStatsViewModel::SetWinPercentage(double const& value) {
    _valueWinPercentage = value;
    OnPropertyChanged("WinPercentage");
    OnPropertyChanged("FriendlyWinPercentage");
}

QString ProfileStatsViewModel::GetFriendlyWinPercentage() const {
    return QString::number(std::nearbyint(GetWinPercentage() * 10'000) / 100) + "%";
}

bool ProfileStatsViewModel::GetIsBaseInfoSet() const { return _base != nullptr; }

void ProfileStatsViewModel::FindOutWhoItIs() {
    const std::string name = GetUserName().toStdString();
    _needs.Profile.GetDisplayName().Then(&_shown, [this, name](const std::string& viewer) {
        if (StringExtensions::IsSameName(viewer, name)) return SetIsPlayer(true);
        _needs.Friends.SearchFriends(name)
            .Then(&_shown,
                  [this](const Ref<FriendItem>& item) {
                      SetIsFriend(item != nullptr);
                      if (item) _friendId = item->ItemId;
                  })
            .Catch(&_shown, [](const std::exception&) {}); // then they are shown as a stranger
    });
}

void ProfileStatsViewModel::SetupStats() {
    SetStatsSetup(false);
    SetCouldNotFindPlayer(false);
    SetHasFailed(false);
    SetUpShowEmpireActionButtons({});
    _needs.Api.Profile.Get(GetUserName().toStdString(), _notificationId)
        .Then(
            &_shown,
            [this](const Ref<ProfileStats>& stats) {
                Show(*stats);
                SetStatsSetup(true);
                SetUpShowEmpireActionButtons(stats->EmpireId);
            },
            [this](const std::exception_ptr& error) {
                const ApiResponseException* refusal = RefusalIn(error);
                if (refusal && refusal->ApiErrorType == ErrorTypeEnum::PlayerMetaNotFoundException)
                    _needs.Notices.Show("Empire.PlayerNotFound", "Failed to load updated profile info!", 2);
                SetIsPlayer(true); // nothing can be done about them
                SetIsFriend(false);
                SetCouldNotFindPlayer(true);
                SetHasFailed(!refusal);
                SetStatsSetup(true);
            });
}

void ProfileStatsViewModel::Show(const ProfileStats& stats) {
    SetTotalBattles(int(stats.TotalBattles));
    SetWinPercentage(stats.BattleWinPercentage);
    SetProfilePicID(int(stats.Avatar));
    SetTotalCrowns(stats.TotalCrowns);
    _base = nullptr;
    if (!stats.BaseId.empty()) {
        _base = std::make_shared<BaseInfo>();
        _base->BaseID = stats.BaseId;
        _base->TileX = uint32_t(stats.BaseTileLocation.X);
        _base->TileY = uint32_t(stats.BaseTileLocation.Y);
        _base->ParcelID = stats.BaseParcelId;
        _base->EntryIntent = EntryIntentEnum::VisitBase;
    }
    OnPropertyChanged("IsBaseInfoSet");
}

void ProfileStatsViewModel::SetUpShowEmpireActionButtons(const std::string& theirEmpire) {
    SetShowInviteButton(false);
    SetShowKickButton(false);
    SetShowCancelEmpireInviteButton(false);
    SetShowPromotePlayerButton(false);
    SetShowDemotePlayerButton(false);
    // What the player has decided about them before has to be known first.
    if (!GetStatsSetup() || _needs.Empires.Changes.Has(GetUserName().toStdString())) return;
    _needs.Empires.GetPlayerEmpireId()
        .Then(&_shown,
              [this, theirEmpire](const std::string& own) {
                  if (own.empty() || (!theirEmpire.empty() && theirEmpire != own)) return;
                  _needs.Empires.GetEmpire(own).Then(
                      &_shown, [this, theirEmpire](const Ref<IEmpireServiceEntry>& empire) {
                          _empire = empire;
                          if (theirEmpire.empty())
                              SetShowInviteButton(empire->MayPlayer(Role::InvitePlayers));
                          else
                              ShowMemberActions(*empire);
                      });
              })
        .Catch(&_shown, [](const std::exception& error) {
            Log::Exception(error, "ProfileStatsViewModel.SetUpShowEmpireActionButtons Failed!");
        });
}

void ProfileStatsViewModel::ShowMemberActions(IEmpireServiceEntry& empire) {
    const std::string name = GetUserName().toStdString();
    const Ref<EmpireMember> member = MemberNamed(empire.ActiveMembers(), name);
    const bool isPending = MemberNamed(empire.PendingMembers(), name) != nullptr;
    const Rank rank = member ? member->EmpireRank : Rank::Unknown;
    const Rank next = RankAbove(empire, rank);
    const int32_t own = WeightOf(empire, empire.PlayerRank());
    const bool isBelow = WeightOf(empire, rank) < own;
    SetShowKickButton(isBelow && empire.MayPlayer(Role::RemovePlayers));
    SetShowCancelEmpireInviteButton(isPending && GetShowKickButton());
    if (!member || isPending || !isBelow) return;
    SetShowPromotePlayerButton(empire.MayPlayer(Role::UpgradePlayerRank) && next != Rank::Unknown &&
                               WeightOf(empire, next) < own);
    SetShowDemotePlayerButton(empire.MayPlayer(Role::DowngradePlayerRank) && rank != Rank::Lord &&
                              rank != Rank::Unknown);
}

Promise<> ProfileStatsViewModel::Confirm(const std::string& key, const std::string& title,
                                         const std::string& text) {
    const Promise<> agreed;
    GetTextsOr(_needs.Texts, this, {key + "ConfirmationTitle", key + "ConfirmationText"}, {title, text})
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _needs.Dialogs.DisplayAlert(texts[0], texts[1], true, false);
              })
        .Then(this, [this, agreed, name = GetUserName()](bool isAgreed) {
            if (!isAgreed) return;
            if (name == GetUserName() && _needs.Navigator.IsOn("ProfileStats")) OnExitButtonPressed();
            agreed.Resolve();
        });
    return agreed;
}

void ProfileStatsViewModel::Tell(const Promise<>& command, const std::string& otherwise) {
    command.Catch(this, [this, otherwise](const std::exception_ptr& error) {
        Log::Exception(error, "ProfileStatsViewModel");
        _needs.Notices.ShowReason(error, otherwise);
    });
}

void ProfileStatsViewModel::OnInviteButtonPush() {
    if (!GetShowInviteButton()) return;
    GetTextsOr(_needs.Texts, this,
               {"Empire.InvitedMemberConfirmationTitle", "Empire.InvitedMemberConfirmationText"},
               {"Inviting to Empire", "You've invited this player to your Empire!"})
        .Then(this, [this](const std::vector<std::string>& texts) {
            _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
        });
    SetShowInviteButton(false);
    Tell(_empire->SendInvite(GetUserName().toStdString()), "Failed to send invite!");
}

void ProfileStatsViewModel::OnKickButtonPush() {
    if (!GetShowKickButton()) return;
    const std::string name = GetUserName().toStdString();
    if (GetShowCancelEmpireInviteButton())
        Confirm("Empire.CancelRequest", "Canceling Invite", "Cancel this player's Invite to join the Empire?")
            .Then(this, [this, name, empire = _empire] { Tell(empire->RejectPendingRequest(name)); });
    else
        Confirm("Empire.KickPlayer", "Kicking Player", "Kick this player from the Empire?")
            .Then(this, [this, name, empire = _empire] { Tell(empire->RemoveMember(name)); });
}

void ProfileStatsViewModel::OnPromoteButtonPressed() {
    if (!GetShowPromotePlayerButton()) return;
    const std::string name = GetUserName().toStdString();
    const Rank next = RankAbove(*_empire, MemberNamed(_empire->ActiveMembers(), name)->EmpireRank);
    Confirm("Empire.PromotePlayer", "Promote Player",
            "Are you sure you want to promote this player to Senator? They will be able to accept and kick "
            "members of lower ranks")
        .Then(this, [this, name, next, empire = _empire] {
            const auto capacities = empire->EmpireRankCapacities();
            const uint32_t* capacity = capacities.Find(next);
            const auto count = std::ranges::count(empire->ActiveMembers(), next,
                                                  [](const auto& m) { return m->EmpireRank; });
            if (capacity && count < *capacity) return Tell(empire->UpdateMember(name, {.Rank = next}));
            const std::string most = std::to_string(capacity ? *capacity : 0);
            _needs.Notices.Show(TextWithArgs("Empire.PromotePlayerMaxCapacityMetMessage", {most}),
                                "Limit reached! Your empire can only have " + most + " Senators", 2);
        });
}

void ProfileStatsViewModel::OnDemoteButtonPressed() {
    if (!GetShowDemotePlayerButton()) return;
    Confirm("Empire.DemotePlayer", "Demote Player",
            "Are you sure you want to demote this player from Senator? They will be a normal member after "
            "this change")
        .Then(this, [this, name = GetUserName().toStdString(), empire = _empire] {
            Tell(empire->UpdateMember(name, {.Rank = Rank::Lord}));
        });
}

void ProfileStatsViewModel::OnRemoveFriendPressed() {
    if (!GetIsFriend()) return;
    const std::string name = PlainAmongMarks(GetUserName().toStdString());
    const std::vector<TextWithArgs> keys = {{"ProfileStats.RemoveFriend.Title"},
                                            {"ProfileStats.RemoveFriend.Text", {name}},
                                            {"ProfileStats.Buttons.RemoveFriend"},
                                            {"Cancel"}};
    const std::vector<std::string> builtIn = {
        "Remove Friend?",
        "Remove " + name +
            " as a friend? They will be removed from your Friends List, and you will be unable to re-friend "
            "them for 10 days.",
        "Remove Friend", "Cancel"};
    _needs.Texts.GetText(keys)
        .Catch(this, [builtIn](const std::exception&) { return builtIn; })
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _needs.Dialogs.DisplayAlert(texts[0], texts[1], texts[2], texts[3], false);
              })
        .Then(this, [this, id = _friendId](bool isAgreed) {
            if (!isAgreed) return;
            if (id == _friendId) SetIsFriend(false);
            const Promise<> removed = _needs.Friends.RemoveFriend(id);
            removed.Catch(&_shown, [this](const std::exception&) { SetIsFriend(true); });
            Tell(removed);
        });
}

void ProfileStatsViewModel::OnExitButtonPressed() { _needs.Navigator.Back(); }

std::optional<VisitBaseExitIntent> ProfileStatsViewModel::EndOfVisit() const {
    using Visit = VisitBaseExitIntent;
    const GameState module = _needs.GameState.CurrentState();
    const bool isInBase = module == GameState::BaseView;
    switch (_exitIntent) {
    case ExitIntent::UserProfile:
        return isInBase ? Visit::UserProfile_Base : Visit::UserProfile_Map;
    case ExitIntent::Leaderboards:
        return isInBase ? Visit::Leaderboards_Base : Visit::Leaderboards_Map;
    case ExitIntent::FriendRequest:
        return isInBase ? Visit::Inbox_Base : Visit::Inbox_Map;
    case ExitIntent::FriendsList:
        return isInBase ? Visit::FriendsList_Base : Visit::FriendsList_Map;
    case ExitIntent::SearchPlayer:
        return isInBase ? Visit::PlayerSearch_Base : Visit::PlayerSearch_Map;
    case ExitIntent::EmpireView:
    case ExitIntent::EmpireDetailsView:
        return module == GameState::MappingView ? Visit::ProfileStats_Map : Visit::Empire;
    case ExitIntent::BattleStarShipments:
        if (isInBase) return {};
        return module == GameState::MappingView ? Visit::ProfileStats_Map : Visit::BattleStarShipment_Empire;
    case ExitIntent::VisitBase:
        break;
    }
    if (isInBase) return {};
    return Visit::ProfileStats_Map;
}

void ProfileStatsViewModel::OnVisitBasePressed() {
    if (!_base) return;
    if (const auto end = EndOfVisit())
        _needs.Visit.Fire(GetUserName().toStdString(), GetProfilePicID(), *end);
    _needs.Travel.ToBase(_base);
}

} // namespace Palvo

#include "moc_ProfileStatsViewModel.cpp"
