#pragma once

#include "modules/base/contracts/BaseViewState.h"
#include "screens/IModuleScreen.h"

namespace Palvo {

// A screen that only the base has. Those that belong to the game are IScreen.
using IBaseScreen = IModuleScreen<BaseViewState>;

} // namespace Palvo
