#pragma once

#include "battle/BattleInput.h"

namespace Palvo {

class IBaseViewer;

// A battle on the base that is on show, as it is before the first attacker comes: every building is whole and
// awake. The server knows nothing of it.
Battle::BattleInput StageBattle(IBaseViewer& baseViewer);

} // namespace Palvo
