#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

void AddOutlawRoutes(PlayerRoutes& routes);

} // namespace LocalServer
