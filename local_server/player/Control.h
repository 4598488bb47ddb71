#pragma once

#include "Router.h"
#include "world/World.h"

namespace LocalServer {

Response ControlPlayer(World& world, const Request& request);

} // namespace LocalServer
