#pragma once

#include "world/Calendar.h"
#include "world/PlayerRoutes.h"

#include "protocol/messages/Empire.h"

namespace LocalServer {

// Wars of empires. Each of the two has five strongholds of its own to destroy, one after the other; what its
// members destroy there stays destroyed. The troops that the empire's summoning tree calls may help them once
// in a battle.
void AddStrongholdRoutes(PlayerRoutes& routes);

SavedWar* FindWar(World& world, const std::string& empireId); // of which this empire is a side, or none
void CallOffWar(World& world, const std::string& empireId);
// Against the empire of this id, or any other.
void StartWar(World& world, SavedEmpire& empire, const Dates& dates, const std::string& against);
// As the player, a member of the empire, sees it, if there is one.
std::optional<EventDetailsProto> WarOf(World& world, const SavedEmpire& empire, const SavedPlayer& player);
void TakeWarPrize(World& world, const SavedEmpire& empire, const SavedPlayer& player);
// A member whom nobody plays attacks.
void Storm(World& world, const SavedEmpire& empire, SavedPlayer& player, int strength);
void EndWar(World& world, const SavedEmpire& empire,
            const std::string& how); // "won", "lost", or as it stands

} // namespace LocalServer
