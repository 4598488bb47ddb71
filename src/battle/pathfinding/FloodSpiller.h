#pragma once

#include "battle/BattleRandom.h"
#include "battle/pathfinding/DesireMap.h"
#include "core/WorkerPool.h"

#include <memory>
#include <vector>

namespace Palvo::Battle {

// Keeps the map of one desire for the time of a battle, and leads units down it. The map is spilled anew when
// buildings fall, and replaces the one in use half a second of battle time later, however long the work
// takes. Nothing tells when it was done, so it is done when somebody first reads the map; or, given a pool,
// ahead.
class FloodSpiller {
public:
    FloodSpiller(BattleDesire desire, WorkerPool* pool);
    ~FloodSpiller();

    // Starts a spill on the base as it is now. Only the first call of a step counts.
    void Initialize(const std::shared_ptr<const BaseCapture>& base);
    void Tick(float deltaTime);

    bool CanGetNextGridPosition(Cell cell);
    // The best cell around this one, or itself. Equal ones are drawn by lot.
    Cell GetNextGridPosition(Cell cell);
    bool HasTargetInRange(Cell cell, float range);
    // A unit came to this cell, or left it.
    void ChangeWeight(Cell cell, bool isAdded);

private:
    struct Spill;
    DesireMap& Map();

    const BattleDesire _curDesire;
    WorkerPool* const _pool;
    BattleRandom _getNextGridPositionRandom;

    std::shared_ptr<Spill> _pending;
    std::shared_ptr<Spill> _current;
    std::unique_ptr<DesireMap> _room; // of a map that nobody reads any more
    float _curSpillTaskTime = 0;
    bool _hasInitializedThisFrame = false;
};

} // namespace Palvo::Battle
