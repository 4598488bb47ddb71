#pragma once

#include "battle/BattleRandom.h"
#include "battle/pathfinding/DesireMap.h"
#include "core/WorkerPool.h"

#include <memory>
#include <optional>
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
    float WeightOf(Cell cell) { return Map().Values[size_t(BattleGrid::PlaceOf(cell))]; }

    // A unit makes its cell a little less attractive to others, never by as much as a step.
    void AddUnitWeight(Cell cell) { ChangeWeight(cell, true); }
    void TakeUnitWeight(Cell cell) { ChangeWeight(cell, false); }

private:
    struct Spill;
    struct WeightChange {
        int32_t Place;
        bool IsAdded;
    };
    DesireMap& Map();
    void ChangeWeight(Cell cell, bool isAdded);
    static void Apply(WeightChange change, DesireMap& map);

    const BattleDesire _curDesire;
    WorkerPool* const _pool;
    BattleRandom _getNextGridPositionRandom;

    std::shared_ptr<Spill> _pending;
    std::shared_ptr<Spill> _current;
    bool _isCurrentRead = false;
    std::vector<WeightChange>
        _unreadChanges; // since the current map came into use, as long as nobody read it
    float _curSpillTaskTime = 0;
    bool _hasInitializedThisFrame = false;
};

} // namespace Palvo::Battle
