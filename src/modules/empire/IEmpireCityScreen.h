#pragma once

#include "modules/empire/EmpireCityState.h"
#include "screens/IModuleScreen.h"

namespace Palvo {

// A screen that only the city has. Those that belong to the game are IScreen.
using IEmpireCityScreen = IModuleScreen<EmpireCityState>;

} // namespace Palvo
