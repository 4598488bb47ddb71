#pragma once

#include "core/Container.h"
#include "core/Vector2.h"

namespace Palvo {

class IMapTile;

using MapTileFactory = Factory<IMapTile, Vector2>;

} // namespace Palvo
