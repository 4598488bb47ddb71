#pragma once

#include "modules/map/MappingState.h"
#include "screens/IModuleScreen.h"

namespace Palvo {

// A screen that only the map has. Those that belong to the game are IScreen.
using IMapScreen = IModuleScreen<MappingState>;

} // namespace Palvo
