#pragma once

#include "api/records/social/Leaderboard.h"
#include "core/Container.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Communication::inline Protobuf {
enum class EventTypeEnum : int32_t;
}

namespace Palvo {

class ContestPrizeDetailsViewModel;
class GameStateSignal;
class IEmpireDetails;
class ITextProvider;
class Navigator;
class ProfileStatsViewModel;
class Travel;
struct VisitBaseSetupSignal;

// A place on a leaderboard. Who holds it is a player or an empire.
class LeaderboardPlaceViewModel : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, Rank, 0)
    QUIET_PROPERTY(QString, Username)
    QUIET_PROPERTY(int, IconId, 0) // of the avatar or the flag
    QUIET_PROPERTY(int, LeaderboardValue, 0)
    QUIET_PROPERTY(bool, IsPlayer, false) // the one who looks
public:
    struct Needs {
        Lazy<ProfileStatsViewModel> Stats;
        Lazy<ContestPrizeDetailsViewModel> Prize;
        Lazy<IEmpireDetails> Empires;
        GameStateSignal& GameState;
        VisitBaseSetupSignal& Visit;
        Palvo::Navigator& Navigator;
        Palvo::Travel& Travel;
        ITextProvider& Texts;
    };
    LeaderboardPlaceViewModel(int rank, const BaseLeaderboardEntry& entry, const Needs& needs);

protected:
    void ShowPrize(EventTypeEnum contest);
    void ShowEmpire(const std::string& empireId); // a row of an empire that nobody can visit has none

    const Needs& _needs;
};

class LeaderboardEntryViewModel final : public LeaderboardPlaceViewModel {
    Q_OBJECT
public:
    LeaderboardEntryViewModel(int rank, const LeaderboardEntry& entry, const Needs& needs)
        : LeaderboardPlaceViewModel(rank, entry, needs), _entry(entry) {}

    Q_INVOKABLE void OnViewProfileClicked();
    Q_INVOKABLE void OnVisitBaseClicked();

private:
    const LeaderboardEntry _entry;
};

class EmpireLeaderboardEntryViewModel final : public LeaderboardPlaceViewModel {
    Q_OBJECT
public:
    EmpireLeaderboardEntryViewModel(int rank, const EmpireLeaderboardEntry& entry, const Needs& needs)
        : LeaderboardPlaceViewModel(rank, entry, needs), _empireId(entry.EmpireId) {}

    Q_INVOKABLE void OnVisitPressed() { ShowEmpire(_empireId); }

private:
    const std::string _empireId;
};

class SeasonalLeaderboardEntryViewModel final : public LeaderboardPlaceViewModel {
    Q_OBJECT
public:
    SeasonalLeaderboardEntryViewModel(int rank, const SeasonalLeaderboardEntry& entry, const Needs& needs,
                                      EventTypeEnum contest)
        : LeaderboardPlaceViewModel(rank, entry, needs), _contest(contest) {}

    Q_INVOKABLE void OnContestPrizeDetailsButtonClicked() { ShowPrize(_contest); }

private:
    const EventTypeEnum _contest;
};

class TerritoryWarsLeaderboardEntryViewModel final : public LeaderboardPlaceViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, LeaderboardValueString) // the land that the empire holds
public:
    TerritoryWarsLeaderboardEntryViewModel(int rank, const TerritoryWarsLeaderboardEntry& entry,
                                           const Needs& needs);

    Q_INVOKABLE void OnContestPrizeDetailsButtonClicked();
    Q_INVOKABLE void OnEmpireBannerClicked() { ShowEmpire(_empireId); }

private:
    const std::string _empireId;
};

} // namespace Palvo
