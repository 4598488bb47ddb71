#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "ui/LoadingViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct RevoltDetails;
struct RevoltVoteItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class ErrorNotices;
class IEmpireCityService;
class IEmpireService;
class IEmpireServiceEntry;
class IPlayerProfile;
class Navigator;
struct SetEmpireCityServiceEmpireServiceEntrySignal;
struct UpdateEmpireCommandSignal;

// How one member has voted.
class EmpireRevoltEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, AvatarId, 0)
    QUIET_PROPERTY(QString, Username)
    QUIET_PROPERTY(bool, IsUpvote, false)
public:
    explicit EmpireRevoltEntryViewModel(const RevoltVoteItem& vote);
};

// The members vote on a new emperor.
class EmpireRevoltViewModel final : public ViewModel {
    Q_OBJECT
    LOADED_BY(_loading)
    QUIET_PROPERTY(bool, HasRevolt, false)
    QUIET_PROPERTY(int, VotesNeeded, 0)
    QUIET_PROPERTY(int, CurrentUpvoteCount, 0)
    QUIET_PROPERTY(QString, EmperorCandidateUsername)
    QUIET_PROPERTY(bool, CanVote, false)
    QUIET_PROPERTY(bool, IsOver, false)
    QUIET_PROPERTY(bool, IsWon, false) // by enough votes
    COMPUTED(double, SecondsLeft)      // until the vote ends
    OWNED_ROWS(EmpireRevoltEntryViewModel, EmpireRevoltEntries)
public:
    struct Needs {
        IEmpireService& Empires;
        IEmpireCityService& City;
        SetEmpireCityServiceEmpireServiceEntrySignal& SetCityEmpire;
        IPlayerProfile& Profile;
        ErrorNotices& Notices;
        Palvo::Navigator& Navigator;
        UpdateEmpireCommandSignal& Updated;
    };
    explicit EmpireRevoltViewModel(const Needs& needs);

    void OnOpened();
    void SetupEmpireInfo(const Ref<IEmpireServiceEntry>& empire);
    void OnClosed() { _visit.Renew(); }
    Q_INVOKABLE void UpvoteButtonPressed() { Vote(true); }
    Q_INVOKABLE void DownvoteButtonPressed() { Vote(false); }
    Q_INVOKABLE void CloseButtonPressed();

private:
    void Load();
    void Refresh(); // by what the server has now
    void Show(const Ref<RevoltDetails>& counted);
    void ShowWhetherToVote();
    void Vote(bool isUpvote);
    void ShowOwnVote(bool isUpvote); // before the server has counted it

    const Needs _needs;
    Ref<IEmpireServiceEntry> _empire; // or none
    Ref<RevoltDetails> _revolt;       // or none
    bool _hasCastVote = false;
    bool _isIneligible = false;
    Scope _visit, _vote;
};

} // namespace Palvo
