/*
 * Keeps the health and state of a building and measures how far a target is from its cells.
 * Constructor, damage and healing pass through SetHealth, which holds the health between 0 and the
 * maximum. Derived buildings supply the behaviour over time and can react to a loss through
 * OnHealthLost.
 */
#include "battle/buildings/BattleBuilding.h"

#include <algorithm>

namespace Palvo::Battle {

BattleBuilding::BattleBuilding(BattleBuildingTargetType buildingType, const BattleBuildingArgs& args) {
    BuildingType = buildingType;
    GridPosition = args.GridPosition;
    BuildingSize = args.BuildingSize;
    BuildingId = args.BuildingId;
    MaxHealth = args.MaxHealth;
    // MaxHealth has to be set before this call, because SetHealth cuts off at it.
    SetHealth(args.CurHealth.value_or(MaxHealth));
    if (args.CurHealth)
        State = *args.CurHealth <= 0 ? BattleBuildingState::Dead : BattleBuildingState::Damaged;
}

void BattleBuilding::SetHealth(float health) {
    // With a maximum of 100, 130 becomes 100 and -5 becomes 0. A negative maximum counts as 0.
    CurHealth = health <= 0 ? 0 : std::min(health, std::max(MaxHealth, 0.0f));
}

void BattleBuilding::Damage(float damageAmount, IBattleEntry*) {
    SetHealth(CurHealth - damageAmount);
    // Runs before the event, so listeners already find what a derived class works out from the new
    // health.
    OnHealthLost();
    OnDamageTaken.Raise();
    if (IsAlive()) return;
    BattleTarget = nullptr;
    State = BattleBuildingState::Dead;
}

void BattleBuilding::Heal(float healAmount) { SetHealth(CurHealth + healAmount); }

bool BattleBuilding::IsInDistanceOf(const IBattleEntry* target, float range, float& distance) const {
    distance = 0;
    if (!target) return false;
    distance = GridPosition.Distance(target->GridPosition);
    if (distance <= range) return true;
    const Footprint cells = OccupiedPositions();
    if (!(cells.Distance(target->GridPosition) <= range)) return false;
    for (const Cell cell : cells) {
        const float cellDistance = cell.Distance(target->GridPosition);
        if (!(cellDistance <= range)) continue;
        distance = cellDistance;
        return true;
    }
    return false;
}

bool BattleBuilding::IsInDistanceOf(const IBattleEntry* target, float range) const {
    return target && OccupiedPositions().Distance(target->GridPosition) <= range;
}

DeadGreatHallBuilding::DeadGreatHallBuilding() {
    MaxHealth = 1;
    State = BattleBuildingState::Dead;
}

} // namespace Palvo::Battle
