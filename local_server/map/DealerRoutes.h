#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// Cards at the dealer, one at a time or five.
void AddDealerRoutes(PlayerRoutes& routes);

// For trials:
//     control/player?id=player-1&free=5                 the next free card is due in five seconds
//     control/player?id=player-1&cards=Dragon,Axeman     are those that the player finds next
// How a dealer comes and goes, Inhabitants.h tells:
//     control/map?put=CardDealer&near=0&in=60           a summoned one, who leaves in a minute
void ControlDealer(SavedPlayer& player, const Arguments& wishes, DateTime now);

} // namespace LocalServer
