#include "modules/empire/war/StrongholdWarEmpireDetailPopupViewModel.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/army/Battle.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/empire/Empire.h"
#include "battle/BattleFactory.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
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

double SecondsOf(DateTime time) { return (time - DateTime()).TotalSeconds(); }

double DoneIn(const EventParticipant& participant, int attempt) {
    const EventBattleAttempt* done = participant.BattleAttempts.Find(attempt);
    return done ? done->ContributedDestructionPercentage : -1;
}

} // namespace

void StrongholdWarEmpireDetailPopupViewModel::Setup(const EventDetails& war, bool isOpponent) {
    _isOpponent = isOpponent;
    _members.clear();
    _empireId = _isOpponent ? war.OpponentEmpireId : war.EmpireId;
    SetEmpireFlagId(int(_isOpponent ? war.OpponentEmpireFlagId : war.EmpireFlagId));
    SetEmpireName(QString::fromStdString(_isOpponent ? war.OpponentEmpireName : war.EmpireName));
    Refresh(war);
    _loading->Run([this](Owner* latest) {
        return _needs.Empires.GetEmpire(_empireId).Then(latest,
                                                        [this](const Ref<IEmpireServiceEntry>& empire) {
                                                            _members = empire->ActiveMembers();
                                                            Show();
                                                        });
    });
}

void StrongholdWarEmpireDetailPopupViewModel::Refresh(const EventDetails& war) {
    _war = war;
    SetTotalDestructionPercent(std::max(0.0f, _isOpponent ? war.OpponentTotalDestructionPercentage
                                                          : war.EmpireTotalDestructionPercentage));
    Show();
}

// Those who have left the empire are no longer shown, nor are their battles.
void StrongholdWarEmpireDetailPopupViewModel::Show() {
    std::vector<std::pair<double, QVariant>> participants;
    for (const EventParticipant& each : _isOpponent ? _war.OpponentEventParticipants : _war.Participants)
        if (const EmpireMember* member = MemberOf(_members, each.Username)) {
            const double first = DoneIn(each, 1), second = DoneIn(each, 2);
            participants.emplace_back(std::max(0.0, first) + std::max(0.0, second),
                                      QVariantMap{{"Username", QString::fromStdString(each.Username)},
                                                  {"Avatar", each.Avatar},
                                                  {"TotalCrowns", member->TotalCrowns},
                                                  {"FirstAttack", first},
                                                  {"SecondAttack", second}});
        }
    std::ranges::stable_sort(participants, std::greater(), [](const auto& each) { return each.first; });
    QVariantList shown;
    for (const auto& [total, participant] : participants) shown.push_back(participant);
    SetParticipants(shown);

    _battles = _isOpponent ? _war.OpponentBattleReplays : _war.BattleReplays;
    _replays = _battles;
    std::erase_if(_replays,
                  [&](const EventBattleReplay& each) { return !MemberOf(_members, each.Username); });
    std::ranges::stable_sort(_replays, std::greater(), &EventBattleReplay::BattleEndAt);
    QVariantList replays;
    for (const EventBattleReplay& each : _replays)
        replays.push_back(
            QVariantMap{{"Username", QString::fromStdString(each.Username)},
                        {"Avatar", int(each.Avatar)},
                        {"BaseTier", int(each.BaseTier)},
                        {"ContributedDestructionPercentage", each.ContributedDestructionPercentage},
                        {"EndedAt", SecondsOf(each.BattleEndAt)}});
    SetReplays(replays);
    SetHasReplays(!_battles.empty());
}

double StrongholdWarEmpireDetailPopupViewModel::GetNow() const { return SecondsOf(PalvoTime::UtcNow()); }

void StrongholdWarEmpireDetailPopupViewModel::OnViewReplaysButtonPressed() {
    if (!GetHasReplays())
        return _needs.Notices.Show("NoEmpireReplays", "No battle replays are available yet for this War!");
    SetIsReplayListActive(true);
}

void StrongholdWarEmpireDetailPopupViewModel::OnCloseReplaysButtonPressed() {
    _fetching.Renew();
    SetIsFetchingReplay(false);
    SetIsReplayListActive(false);
}

// Another engine would end the battle otherwise.
void StrongholdWarEmpireDetailPopupViewModel::OnViewReplayButtonPressed(int index) {
    const auto tellExpired = [this] { _needs.Notices.Show("BattleReplayExpired", "Replay has expired"); };
    if (size_t(index) >= _replays.size() || _replays[size_t(index)].BattleId.empty()) return tellExpired();
    if (GetIsFetchingReplay()) return;
    SetIsFetchingReplay(true);
    const EventBattleReplay replay = _replays[size_t(index)];
    _needs.Api.Events.Battles.Get(_empireId, _war.EventId, replay.BattleId)
        .Then(
            &_fetching,
            [this, replay, tellExpired, here = _needs.Travel.Here()](const Ref<BattleRetrieve>& battle) {
                if (here.IsLeft()) return;
                if (battle->BattleEngineVersion.Major != Battle::BattleEngine::Version().Major)
                    return tellExpired();
                Watch(replay);
            },
            [this, tellExpired](const std::exception_ptr& error) {
                if (RefusalIn(error)) return tellExpired();
                _needs.Notices.Show("UnableToViewBase", "Unable to view base");
            })
        .Then(&_fetching, [this] { SetIsFetchingReplay(false); });
}

void StrongholdWarEmpireDetailPopupViewModel::Watch(const EventBattleReplay& replay) {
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
    battle->StrongholdWarsOptions.EventId = _war.EventId;
    _needs.Travel.ToBase(battle);
}

} // namespace Palvo

#include "moc_StrongholdWarEmpireDetailPopupViewModel.cpp"
