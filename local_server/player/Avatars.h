#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// The avatars of the catalogue: some are free, the others cost avatar tokens.
std::vector<InventoryItemStatsProto> AvatarSkins();
// Puts one on, and takes its price the first time. False for other items.
bool WearAvatar(Call& call, ItemTypeEnum item);

} // namespace LocalServer
