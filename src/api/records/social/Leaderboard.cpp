/*
 * Turns leaderboard documents into typed boards. Each Convert hands its document's list to
 * ReadEntries, where the type of the entry selects the ReadEntry overload and the results are
 * appended in document order. The board's update time is left untouched.
 */
#include "api/records/social/Leaderboard.h"

#include "foundation/StringExtensions.h"

namespace Palvo::inline Api::inline Poco {
namespace {

// The inner braces fill the base part by position: name, icon, count. Icon and count share a type,
// so swapping them would still compile.
LeaderboardEntry ReadEntry(const LeaderboardEntryDto& entry) {
    return {{entry.UserName, entry.Avatar, entry.CrownCount},
            entry.BaseId,
            StringExtensions::LocationToVector2(entry.BaseTileLocation),
            entry.BaseParcelId};
}
EmpireLeaderboardEntry ReadEntry(const EmpireLeaderboardEntryDto& entry) {
    return {{entry.Name, entry.FlagId, entry.Crowns}, entry.Id};
}
SeasonalLeaderboardEntry ReadEntry(const SeasonalLeaderboardEntryDto& entry) {
    return {{entry.UserName, entry.Avatar, entry.Count}};
}
TerritoryWarsLeaderboardEntry ReadEntry(const TerritoryWarsLeaderboardEntryDto& entry) {
    return {{{entry.Name, entry.FlagId, entry.Crowns}, entry.Id}, entry.OwnedLandSize};
}

template <class Dto, class Entry>
void ReadEntries(const std::optional<std::vector<Dto>>& entries, Leaderboard<Entry>& board) {
    // A document without the list leaves the board as it was, old entries included.
    if (!entries) return;
    // Starts a fresh list, so a board that is filled twice holds the second document's entries
    // only.
    board.LeaderboardEntries.emplace();
    for (const Dto& entry : *entries) board.LeaderboardEntries->push_back(ReadEntry(entry));
}

} // namespace

void Convert(const LeaderboardDto& document, Leaderboard<LeaderboardEntry>& board) {
    ReadEntries(document.TopCrownPlayers, board);
}
void Convert(const EmpireLeaderboardDto& document, Leaderboard<EmpireLeaderboardEntry>& board) {
    ReadEntries(document.TopCrownEmpires, board);
}
void Convert(const SeasonalLeaderboardDto& document, Leaderboard<SeasonalLeaderboardEntry>& board) {
    ReadEntries(document.TopSeasonalPlayers, board);
}
void Convert(const TerritoryWarsLeaderboardDto& document, Leaderboard<TerritoryWarsLeaderboardEntry>& board) {
    ReadEntries(document.TopTerritoryEmpires, board);
}

} // namespace Palvo::inline Api::inline Poco
