#include "modules/empire/members/EmpireMemberRows.h"

#include "api/records/empire/Empire.h"
#include "api/records/empire/EmpireEvents.h"
#include "modules/empire/members/EmpireDetailsView.h"
#include "screens/Navigator.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "ui/ErrorNotices.h"
#include "ui/ShortDate.h"

#include <algorithm>

namespace Palvo {

EmpireMember GiverOf(const std::vector<Ref<EmpireMember>>& members, const EventParticipant& giver) {
    const auto known =
        std::ranges::find(members, giver.Username, [](const auto& member) { return member->UserName; });
    EmpireMember member = known == members.end() ? EmpireMember() : **known;
    member.UserName = giver.Username;
    member.Avatar = uint32_t(giver.Avatar);
    member.IsPlayer |= giver.IsPlayer;
    member.TotalCrowns = giver.TotalDonationAmount;
    return member;
}

EmpireMemberCardViewModel::EmpireMemberCardViewModel(const EmpireMember& member,
                                                     const EmpireMemberNeeds& needs)
    : _needs(needs) {
    if (member.LastActiveAt != DateTime()) SetLastActiveAt(ShortDate(member.LastActiveAt));
    SetEmpireRank(int(member.EmpireRank));
    SetMemberName(QString::fromStdString(member.UserName));
    SetCrownAmount(member.TotalCrowns);
    SetPlayerAvatar(int(member.Avatar));
    SetIsPlayer(member.IsPlayer);
}

void EmpireMemberCardViewModel::OnAvatarClick() {
    using Exit = ProfileStatsViewModel::ExitIntent;
    const bool isShipment = _needs.Navigator.IsOn("BattleStarShipments");
    _needs.Stats->SetupAndActivateViewModel(GetMemberName().toStdString(),
                                            isShipment ? Exit::BattleStarShipments : Exit::EmpireDetailsView,
                                            GetPlayerAvatar());
}

EmpirePendingEntryViewModel::EmpirePendingEntryViewModel(const EmpireMember& member,
                                                         const Ref<IEmpireServiceEntry>& empire,
                                                         const EmpireMemberNeeds& needs)
    : _needs(needs), _empire(empire) {
    SetAvatarSprite(int(member.Avatar));
    SetUserName(QString::fromStdString(member.UserName));
    SetDateSent(ShortDate(member.JoinedAt));
    const auto show = [this, &sent = needs.Empires.Changes, name = member.UserName] {
        SetIsAnswering(sent.Has(name));
    };
    show();
    needs.Empires.Changes.OnChanged.Subscribe(this, show);
}

void EmpirePendingEntryViewModel::OnAvatarClick() {
    _needs.Stats->SetupAndActivateViewModel(GetUserName().toStdString(),
                                            ProfileStatsViewModel::ExitIntent::EmpireView, GetAvatarSprite());
}

void EmpirePendingEntryViewModel::Answer(bool isAccepted,
                                         void (EmpireDetailsView::*remove)(const std::string&)) {
    if (GetIsAnswering()) return;
    const std::string name = GetUserName().toStdString();
    const Promise<> answer =
        isAccepted ? _empire->AcceptPendingRequest(name) : _empire->RejectPendingRequest(name);
    // The list may be made anew meanwhile.
    answer.Then(
        &_needs.Details.Get(), [&needs = _needs, remove, name] { (needs.Details.Get().*remove)(name); },
        [&needs = _needs](const std::exception_ptr& error) { needs.Notices.ShowReason(error); });
}

void EmpireInvitedMemberEntryViewModel::OnCancelClick() {
    Answer(false, &EmpireDetailsView::RemoveEmpireInvitedByEmperor);
}

void EmpireRequestingMemberEntryViewModel::OnConfirmClick() {
    Answer(true, &EmpireDetailsView::RemoveEmpireRequestingToJoin);
}

void EmpireRequestingMemberEntryViewModel::OnDenyClick() {
    Answer(false, &EmpireDetailsView::RemoveEmpireRequestingToJoin);
}

} // namespace Palvo

#include "moc_EmpireMemberRows.cpp"
