#pragma once

#include "Faults.h"
#include "Router.h"

namespace LocalServer {

// Open vector tiles of the map's ground: GET tiles/15/{x}/{y}.mvt
void AddGroundRoutes(Router& router, Faults& faults);

} // namespace LocalServer
