#include "modules/empire/members/EmpireRevoltViewModel.h"

#include "api/records/empire/Empire.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "modules/empire/EmpireCitySignals.h"
#include "screens/Navigator.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

EmpireRevoltEntryViewModel::EmpireRevoltEntryViewModel(const RevoltVoteItem& vote) {
    SetAvatarId(int(vote.Avatar));
    SetUsername(QString::fromStdString(vote.Username));
    SetIsUpvote(vote.IsUpvote);
}

EmpireRevoltViewModel::EmpireRevoltViewModel(const Needs& needs) : _needs(needs) {
    needs.Empires.OnActiveRevoltUpdated.Subscribe(this, [this](const Ref<RevoltDetails>& revolt) {
        if (revolt) Show(revolt);
    });
    needs.Empires.Votes.OnChanged.Subscribe(this, &EmpireRevoltViewModel::ShowWhetherToVote);
}

void EmpireRevoltViewModel::OnOpened() {
    SetHasRevolt(false);
    EmpireRevoltEntries().Clear();
    _visit.Renew();
    _needs.Updated.Subscribe(&_visit, [this] { Load(); }); // such as when the time is up
    CommandNews::Instance().DoneAfterAll.Subscribe(&_visit, [this] { Refresh(); });
    Load();
}

void EmpireRevoltViewModel::Load() {
    _loading->Run([this](Owner* latest) {
        return _needs.City.GetEmpire().Then(
            latest, [this](const Ref<IEmpireServiceEntry>& empire) { SetupEmpireInfo(empire); });
    });
}

void EmpireRevoltViewModel::SetupEmpireInfo(const Ref<IEmpireServiceEntry>& empire) {
    _empire = empire;
    EmpireRevoltEntries().Clear();
    SetHasRevolt(empire->ActiveRevolt() != nullptr);
    if (!GetHasRevolt()) return;
    SetEmperorCandidateUsername(QString::fromStdString(empire->ActiveRevolt()->NextEmperorUsername));
    Show(empire->ActiveRevolt());
}

void EmpireRevoltViewModel::Show(const Ref<RevoltDetails>& counted) {
    _vote.Renew(); // the server has counted the votes
    _revolt = counted;
    const RevoltDetails& revolt = *_revolt;
    _isIneligible = !revolt.IsPlayerEligible;
    _hasCastVote = revolt.IsPlayerVoteCasted;
    SetHasRevolt(true);
    SetVotesNeeded(revolt.TotalVotesRequired);
    SetCurrentUpvoteCount(int(std::ranges::count(revolt.VoteResults, true, &RevoltVoteItem::IsUpvote)));
    SetIsOver(revolt.CompletedAt.has_value());
    SetIsWon(GetIsOver() && GetCurrentUpvoteCount() >= GetVotesNeeded());
    ShowWhetherToVote();
    OnPropertyChanged("SecondsLeft");
    OwnedRows<EmpireRevoltEntryViewModel>::List votes;
    for (const RevoltVoteItem& vote : revolt.VoteResults)
        votes.push_back(MakeOwned<EmpireRevoltEntryViewModel>(vote));
    EmpireRevoltEntries().Set(std::move(votes));
}

void EmpireRevoltViewModel::ShowWhetherToVote() {
    SetCanVote(!_isIneligible && !_hasCastVote && !_needs.Empires.Votes.HasAny() && !GetIsOver() &&
               GetSecondsLeft() > 0);
}

double EmpireRevoltViewModel::GetSecondsLeft() const {
    return _revolt ? std::max(0., (_revolt->EndAt - PalvoTime::UtcNow()).TotalSeconds()) : 0;
}

void EmpireRevoltViewModel::Vote(bool isUpvote) {
    if (!GetCanVote()) {
        if (_hasCastVote)
            return _needs.Notices.Show("Revolt.AlreadyCastVote", "You've already cast your vote!");
        if (_isIneligible)
            _needs.Notices.Show("Revolt.IneligibleVote", "New Empire members cannot vote in this event!");
        return;
    }
    if (!_empire) return;
    const Promise<> voted = _empire->RevoltVote(isUpvote);
    if (voted.IsPending()) ShowOwnVote(isUpvote);
    voted.Catch(this, [this](const std::exception_ptr& error) {
        Log::Trace(MessageOf(error), "EmpireRevoltViewModel.Vote Failed!");
        _needs.Notices.ShowReason(error);
        // What the server has counted: the empire at hand has forgotten its revolt.
        if (_revolt) Show(Ref<RevoltDetails>(_revolt));
        Refresh();
    });
}

void EmpireRevoltViewModel::Refresh() {
    _needs.SetCityEmpire.Fire(nullptr);
    Load();
}

void EmpireRevoltViewModel::ShowOwnVote(bool isUpvote) {
    _hasCastVote = true;
    SetCanVote(false);
    if (isUpvote) SetCurrentUpvoteCount(GetCurrentUpvoteCount() + 1);
    _vote.Renew();
    _needs.Profile.GetDisplayName().Then(&_vote, [this, isUpvote](const std::string& name) {
        _needs.Profile.GetProfilePic().Then(&_vote, [this, isUpvote, name](const auto& picture) {
            OwnedRows<EmpireRevoltEntryViewModel>::List vote;
            vote.push_back(MakeOwned<EmpireRevoltEntryViewModel>(
                RevoltVoteItem{name, uint32_t(picture.first), isUpvote}));
            EmpireRevoltEntries().Append(std::move(vote));
        });
    });
}

void EmpireRevoltViewModel::CloseButtonPressed() { _needs.Navigator.Home(); }

} // namespace Palvo

#include "moc_EmpireRevoltViewModel.cpp"
