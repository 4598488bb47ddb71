#pragma once

#include "battle/BattleSnapshot.h"
#include "battle/IBattle.h"
#include "battle/PendingTable.h"
#include "core/WorkerPool.h"

#include <array>
#include <atomic>
#include <mutex>
#include <unordered_map>

namespace Palvo::Battle {

// What a battle begins with.
struct BattleStart {
    OrderedMap<ItemTypeEnum, int32_t> AvailableResources; // that can be plundered
    int32_t AvailableUnitCount = 0;                       // that the attacker can place in all
    int32_t AvailableSummoningTrees = 0;
    IBattle::Units AttackingUnits;
    IBattle::Units DefenseUnits;
    IBattle::Buildings BaseBuildings;
    std::vector<Cell> UnusablePositions; // that no unit may enter
};

// One attack on a base, in steps of fixed length. The same input gives the same battle to the last bit, on
// the phone, in a replay and at the server, which fights each battle again before it counts.
class SimpleBattle final : public IBattle {
public:
    // Given a pool, some work of later steps is done ahead on it, with the same result.
    explicit SimpleBattle(float maxBattleTime, const AttackerSpells& spells = {}, WorkerPool* pool = nullptr);

    void Initialize(BattleStart start);

    Battle::BattleState Tick(float deltaTime) override;
    std::shared_ptr<const BattleSnapshot> Snapshot() const override;
    IBattleBuilding* TryGetBattleBuilding(Cell cell) const override;
    float DestructionPercentage() override;
    SpellCooldown GetSpellCooldown(SpellTypeEnum spellType) const override;

    void AddAttackingUnitAtTime(std::unique_ptr<IBattleUnit> battleUnit, float timeIntoBattle,
                                Placement placement = {}) override;
    void AddDefendingUnitAtTime(std::unique_ptr<IBattleUnit> battleUnit, float timeIntoBattle) override;
    void AddSpellAtTime(std::unique_ptr<IBattleSpell> battleSpell, float timeIntoBattle,
                        Placement placement = {}) override;
    void AddSummoningTreeAtTime(std::unique_ptr<IBattleSummoningTree> battleSummoningTree,
                                float timeIntoBattle, Placement placement = {}) override;
    void AddAttackingUnit(std::unique_ptr<IBattleUnit> battleUnit) override;

    void Surrender() override;
    void SurrenderAtTime(float timeIntoBattle) override { _timeToSurrender = timeIntoBattle; }

    int StarCount() const;

private:
    // One resource that can be plundered, and the buildings that store it.
    struct Loot {
        ItemTypeEnum Type;
        int32_t Available;
        std::vector<const IBattleBuilding*> Stores;
    };

    void MapBuildings();
    void Step(float deltaTime);
    void ReportDestroyedBuildings();
    void AdmitEntries();
    void PlaceSpell(std::unique_ptr<IBattleSpell> spell);
    void TickEntries(float deltaTime);

    bool HasEnded() const;
    void Finish();
    void SetupOutcome();
    void EvaluateStars();
    void CalculatePlunder();
    bool IsGreatHallDestroyed() const { return !_centerTower->IsAlive(); }
    int CountDestroyed() const;

    void PublishSnapshot();

    SpellCooldownHelper _spellCooldownHelper;
    float _leftOverTick = 0; // the fraction of a step that waits for the next call

    PendingTable<IBattleUnit> _attackingUnitsToAdd;
    PendingTable<IBattleUnit> _defendingUnitsToAdd;
    PendingTable<IBattleSpell> _spellsToAdd;
    PendingTable<IBattleSummoningTree> _summoningTreesToAdd;
    std::vector<std::unique_ptr<IBattleSpell>> _battleSpells;
    std::vector<std::unique_ptr<IBattleSummoningTree>> _battleSummoningTrees;

    std::vector<IBattleBuilding*> _standingBuildings;      // not yet reported as destroyed
    std::vector<const IBattleBuilding*> _countedBuildings; // all but walls
    std::vector<IBattleBuilding*> _buildingAt;             // by the place of the cell
    std::unordered_map<Cell, IBattleBuilding*> _buildingOutside;
    std::unique_ptr<IBattleBuilding> _deadGreatHall;
    const IBattleBuilding* _centerTower = nullptr;

    int32_t _availableUnitCount = 0;
    int32_t _availableSummoningTrees = 0;
    std::vector<Loot> _loot;
    std::array<bool, 3> _isStarEarned{}; // great hall, half, all
    std::optional<float> _destructionPercentage;

    mutable std::atomic<bool> _isWatched = false;
    mutable std::mutex _snapshotMutex;
    std::shared_ptr<const BattleSnapshot> _snapshot;
};

} // namespace Palvo::Battle
