#pragma once

#include "Faults.h"
#include "Router.h"
#include "world/World.h"

namespace LocalServer {

// Plays the store of a phone: shows prices, takes payments (of no real money) and tells the game server.
//     GET store/products, POST store/purchases
void AddPhoneStore(Router& router, Faults& faults, World& world);

} // namespace LocalServer
