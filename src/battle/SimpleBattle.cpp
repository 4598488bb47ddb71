/*
 * Fights a battle in fixed steps. Initialize takes the entities in and must come before the first
 * Tick. Tick turns real time into whole steps, and Step does the work: it reports fallen
 * buildings, ticks pathfinding and cooldowns, admits what is due, ticks the entities and works out
 * plunder and stars. The methods that take a time only park an entry in a PendingTable, from which
 * AdmitEntries fetches it. Other threads read a snapshot that is not changed once published; a
 * mutex guards the pointer to it.
 */
#include "battle/SimpleBattle.h"

#include "battle/buildings/BattleBuilding.h"
#include "battle/effects/DamageClass.h"
#include "battle/effects/FreezeHelper.h"
#include "battle/pathfinding/DesirePathfinding.h"

#include <algorithm>
#include <bit>

namespace Palvo::Battle {
namespace {

constexpr float StepsPerSecond = 60;
constexpr float StepLength = 0.0166667f; // rounded to seven places, and not 1/60
// Pins the exact bits, because the battle time is a sum of this value and another rounding could
// move an entry into a different step.
static_assert(std::bit_cast<uint32_t>(StepLength) == 0x3C88889A);

} // namespace

IBattle::IBattle() = default;
IBattle::~IBattle() = default;

SimpleBattle::SimpleBattle(float maxBattleTime, const AttackerSpells& spells, WorkerPool* pool)
    : _spellCooldownHelper(spells) {
    _maxBattleTime = maxBattleTime;
    _pathfinding = std::make_unique<DesirePathfinding>(pool);
}

// Call it once, since it appends to the lists. The loot comes before MapBuildings, which fills in
// its stores, and the buildings and their cells come before the pathfinding, which is given the
// battle itself. The first snapshot gives Snapshot something to return before any Tick.
void SimpleBattle::Initialize(BattleStart start) {
    for (const auto& [type, amount] : start.AvailableResources) {
        _resourcesPlundered.Add(type, 0);
        _loot.push_back({type, amount, {}});
    }
    _availableUnitCount = start.AvailableUnitCount;
    _availableSummoningTrees = start.AvailableSummoningTrees;
    _battleBuildings = std::move(start.BaseBuildings);
    _attackingUnits = std::move(start.AttackingUnits);
    _defendingUnits = std::move(start.DefenseUnits);
    _battleState = BattleState::InProgress;
    MapBuildings();
    _pathfinding->Setup(*this, start.UnusablePositions);
    PublishSnapshot();
}

void SimpleBattle::MapBuildings() {
    _buildingAt.assign(BattleGrid::PlaceCount, nullptr);
    for (const auto& building : _battleBuildings) {
        // A building that is already dead is listed too, so the first step reports it as
        // destroyed.
        _standingBuildings.push_back(building.get());
        if (building->BuildingType != BattleBuildingTargetType::Wall)
            _countedBuildings.push_back(building.get());
        if (building->BuildingType == BattleBuildingTargetType::GreatHall) {
            if (!_centerTower) _centerTower = building.get();
        } else {
            for (Loot& loot : _loot)
                if (building->LootableType == loot.Type) loot.Stores.push_back(building.get());
        }
        if (!building->IsAlive()) continue;
        for (const Cell cell : building->OccupiedPositions()) { // the first building holds the cell
            IBattleBuilding*& holder = BattleGrid::Contains(cell)
                                           ? _buildingAt[size_t(BattleGrid::PlaceOf(cell))]
                                           : _buildingOutside[cell];
            if (!holder) holder = building.get();
        }
    }
    if (_centerTower) return;
    // IsGreatHallDestroyed reads _centerTower without a null check, so a base without a great hall
    // gets a substitute that is not among the battle's buildings.
    _deadGreatHall = std::make_unique<DeadGreatHallBuilding>();
    _centerTower = _deadGreatHall.get();
}

IBattleBuilding* SimpleBattle::TryGetBattleBuilding(Cell cell) const {
    if (BattleGrid::Contains(cell)) return _buildingAt[size_t(BattleGrid::PlaceOf(cell))];
    const auto outside = _buildingOutside.find(cell);
    return outside == _buildingOutside.end() ? nullptr : outside->second;
}

BattleState SimpleBattle::Tick(float deltaTime) {
    // With calls of 0.04 s, 2.4 steps are owed at first: two run and 0.4 stays. The next call owes
    // 2.8 and runs two, the one after owes 3.2 and runs three.
    const float owed = deltaTime * StepsPerSecond + _leftOverTick;
    const auto steps = int32_t(owed);
    _leftOverTick = owed - float(steps);
    for (int32_t i = 0; i < steps; ++i) Step(StepLength);
    if (_isWatched) PublishSnapshot();
    // None tells that no step ran, even if the battle has already finished.
    return steps > 0 ? _battleState : BattleState::None;
}

void SimpleBattle::Step(float deltaTime) {
    _curBattleTime += deltaTime;
    if (_battleState != BattleState::InProgress) return;
    if (HasEnded()) Finish(); // yet this step is still fought
    // Reports what fell in the step before, so that the paths know of the gap before anything
    // moves.
    ReportDestroyedBuildings();
    _pathfinding->Tick(deltaTime);
    _spellCooldownHelper.Tick(deltaTime);
    // After the cooldowns, so a spell may enter in the very step in which its wait ends, and
    // before TickEntries, so newcomers act at once.
    AdmitEntries();
    // What was admitted in this step does not act any more, but the plunder is still brought up to
    // date.
    if (_timeToSurrender && _curBattleTime >= *_timeToSurrender) {
        Surrender();
        CalculatePlunder();
        return;
    }
    TickEntries(deltaTime);
    CalculatePlunder();
    EvaluateStars();
}

void SimpleBattle::ReportDestroyedBuildings() {
    std::erase_if(_standingBuildings, [this](IBattleBuilding* building) {
        if (building->IsAlive()) return false;
        _destructionPercentage.reset();
        _pathfinding->OnBuildingDestroyed(*building);
        OnBuildingDestroyed.Raise(building);
        return true;
    });
}

void SimpleBattle::AdmitEntries() {
    _attackingUnitsToAdd.TakeDue(
        _curBattleTime, [this](std::unique_ptr<IBattleUnit> unit) { AddAttackingUnit(std::move(unit)); });
    _defendingUnitsToAdd.TakeDue(_curBattleTime, [this](std::unique_ptr<IBattleUnit> unit) {
        _defendingUnits.push_back(std::move(unit));
        OnDefendingUnitAddedEvent.Raise(_defendingUnits.back().get());
    });
    _spellsToAdd.TakeDue(_curBattleTime,
                         [this](std::unique_ptr<IBattleSpell> spell) { PlaceSpell(std::move(spell)); });
    _summoningTreesToAdd.TakeDue(_curBattleTime, [this](std::unique_ptr<IBattleSummoningTree> tree) {
        _battleSummoningTrees.push_back(std::move(tree));
    });
}

// A spell whose kind is still cooling down is lost.
void SimpleBattle::PlaceSpell(std::unique_ptr<IBattleSpell> spell) {
    if (!_spellCooldownHelper.CanPlaceSpell(spell->SpellType)) return;
    _spellCooldownHelper.StartCoolDown(spell->SpellType);
    _battleSpells.push_back(std::move(spell));
}

void SimpleBattle::TickEntries(float deltaTime) {
    // The order is part of the result. Spells and trees come before the attackers, so a unit added
    // during their ticks gets its own first tick in this same step. No Tick may add to the list
    // that is being walked, as growth would break the loop.
    for (const auto& spell : _battleSpells) spell->Tick(deltaTime);
    for (const auto& tree : _battleSummoningTrees) tree->Tick(deltaTime);
    for (const auto& unit : _attackingUnits) unit->Tick(deltaTime);
    for (const auto& unit : _defendingUnits) unit->Tick(deltaTime);
    for (const auto& building : _battleBuildings) building->Tick(deltaTime);
}

SpellCooldown SimpleBattle::GetSpellCooldown(SpellTypeEnum spellType) const {
    return _spellCooldownHelper.GetCooldown(spellType);
}

// The unit waits until the first step at or after its time; if that has passed, it enters in the
// next one. A second unit with the same placement index replaces the first if that is still
// waiting.
void SimpleBattle::AddAttackingUnitAtTime(std::unique_ptr<IBattleUnit> battleUnit, float timeIntoBattle,
                                          Placement placement) {
    _attackingUnitsToAdd.Add(std::move(battleUnit), timeIntoBattle, placement);
}

void SimpleBattle::AddDefendingUnitAtTime(std::unique_ptr<IBattleUnit> battleUnit, float timeIntoBattle) {
    _defendingUnitsToAdd.Add(std::move(battleUnit), timeIntoBattle);
}

// The cooldown is not looked at here but when the spell enters.
void SimpleBattle::AddSpellAtTime(std::unique_ptr<IBattleSpell> battleSpell, float timeIntoBattle,
                                  Placement placement) {
    _spellsToAdd.Add(std::move(battleSpell), timeIntoBattle, placement);
}

void SimpleBattle::AddSummoningTreeAtTime(std::unique_ptr<IBattleSummoningTree> battleSummoningTree,
                                          float timeIntoBattle, Placement placement) {
    _summoningTreesToAdd.Add(std::move(battleSummoningTree), timeIntoBattle, placement);
}

void SimpleBattle::AddAttackingUnit(std::unique_ptr<IBattleUnit> battleUnit) {
    _attackingUnits.push_back(std::move(battleUnit));
    // The pointer stays good when the vector grows, which moves the owners and not the units.
    OnAttackingUnitAddedEvent.Raise(_attackingUnits.back().get());
}

std::shared_ptr<const BattleSnapshot> SimpleBattle::Snapshot() const {
    // From now on each Tick publishes; the first call still returns the snapshot from Initialize.
    _isWatched = true;
    const std::lock_guard lock(_snapshotMutex);
    return _snapshot;
}

void SimpleBattle::PublishSnapshot() {
    auto snapshot = std::make_shared<BattleSnapshot>();
    snapshot->CurBattleTime = _curBattleTime;
    snapshot->BattleState = _battleState;
    snapshot->BattleOutcome = _battleOutcome;
    // Not the cached figure: to read it is to keep it, and that is up to the driver.
    snapshot->DestructionPercentage =
        _countedBuildings.empty() ? 0 : float(CountDestroyed()) / float(_countedBuildings.size());
    snapshot->ResourcesPlundered = _resourcesPlundered;
    snapshot->SpellCooldowns = _spellCooldownHelper.GetCooldowns();

    const auto isFrozen = [](IBattleEntry& entry) {
        const FreezeHelper* freezable = entry.Freezable();
        return freezable && freezable->IsFrozen();
    };
    const auto addUnits = [&](const Units& units, std::vector<BattleSnapshot::Unit>& result) {
        result.reserve(units.size());
        for (const auto& unit : units)
            result.push_back({unit.get(), unit->State, unit->GridPosition, unit->NextGridPosition,
                              unit->MovementPercentage, unit->CurHealth, unit->MaxHealth, unit->BattleTarget,
                              isFrozen(*unit),
                              unit->DamageClasses.empty() ? Cell() : unit->DamageClasses[0]->GridPosition()});
    };
    addUnits(_attackingUnits, snapshot->AttackingUnits);
    addUnits(_defendingUnits, snapshot->DefendingUnits);
    snapshot->Buildings.reserve(_battleBuildings.size());
    for (const auto& building : _battleBuildings)
        snapshot->Buildings.push_back({building.get(), building->State, building->CurHealth,
                                       building->MaxHealth, building->BattleTarget, isFrozen(*building),
                                       building->ReserveTaken ? building->ReserveTaken->ResourceValue : 0});

    // Held only while the pointer is replaced. Readers that have the old snapshot keep it alive.
    const std::lock_guard lock(_snapshotMutex);
    _snapshot = std::move(snapshot);
}

} // namespace Palvo::Battle
