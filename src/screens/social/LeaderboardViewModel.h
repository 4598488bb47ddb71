#pragma once

#include "screens/social/LeaderboardEntries.h"
#include "stores/social/ILeaderboardProvider.h"
#include "ui/LoadingViewModel.h"
#include "ui/OwnedRows.h"

#include <functional>
#include <string>
#include <string_view>

namespace Palvo::inline Api::inline Poco {
struct EventItem;
}

namespace Palvo {

class IEventsProvider;
class IPlayerProfile;
class ITextProvider;
class LeaderboardTabSignal;

// The best players and empires, and those of the season's contest.
class LeaderboardViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ActiveTabIndex, 0) // LeaderboardTab
    QUIET_PROPERTY(bool, SeasonalContestActive, false)
    QUIET_PROPERTY(QString, SeasonalSubText)
    OWN_PROPERTY(int, EventType, 0) // EventTypeEnum
    LOADED_BY(_loading)
    COMPUTED(bool, IsTerritoryWar)
    OWNED_ROWS(LeaderboardEntryViewModel, TopCrownEntries)
    OWNED_ROWS(EmpireLeaderboardEntryViewModel, TopEmpireEntries)
    OWNED_ROWS(SeasonalLeaderboardEntryViewModel, TopSeasonalEntries)
    OWNED_ROWS(TerritoryWarsLeaderboardEntryViewModel, TopTerritoryWarsEntries)
public:
    struct Needs {
        ILeaderboardProvider<LeaderboardEntry>& Players;
        ILeaderboardProvider<EmpireLeaderboardEntry>& Empires;
        ILeaderboardProvider<SeasonalLeaderboardEntry, std::string>& Contest;
        ILeaderboardProvider<TerritoryWarsLeaderboardEntry>& Wars;
        const LeaderboardPlaceViewModel::Needs& Entries;
        IPlayerProfile& Profile;
        IEventsProvider& Events;
        ITextProvider& Texts;
        LeaderboardTabSignal& Tab;
        Palvo::Navigator& Navigator;
    };
    explicit LeaderboardViewModel(const Needs& needs);

    void OnOpened(std::string_view previous); // on the players, if it is from their profile
    Q_INVOKABLE void OnTabPressed(int tab);
    Q_INVOKABLE void OnLearnMoreButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    template <class Entry> using Board = Ref<Leaderboard<Entry>>;

    void Load();
    // Shows the latest document, which is fetched only if the one at hand is older.
    template <class Entry, class Row, class... Key>
    void Load(ILeaderboardProvider<Entry, Key...>& provider, Board<Entry>& board, OwnedRows<Row>& rows,
              const std::function<Owned<Row>(int rank, const Entry&)>& make, const Key&... key);
    void ShowContest(const Ref<EventItem>& contest);

    const Needs _needs;
    Board<LeaderboardEntry> _players;
    Board<EmpireLeaderboardEntry> _empires;
    Board<SeasonalLeaderboardEntry> _contest;
    Board<TerritoryWarsLeaderboardEntry> _wars;
    std::string _contestId;
    std::string _ownName;
};

} // namespace Palvo
