/*
 * Keeps a FloodSpiller for each of five desires and answers a unit from the one that its desire
 * selects. Setup and each destroyed building capture the living buildings anew and start all five
 * again from that shared capture. Claims are remembered by unit, one cell for each, and passed on
 * as weights. Setup must come first, since it stores the battle that StartSpills reads.
 */
#include "battle/pathfinding/FloodSpillPathfinding.h"

#include "battle/IBattle.h"

namespace Palvo::Battle {

FloodSpillPathfinding::FloodSpillPathfinding(WorkerPool* pool)
    : _buildings(BattleDesire::Buildings, pool), _defense(BattleDesire::Defense, pool),
      _resource(BattleDesire::Resource, pool), _greatHall(BattleDesire::GreatHall, pool),
      _walls(BattleDesire::Walls, pool) {}

void FloodSpillPathfinding::Setup(IBattle& battle, const std::vector<Cell>& unusablePositions) {
    _battle = &battle;
    _unusablePositions = unusablePositions;
    StartSpills();
}

// The argument is not used: a building drops out of the maps because IsAlive is false, which must
// already be so at this call.
void FloodSpillPathfinding::OnBuildingDestroyed(const IBattleBuilding&) { StartSpills(); }

void FloodSpillPathfinding::StartSpills() {
    auto base = std::make_shared<BaseCapture>();
    base->UnusablePositions = _unusablePositions;
    for (const auto& building : _battle->BattleBuildings())
        if (building->IsAlive())
            base->Buildings.push_back({building->BuildingType, building->OccupiedPositions()});
    for (FloodSpiller* spiller : _all) spiller->Initialize(base);
}

void FloodSpillPathfinding::Tick(float deltaTime) {
    for (FloodSpiller* spiller : _all) spiller->Tick(deltaTime);
}

FloodSpiller& FloodSpillPathfinding::GetFloodSpiller(BattleDesire desire) {
    switch (desire) {
    case BattleDesire::Resource:
        return _resource;
    case BattleDesire::Defense:
        return _defense;
    case BattleDesire::Walls:
        return _walls;
    case BattleDesire::GreatHall:
        return _greatHall;
    default:
        // Takes Buildings and any desire without a map of its own.
        return _buildings;
    }
}

bool FloodSpillPathfinding::CanGetNextGridPosition(const PathingUnit& pathingUnit) {
    return GetFloodSpiller(pathingUnit.Desire).CanGetNextGridPosition(pathingUnit.GridPosition);
}

Cell FloodSpillPathfinding::GetNextGridPosition(const PathingUnit& pathingUnit) {
    return GetFloodSpiller(pathingUnit.Desire).GetNextGridPosition(pathingUnit.GridPosition);
}

bool FloodSpillPathfinding::HasTargetInRange(const PathingUnit& pathingUnit, float range) {
    return GetFloodSpiller(pathingUnit.Desire).HasTargetInRange(pathingUnit.GridPosition, range);
}

void FloodSpillPathfinding::ClaimPosition(const PathingUnit& pathingUnit, Cell gridPosition) {
    // The old cell must be released before the entry is overwritten, as the entry is the record of
    // where the weight lies. So a unit that moves weighs on one cell at a time.
    UnclaimAll(pathingUnit);
    _unitWeightPositions[pathingUnit.Unit] = gridPosition;
    for (FloodSpiller* spiller : _weighted) spiller->ChangeWeight(gridPosition, true);
}

void FloodSpillPathfinding::UnclaimAll(const PathingUnit& pathingUnit) {
    const auto claimed = _unitWeightPositions.find(pathingUnit.Unit);
    // A unit without a claim changes nothing, so a first claim and a repeated release both pass
    // through here.
    if (claimed == _unitWeightPositions.end()) return;
    // The weight comes off the stored cell, not off the unit's present position, which may differ.
    for (FloodSpiller* spiller : _weighted) spiller->ChangeWeight(claimed->second, false);
    _unitWeightPositions.erase(claimed);
}

} // namespace Palvo::Battle
