#pragma once

#include "world/PlayerRoutes.h"

#include <functional>

namespace Palvo::Battle {
class IBattle;
}

namespace LocalServer {

// GET api/player/battle/search: finds somebody to attack, about as strong as the player, who lives in one of
// the world's cities. It takes its gold only then, and never for a base that the player has not seen: whose
// search was interrupted looks again for nothing.
void FindOpponent(Call& call, MatchmakingOpponentResponse& response);
void SeeBase(SavedPlayer& player, const SavedPlayer& owner);
// Founds the bases of all who can be found, unless they stand already.
void SettleOpponents(World& world);

// All that a great hall of this level allows, around it, and walls from the corners on.
std::vector<ParcelBuildingProto> BuildTown(World& world, uint32_t hallLevel);
// Somebody whom nobody plays attacks, with so many troops of each of three kinds.
void Raid(
    World& world, SavedPlayer& raider, SavedPlayer& defender, int strength,
    const std::function<void(Palvo::Battle::IBattle&)>& isOver = [](auto&) {});

// For trials:
//     control/player?id=player-1&alone=1         the search finds nobody, until alone=0
//     control/player?id=player-1&meet=auckland   ... or finds somebody from there next
//     control/player?id=player-1&raid=london     somebody from there attacks the player's base
//     control/player?id=player-1&raid=cape_town&strength=20
void ControlOpponents(World& world, SavedPlayer& player, const Arguments& wishes);

} // namespace LocalServer
