#pragma once

#include "world/PlayerRoutes.h"

#include "protocol/messages/Empire.h"

namespace LocalServer {

// Wars of empires. The members of an empire attack the stronghold of its enemy, twice each; what they destroy
// stays destroyed. The troops that the empire's summoning tree calls may help them once in a battle.
void AddStrongholdRoutes(PlayerRoutes& routes);

void StartWar(World& world, SavedEmpire& empire);
// As the members of the empire see it, if there is one.
std::optional<EventDetailsProto> WarOf(const SavedEmpire& empire);

} // namespace LocalServer
