#pragma once

#include "battle/BattleEntities.h"
#include "battle/SpellCooldown.h"
#include "core/OrderedMap.h"

#include <memory>
#include <optional>
#include <vector>

namespace Palvo::Battle {

class IPathfinding;
struct BattleSnapshot;

// A battle as its entities, its driver and its views know it. While a step is running, other threads may use
// nothing of it but the snapshot and the events.
class IBattle {
public:
    using Units = std::vector<std::unique_ptr<IBattleUnit>>;
    using Buildings = std::vector<std::unique_ptr<IBattleBuilding>>;

    static constexpr int32_t TileGridSizeMultiplier = 4; // cells to each tile of the base, on each axis

    virtual ~IBattle();
    IBattle(const IBattle&) = delete;

    // Advances the battle by real time, in whole steps; what is left over waits for the next call.
    virtual Battle::BattleState Tick(float deltaTime) = 0;

    // The battle as it was after the last call of Tick. Snapshots are taken once somebody has asked for one.
    virtual std::shared_ptr<const BattleSnapshot> Snapshot() const = 0;

    // All that ever entered, in that order. The dead stay.
    const Units& AttackingUnits() const { return _attackingUnits; }
    const Units& DefendingUnits() const { return _defendingUnits; }
    const Buildings& BattleBuildings() const { return _battleBuildings; }
    // The building that covered the cell when the battle began, or null.
    virtual IBattleBuilding* TryGetBattleBuilding(Cell cell) const = 0;
    IPathfinding& Pathfinding() const { return *_pathfinding; }

    float CurBattleTime() const { return _curBattleTime; }
    float MaxBattleTime() const { return _maxBattleTime; }
    Battle::BattleState BattleState() const { return _battleState; }
    Palvo::BattleOutcome BattleOutcome() const { return _battleOutcome; }
    bool HasSurrendered() const { return _hasSurrendered; }
    const std::optional<float>& TimeToSurrender() const { return _timeToSurrender; } // as it was planned
    const OrderedMap<ItemTypeEnum, int32_t>& ResourcesPlundered() const { return _resourcesPlundered; }
    // The destroyed share of the buildings that are no walls, from 0 to 1.
    virtual float DestructionPercentage() = 0;
    virtual SpellCooldown GetSpellCooldown(SpellTypeEnum spellType) const = 0;

    // These let something enter at a battle time. What the player places while the battle runs also gives its
    // index in the record of the battle. Those that enter in the same step then do so in the same order when
    // the record is played, where all are known from the start.
    using Placement = std::optional<size_t>;
    virtual void AddAttackingUnitAtTime(std::unique_ptr<IBattleUnit> battleUnit, float timeIntoBattle,
                                        Placement placement = {}) = 0;
    virtual void AddDefendingUnitAtTime(std::unique_ptr<IBattleUnit> battleUnit, float timeIntoBattle) = 0;
    virtual void AddSpellAtTime(std::unique_ptr<IBattleSpell> battleSpell, float timeIntoBattle,
                                Placement placement = {}) = 0;
    virtual void AddSummoningTreeAtTime(std::unique_ptr<IBattleSummoningTree> battleSummoningTree,
                                        float timeIntoBattle, Placement placement = {}) = 0;
    virtual void AddAttackingUnit(std::unique_ptr<IBattleUnit> battleUnit) = 0;

    virtual void Surrender() = 0;
    virtual void SurrenderAtTime(float timeIntoBattle) = 0;

    BattleEvent<IBattleBuilding*> OnBuildingDestroyed;
    BattleEvent<IBattleUnit*> OnAttackingUnitAddedEvent;
    BattleEvent<IBattleUnit*> OnDefendingUnitAddedEvent;
    // The star (0 for the great hall, 1 for half of the base, 2 for all of it) and the outcome as it is now.
    BattleEvent<int, Palvo::BattleOutcome> OnStarEarnedEvent;

protected:
    IBattle();

    Units _attackingUnits;
    Units _defendingUnits;
    Buildings _battleBuildings;
    std::unique_ptr<IPathfinding> _pathfinding;
    float _curBattleTime = 0;
    float _maxBattleTime = 0;
    Battle::BattleState _battleState{};
    Palvo::BattleOutcome _battleOutcome{};
    bool _hasSurrendered = false;
    std::optional<float> _timeToSurrender;
    OrderedMap<ItemTypeEnum, int32_t> _resourcesPlundered;
};

} // namespace Palvo::Battle
