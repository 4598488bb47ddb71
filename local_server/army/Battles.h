#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// Attacks on other bases. The client fights, and the server fights once more: it pays by its own result only.

SavedFights& FightsOf(SavedPlayer& player);
// What an attacker can carry off: a share of what is stored, and all that the buildings have not handed over.
std::vector<ResourceProto> LootOf(const SavedPlayer& defender, DateTime now);
// What a victory of three stars is worth.
int32_t MostCrowns();

} // namespace LocalServer
