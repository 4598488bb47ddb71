#pragma once

#include "battle/pathfinding/FloodSpiller.h"
#include "battle/pathfinding/IPathfinding.h"

#include <array>
#include <unordered_map>

namespace Palvo::Battle {

// Leads the attackers on the ground, by one map for each desire. Each unit weighs a little on its cell, on
// all maps but that of the walls.
class FloodSpillPathfinding final : public IPathfinding {
public:
    explicit FloodSpillPathfinding(WorkerPool* pool);

    void Setup(IBattle& battle, const std::vector<Cell>& unusablePositions) override;
    void OnBuildingDestroyed(const IBattleBuilding& building) override;
    void Tick(float deltaTime) override;
    bool CanGetNextGridPosition(const PathingUnit& pathingUnit) override;
    Cell GetNextGridPosition(const PathingUnit& pathingUnit) override;
    bool HasTargetInRange(const PathingUnit& pathingUnit, float range) override;
    void ClaimPosition(const PathingUnit& pathingUnit, Cell gridPosition) override;
    void UnclaimAll(const PathingUnit& pathingUnit) override;

private:
    void StartSpills();
    FloodSpiller& GetFloodSpiller(BattleDesire desire);

    IBattle* _battle = nullptr;
    std::vector<Cell> _unusablePositions;
    FloodSpiller _buildings, _defense, _resource, _greatHall, _walls;
    const std::array<FloodSpiller*, 5> _all{&_buildings, &_defense, &_resource, &_greatHall, &_walls};
    const std::array<FloodSpiller*, 4> _weighted{&_buildings, &_defense, &_resource, &_greatHall};
    std::unordered_map<const IBattleUnit*, Cell> _unitWeightPositions;
};

} // namespace Palvo::Battle
