#pragma once

#include "Faults.h"
#include "Router.h"

namespace LocalServer {

// Open vector tiles of the town: GET tiles/16/{x}/{y}.mvt
void AddGroundRoutes(Router& router, Faults& faults);

} // namespace LocalServer
