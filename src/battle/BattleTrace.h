#pragma once

#include "battle/BattleInput.h"
#include "core/WorkerPool.h"

#include <string>

namespace Palvo::Battle {

// Battles told in lines of text, to compare engines: two that fight alike write the same.
//
// After every 60th step and after the last one:
//     t <step> <CurBattleTime> <BattleState> <BattleOutcome> <DestructionPercentage>
//     u <index> <troop type> <X> <Y> <health> <state>     each attacking unit
//     d <index> <troop type> <X> <Y> <health> <state>     each defending unit
//     b <id> <health>                                     each building whose health has changed
//     r <resource type> <plundered>                       each resource, by type
// At the end, and without details only this:
//     end <steps> <BattleOutcome> <stars> <HasSurrendered>
enum class TraceLength { Full, End };

// Fights the battle of this input from start to end.
std::string TraceBattle(const BattleInput& input, DateTime now, TraceLength length);

// Does the same as a player's client does: each placement is made shortly before its time, the steps run on
// the pool, and this thread watches them.
std::string TraceLiveBattle(const BattleInput& input, DateTime now, TraceLength length, WorkerPool& pool);

} // namespace Palvo::Battle
