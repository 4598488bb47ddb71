#pragma once

#include "Faults.h"
#include "Router.h"
#include "world/World.h"

namespace LocalServer {

// The routes of the game that this server decides on.
void AddGameRoutes(Router& router, Faults& faults, World& world);

} // namespace LocalServer
