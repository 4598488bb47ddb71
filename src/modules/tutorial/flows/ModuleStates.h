#pragma once

#include "core/Enumeration.h"
#include "foundation/contracts/GameState.h"

namespace Palvo {

// The screens and steps of a module, which flows ask for; none if there is no such module.
const EnumerationTable* StatesOf(GameState module);

} // namespace Palvo
