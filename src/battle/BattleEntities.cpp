/*
 * Holds helpers for battle entities, and the parts of IBattleUnit that need the complete damage
 * class.
 */
#include "battle/BattleEntities.h"

#include "battle/effects/DamageClass.h"

#include <algorithm>

namespace Palvo::Battle {

// Defined here because the header merely declares IDamageClass, while destroying the unique_ptrs
// needs the complete type.
IBattleUnit::IBattleUnit() = default;
IBattleUnit::~IBattleUnit() = default;

Cell ClosestCell(const IBattleEntry& entry, Cell to) {
    const auto* building = dynamic_cast<const IBattleBuilding*>(&entry);
    return building ? building->OccupiedPositions().Nearest(to) : entry.GridPosition;
}

// With 30 of 100 health and a percentage of 0.5 it heals about 20; with 80 of 100 it heals 0
// instead of taking health away.
void HealthToPercentage(IBattleEntry& entry, float percentage) {
    const float missing = percentage - entry.CurHealth / entry.MaxHealth;
    entry.Heal(missing > 0 ? missing * entry.MaxHealth : 0);
}

} // namespace Palvo::Battle
