#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// Empires: founded, found, joined, ranked and talked in. An open one takes everybody, a private one those
// whom a member accepts, and the last kind those who were invited.
void AddEmpireRoutes(PlayerRoutes& routes);

SavedEmpire MakeStartingEmpire(World& world);
void MakeOtherEmpires(World& world);                          // of many kinds
SavedEmpire* FindEmpire(World& world, const std::string& id); // or none
// The empire that the player is an active member of, or none.
SavedEmpire* EmpireOf(World& world, const SavedPlayer& player);
// ... if the request's path names it.
SavedEmpire& OwnEmpire(const Call& call, ErrorTypeEnum refusal);
// ... or the one that they have asked to join.
SavedEmpire* EmpireInRecordOf(World& world, const SavedPlayer& player);
std::vector<u32> FlagsOfEmpires();
u32 GreatHallLevelForEmpires(); // to join any

// What a player does there by control/player, as if from a client of their own:
//     control/player?id=player-2&join=empire-1&say=Hello
//     control/player?id=player-2&join=empire-1&war=1     their empire attacks a stronghold
//     control/player?id=player-2&join=empire-2&rank=PendingRequest    whatever the empire thinks of it, which
//     can be named as well
//     control/player?id=player-2&rank=Emperor
//     control/player?id=player-2&say=Hello&times=100&bots=5    each fifth time as a bot
//     control/player?id=player-2&report=Raiders!               by the scouts
//     control/player?id=player-2&kick=player-1                 out of their empire
//     control/player?id=player-2&revolt=1    they want to be emperor;  ...&vote=for    or against
void ControlEmpires(World& world, SavedPlayer& player, const Arguments& wishes);

} // namespace LocalServer
