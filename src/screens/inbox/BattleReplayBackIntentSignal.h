#pragma once

#include "core/Enumeration.h"
#include "core/Signal.h"

namespace Palvo {

// Where the player goes after a replay. Whoever opens one says so first.
ENUMERATION(BattleReplayBackIntent, MapInbox = 0, BaseInbox = 1, EmpireStrongholdWar = 2)

struct BattleReplayBackIntentSignal : Signal<BattleReplayBackIntent> {};

} // namespace Palvo
