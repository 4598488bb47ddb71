#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

void AddOutlawRoutes(PlayerRoutes& routes);

// An ad doubles the last trade, once.
void RewardTrade(SavedPlayer& player);

} // namespace LocalServer
