/*
 * Waits until a ground attacker is in range, then sends out sentries in waves. Tick first lets the
 * freeze helper use the step, then TryTrigger looks for a target until it succeeds once, and from
 * then on TryAttack counts time towards the next wave. Attack hands the new units to the battle
 * and moves the schedule on, so the front of _attackSpeeds is the time that counts at the moment.
 */
#include "battle/buildings/SentryBattleBuilding.h"

#include "battle/units/AStarPathfindingSentryUnit.h"

#include <algorithm>

namespace Palvo::Battle {
namespace {

constexpr int32_t SeedWithoutId = 46290;
constexpr float WaveWithoutSchedule = 30;
constexpr int32_t MostUnits = 1000; // of one building, ten times what a battle sees

// The cells that touch the corners of the building from outside.
std::array<Cell, 4> CellsAtCorners(Cell corner, int32_t size) {
    // For a corner at (5, 5) and size 3 these are (4, 4) and (8, 8), and the other two are (4, 8)
    // and (8, 4).
    const Cell before = corner - Cell(1, 1);
    const Cell after = corner + Cell(size, size);
    return {before, after, Cell(before.X, after.Y), Cell(after.X, before.Y)};
}

std::vector<float> ToSeconds(const std::vector<TimeSpan>& times) {
    std::vector<float> seconds;
    for (const TimeSpan time : times) seconds.push_back(float(time.TotalSeconds()));
    // The other methods read front() without a check, so the list must hold at least one time.
    if (seconds.empty()) seconds.push_back(WaveWithoutSchedule);
    return seconds;
}

} // namespace

// The timer starts at the full first time, so the first wave leaves as soon as the building is
// triggered. Seeding with the hash of the id gives the same building the same sequence of cells
// each time.
SentryBattleBuilding::SentryBattleBuilding(IBattle& battle, const BattleBuildingArgs& args,
                                           float triggerRange, int32_t unitAmount,
                                           const std::vector<TimeSpan>& unitGenerationTimes,
                                           TroopUnit sentryTroopUnit)
    : BattleBuilding(BattleBuildingTargetType::Defense, args), _battle(battle),
      _sentryUnitSpawnablePositions(CellsAtCorners(args.GridPosition, args.BuildingSize)),
      _sentryUnitSpawnRandom(args.BuildingId ? GetSimpleHash(*args.BuildingId) : SeedWithoutId),
      _attackSpeeds(ToSeconds(unitGenerationTimes)), _attackRange(triggerRange), _unitAmount(unitAmount),
      _unitsLeft(MostUnits), _sentryTroopUnit(std::move(sentryTroopUnit)),
      _attackTimer(_attackSpeeds.front()) {}

void SentryBattleBuilding::Tick(float deltaTime) {
    if (State == BattleBuildingState::Dead || !_freezeHelper.TickFreeze(deltaTime)) return;
    if (_hasTriggered || TryTrigger()) TryAttack(deltaTime);
}

// An attacker that died in range since the last step still triggers the building.
bool SentryBattleBuilding::TryTrigger() {
    // A null target counts as out of range, so this also starts the first search. The search
    // ignores range: an attacker found too far away is stored but does not trigger yet.
    if (!IsInDistanceOf(BattleTarget, _attackRange))
        BattleTarget = FindNearestAttacker(_battle, GridPosition, [](const IBattleUnit& unit) {
            return unit.ClaimLayer == AttackTypeEnum::Ground;
        });
    return _hasTriggered = IsInDistanceOf(BattleTarget, _attackRange);
}

void SentryBattleBuilding::TryAttack(float deltaTime) {
    if (!IsAlive() || !BattleTarget) return;
    _attackTimer += deltaTime;
    if (_attackTimer < _attackSpeeds.front()) return;
    Attack();
    const float rest = _attackSpeeds.front() - _attackTimer;
    _attackTimer = 0;
    if (rest > 0) Tick(rest);
}

void SentryBattleBuilding::Attack() {
    const float arrival = _battle.CurBattleTime() + 0.1f;
    // With 300 units a wave, the waves bring 300, 300, 300, 100 and then none. A negative amount
    // gives 0, and _unitsLeft cannot fall below 0, which std::clamp needs for its upper bound.
    const int32_t amount = std::clamp(_unitAmount, 0, _unitsLeft);
    _unitsLeft -= amount;
    for (int32_t i = 0; i < amount; ++i) {
        const Cell cell = _sentryUnitSpawnablePositions[size_t(_sentryUnitSpawnRandom.Next(0, 4))];
        _battle.AddDefendingUnitAtTime(
            std::make_unique<AStarPathfindingSentryUnit>(_battle, cell, _sentryTroopUnit), arrival);
    }
    OnSuccessfulAttack.Raise();
    if (_attackSpeeds.size() > 1) _attackSpeeds.erase(_attackSpeeds.begin());
}

} // namespace Palvo::Battle
