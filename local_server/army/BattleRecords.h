#pragma once

#include "world/PlayerRoutes.h"

#include "protocol/messages/Army.h"

namespace LocalServer {

// GET api/player/battle/{battle}: the battles of content/battles, by the names of their files.
void RetrieveBattle(Call& call, BattleRetrieveProtoResponse& response);

} // namespace LocalServer
