#pragma once

#include "Router.h"
#include "world/PlayerRoutes.h"

namespace LocalServer {

// The four documents with all who have a base in this world, and with its empires. Each has the date of its
// last change, and control/leaderboard changes one:
//     control/leaderboard?board=empire-leaderboard&name=The Rooks&value=9000
//     control/leaderboard?board=leaderboard&text=no json
void AddLeaderboards(Router& router, World& world);

// The contest of the season; a territory war in its place while a player's server says so:
//     control/player?id=player-1&contest=SEASONAL_CONTEST_TERRITORY_WARS
EventItemProto ContestOf(World& world, const SavedPlayer& player);
// If a season is over since the last call, its best get their prizes, and all begin anew.
void EndSeason(World& world);
void ControlContest(SavedPlayer& player, const Arguments& wishes);

} // namespace LocalServer
