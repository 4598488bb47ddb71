#include "modules/empire/war/StrongholdWarEmpireDetailPopupViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/empire/Empire.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "modules/empire/war/StrongholdWarAttackResultsPopupViewModel.h"
#include "screens/Travel.h"
#include "screens/inbox/BattleReplayBackIntentSignal.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

const EmpireMember* MemberOf(const std::vector<Ref<EmpireMember>>& members, const std::string& name) {
    const auto member = std::ranges::find(members, name, [](const auto& each) { return each->UserName; });
    return member == members.end() ? nullptr : member->get();
}

double DoneIn(const EventParticipant& participant, int attempt) {
    const EventBattleAttempt* done = participant.BattleAttempts.Find(attempt);
    return done ? done->ContributedDestructionPercentage : -1;
}

} // namespace

void StrongholdWarEmpireDetailPopupViewModel::Setup(const EventDetails& war, bool isOpponent) {
    _isOpponent = isOpponent;
    _members.clear();
    _empireId = _isOpponent ? war.OpponentEmpireId : war.EmpireId;
    _eventId = war.EventId;
    SetEmpireFlagId(int(_isOpponent ? war.OpponentEmpireFlagId : war.EmpireFlagId));
    SetEmpireName(QString::fromStdString(_isOpponent ? war.OpponentEmpireName : war.EmpireName));
    Refresh(war);
    SetIsLoading(true);
    _asked.Renew();
    _needs.Empires.GetEmpire(_empireId)
        .Then(&_asked,
              [this, war](const Ref<IEmpireServiceEntry>& empire) {
                  _members = empire->ActiveMembers();
                  Refresh(war);
              })
        .Catch(&_asked,
               [this](const std::exception& error) {
                   Log::Exception(error, "StrongholdWarEmpireDetailPopupViewModel.Setup failed to get empire "
                                         "info for empire with id " +
                                             _empireId);
               })
        .Then(&_asked, [this] { SetIsLoading(false); });
}

// Those who have left the empire are no longer shown, nor are their battles.
void StrongholdWarEmpireDetailPopupViewModel::Refresh(const EventDetails& war) {
    std::vector<std::pair<double, QVariant>> participants;
    for (const EventParticipant& each : _isOpponent ? war.OpponentEventParticipants : war.Participants)
        if (const EmpireMember* member = MemberOf(_members, each.Username)) {
            const double first = DoneIn(each, 1), second = DoneIn(each, 2);
            participants.emplace_back(std::max(0.0, first) + std::max(0.0, second),
                                      QVariantList{QString::fromStdString(each.Username), each.Avatar,
                                                   member->TotalCrowns, first, second});
        }
    std::ranges::stable_sort(participants, std::greater(), [](const auto& each) { return each.first; });
    QVariantList shown;
    for (const auto& [total, participant] : participants) shown.push_back(participant);
    SetParticipants(shown);

    _battles = _isOpponent ? war.OpponentBattleReplays : war.BattleReplays;
    _replays = _battles;
    std::erase_if(_replays,
                  [&](const EventBattleReplay& each) { return !MemberOf(_members, each.Username); });
    std::ranges::stable_sort(_replays, std::greater(), &EventBattleReplay::BattleEndAt);
    QVariantList replays;
    for (const EventBattleReplay& each : _replays)
        replays.push_back(QVariantList{QString::fromStdString(each.Username), int(each.Avatar),
                                       int(each.BaseTier), each.ContributedDestructionPercentage,
                                       (PalvoTime::UtcNow() - each.BattleEndAt).TotalSeconds()});
    SetReplays(replays);
    SetHasReplays(!replays.isEmpty());
}

void StrongholdWarEmpireDetailPopupViewModel::OnViewReplaysButtonPressed() {
    if (!GetHasReplays())
        return _needs.Notices.Show("NoEmpireReplays", "No battle replays are available yet for this War!");
    SetIsReplayListActive(true);
}

// Before it plays, the base tells whether the battle can still be shown.
void StrongholdWarEmpireDetailPopupViewModel::OnViewReplayButtonPressed(int index) {
    if (size_t(index) >= _replays.size() || _replays[size_t(index)].BattleId.empty())
        return _needs.Notices.Show("BattleReplayExpired", "Replay has expired");
    const EventBattleReplay& replay = _replays[size_t(index)];
    // How much of the stronghold lay in ruins after it.
    float total = 0;
    for (const EventBattleReplay& each : _battles)
        if (each.BaseTier == replay.BaseTier && each.BattleStartAt < replay.BattleEndAt)
            total += each.ContributedDestructionPercentage;
    _needs.Results.SetResults({.TotalTeamDestructionPercentage = total, .IsReplayShown = true});
    _needs.Results.SetIndividualDestructionPercentage(replay.ContributedDestructionPercentage);
    _needs.WayBack.Fire(BattleReplayBackIntent::EmpireStrongholdWar);
    const auto battle = std::make_shared<BaseInfo>();
    battle->BaseID = replay.BattleId;
    battle->EntryIntent = EntryIntentEnum::StrongHoldWarsBattleReplay;
    battle->StrongholdWarsOptions.EmpireId = _empireId;
    battle->StrongholdWarsOptions.EventId = _eventId;
    _needs.Travel.ToBase(battle);
}

} // namespace Palvo

#include "moc_StrongholdWarEmpireDetailPopupViewModel.cpp"
