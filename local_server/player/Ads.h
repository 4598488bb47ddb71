#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// Plays the part of an ad network. For trials there can be no ads, or such as fail to show themselves:
//     control/ads?are=none
//     control/ads?are=damaged
//     control/ads?are=ready
void AddAdNetwork(Router& router, World& world);

} // namespace LocalServer
