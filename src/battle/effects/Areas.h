#pragma once

#include "battle/IBattle.h"
#include "battle/effects/FreezeHelper.h"

namespace Palvo::Battle {

// Whether a building has its corner or any other cell this near.
inline bool IsInRange(const IBattleBuilding& building, Cell center, float range) {
    return building.OccupiedPositions().Distance(center) <= range;
}

template <class Effect> void ForEachDefendingUnit(IBattle& battle, Cell center, float range, Effect effect) {
    for (const auto& unit : battle.DefendingUnits())
        if (unit->IsAlive() && unit->GridPosition.Distance(center) <= range) effect(*unit);
}

template <class Effect> void ForEachBuilding(IBattle& battle, Cell center, float range, Effect effect) {
    for (const auto& building : battle.BattleBuildings())
        if (building->IsAlive() && IsInRange(*building, center, range)) effect(*building);
}

// The living defenders in an area: first the units, then the buildings.
template <class Effect> void ForEachDefender(IBattle& battle, Cell center, float range, Effect effect) {
    ForEachDefendingUnit(battle, center, range, effect);
    ForEachBuilding(battle, center, range, effect);
}

template <class Effect> void ForEachAttackingUnit(IBattle& battle, Cell center, float range, Effect effect) {
    for (const auto& unit : battle.AttackingUnits())
        if (unit->IsAlive() && unit->GridPosition.Distance(center) <= range) effect(*unit);
}

} // namespace Palvo::Battle
