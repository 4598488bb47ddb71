#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// Empires: founded, found, joined, ranked and talked in. An open one takes everybody, a private one those
// whom a member accepts, and the last kind those who were invited.
void AddEmpireRoutes(PlayerRoutes& routes);

SavedEmpire MakeStartingEmpire(World& world);
SavedEmpire* FindEmpire(World& world, const std::string& id); // or none
// The empire that the player is an active member of, or none.
SavedEmpire* EmpireOf(World& world, const SavedPlayer& player);

// What a player does there by control/player, as if from a client of their own:
//     control/player?id=player-2&join=empire-1&say=Hello
//     control/player?id=player-2&join=empire-1&war=1     their empire attacks a stronghold
//     control/player?id=player-2&rank=Emperor
void ControlEmpires(World& world, SavedPlayer& player, const Arguments& wishes);

} // namespace LocalServer
