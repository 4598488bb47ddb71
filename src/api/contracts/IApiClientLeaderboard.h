/*
 * Offers every board in two ways: Get brings the entries, while Head brings only a DateTime. A
 * caller that holds a board can compare dates first and fetch the entries only when they differ.
 */
#pragma once

#include "api/contracts/Operation.h"
#include "core/DateTime.h"
#include "core/Ref.h"

#include <string>

namespace Palvo::inline Api::inline Poco {
template <class T> struct Leaderboard;
struct EmpireLeaderboardEntry;
struct LeaderboardEntry;
struct SeasonalLeaderboardEntry;
struct TerritoryWarsLeaderboardEntry;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The leaderboard documents, and the dates of their last change.

struct IApiClientLeaderboardSeasonal {
    // This is the only board with a key. Get and Head need the same EventGUID, or the date belongs
    // to another board than the entries.
    Operation<Ref<Leaderboard<SeasonalLeaderboardEntry>>(std::string EventGUID)> Get;
    Operation<DateTime(std::string EventGUID)> Head;
};

struct IApiClientLeaderboardEmpires {
    Operation<Ref<Leaderboard<EmpireLeaderboardEntry>>()> Get;
    Operation<DateTime()> Head;
};

struct IApiClientLeaderboardTerritoryWars {
    Operation<Ref<Leaderboard<TerritoryWarsLeaderboardEntry>>()> Get;
    Operation<DateTime()> Head;
};

struct IApiClientLeaderboard {
    Operation<Ref<Leaderboard<LeaderboardEntry>>()> Get;
    Operation<DateTime()> Head;
    IApiClientLeaderboardSeasonal Seasonal;
    IApiClientLeaderboardEmpires Empires;
    IApiClientLeaderboardTerritoryWars TerritoryWars;
};

} // namespace Palvo
