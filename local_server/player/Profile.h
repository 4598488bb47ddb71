#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// The player's name, citizens and progress.
void AddProfileRoutes(PlayerRoutes& routes);

// GET api/player: all that the client asks for when the game begins, and again after some changes.
void RetrievePlayer(Call& call, PlayerRetrieveProtoResponse& response);

} // namespace LocalServer
