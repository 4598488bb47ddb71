#pragma once

#include "core/Enumeration.h"

namespace Palvo::Battle {

ENUMERATION(BattleState, None = 0, InProgress = 1, Finished = 2)

ENUMERATION(BattleUnitState, Idle = 0, Running = 1, Attacking = 2, Dead = 3)

ENUMERATION(BattleBuildingState, FullHealth = 0, Damaged = 1, Dead = 2)

// What a building is to those who choose their targets.
ENUMERATION(BattleBuildingTargetType, None = 0, GreatHall = 1, Resource = 2, Defense = 3, Wall = 4)

// What a unit heads for.
ENUMERATION(BattleDesire, None = 0, Buildings = 1, Resource = 2, Defense = 3, Walls = 4, GreatHall = 5,
            DefenseUnit = 6, AttackUnit = 7, BattleTarget = 8)

// What froze something: the numbers are those of the spells.
ENUMERATION(FreezeType, StandardFreeze = 72, EpicFreeze = 76)

} // namespace Palvo::Battle
