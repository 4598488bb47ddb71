#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// Payment cards that players link, and the page on which they do it: that of the game's card partner.
void AddPartnerCards(PlayerRoutes& routes, Router& router, World& world);

} // namespace LocalServer
