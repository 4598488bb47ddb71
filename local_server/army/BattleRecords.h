#pragma once

#include "world/PlayerRoutes.h"

#include "protocol/messages/Army.h"

namespace LocalServer {

// GET api/player/battle/{battle}: what players have fought here, and the battles of content/battles by the
// names of their files. The last one that was fought is also called "last".
void RetrieveBattle(Call& call, BattleRetrieveProtoResponse& response);

} // namespace LocalServer
