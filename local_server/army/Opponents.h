#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// GET api/player/battle/search: finds somebody to attack, about as strong as the player, who lives in one of
// the world's cities. It takes its gold only then, and never for a base that the player has not seen: whose
// search was interrupted looks again for nothing.
void FindOpponent(Call& call, MatchmakingOpponentResponse& response);
void SeeBase(SavedPlayer& player, const SavedPlayer& owner);

// For trials:
//     control/player?id=player-1&alone=1         the search finds nobody, until alone=0
//     control/player?id=player-1&meet=auckland   ... or finds somebody from there next
//     control/player?id=player-1&raid=london     somebody from there attacks the player's base
//     control/player?id=player-1&raid=cape_town&strength=20
void ControlOpponents(World& world, SavedPlayer& player, const Arguments& wishes);

} // namespace LocalServer
