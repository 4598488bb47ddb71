/*
 * Leads an attacker along the map of its desire until something is worth striking. Without a
 * target it walks: on arrival in a cell it claims the cell and then decides between the next step,
 * a target and a pause. With a living target it attacks until the target dies, or until one strike
 * has hit a wall that merely stood in the way. Ranged units may stop before the end of their path,
 * while the others follow the map up to an obstacle or the end. Damage can turn the unit against
 * whoever dealt it.
 */
#include "battle/units/FloodFillPathfindingAttackUnit.h"

#include "battle/effects/DamageClass.h"
#include "battle/pathfinding/BattleGrid.h"

#include <algorithm>
#include <limits>
#include <tuple>
#include <utility>

namespace Palvo::Battle {
namespace {

BattleBuildingTargetType TargetTypeOf(BattleDesire desire) {
    switch (desire) {
    case BattleDesire::GreatHall:
        return BattleBuildingTargetType::GreatHall;
    case BattleDesire::Defense:
        return BattleBuildingTargetType::Defense;
    case BattleDesire::Resource:
        return BattleBuildingTargetType::Resource;
    default:
        return BattleBuildingTargetType::None;
    }
}

// How well a building suits the desire: the lower the better.
int RankOf(BattleDesire desire, BattleBuildingTargetType type) {
    const bool isWall = type == BattleBuildingTargetType::Wall;
    if (desire == BattleDesire::Walls) return isWall ? 0 : 1;
    const BattleBuildingTargetType preferred = TargetTypeOf(desire);
    // With the desire Defense, defenses rank 0, other buildings 1 and walls 2. For a desire
    // without a type of its own nothing ranks 0, not even a building whose type is None.
    if (preferred != BattleBuildingTargetType::None && type == preferred) return 0;
    return isWall ? 2 : 1;
}

} // namespace

BattleDesire BattleDesireFromPreferredTarget(PreferredTargetEnum preferredTarget) {
    switch (preferredTarget) {
    case PreferredTargetEnum::Resource:
        return BattleDesire::Resource;
    case PreferredTargetEnum::Defense:
        return BattleDesire::Defense;
    case PreferredTargetEnum::Walls:
        return BattleDesire::Walls;
    // Preferences without a case of their own fall back to Buildings.
    default:
        return BattleDesire::Buildings;
    }
}

FloodFillPathfindingAttackUnit::FloodFillPathfindingAttackUnit(IBattle& battle, Cell gridPosition,
                                                               TroopTypeEnum troopType,
                                                               const TroopUnit& stats,
                                                               std::string barrackUnitId)
    : AttackUnit(battle, gridPosition, troopType, stats, std::move(barrackUnitId)),
      _battleDesire(BattleDesireFromPreferredTarget(stats.PreferredTarget)),
      _rangedUnitMoveFowardChanceModifier(stats.RangedUnitMoveFowardChanceModifier) {}

void FloodFillPathfindingAttackUnit::InternalTick(float deltaTime) {
    // Runs once, on the first call, so that the cell the unit starts from is claimed before it
    // takes a step.
    if (!std::exchange(_hasBeenAdded, true)) {
        NextGridPosition = GridPosition;
        _battle.Pathfinding().ClaimPosition(Pathing(), GridPosition);
    }
    if (_battle.BattleState() == BattleState::Finished) {
        if (State != BattleUnitState::Dead) State = BattleUnitState::Idle;
        return;
    }
    if (State == BattleUnitState::Dead) return;

    // Tried again on later calls until a target has been announced.
    if (!_didFindFakeFirstTarget) AnnounceFirstTarget();
    if (_attackTimer < _attackSpeed) _attackTimer += deltaTime;

    if (_isWaiting) {
        if (const float rest = Pause(deltaTime); rest > 0) InternalTick(rest);
    } else if (!BattleTarget) {
        Walk(deltaTime);
    } else if (BattleTarget->IsAlive()) {
        // No range is tested here, unlike for the flying unit: that was settled when the target
        // was chosen.
        TryAttack();
    } else {
        LeaveDeadTarget(deltaTime);
    }
    // Drops the time by which the timer ran over while the unit walked or paused, so the next
    // attack does not pass it on as excess.
    _attackTimer = std::min(_attackTimer, _attackSpeed);
}

void FloodFillPathfindingAttackUnit::AnnounceFirstTarget() {
    if (!_battle.Pathfinding().CanGetNextGridPosition(Pathing())) return;
    // Looks for a target around the end of the path, not around the unit. The event is raised
    // without setting BattleTarget, so the unit keeps walking; the position that FindTarget stores
    // is replaced once a real target is set.
    IBattleBuilding* target = FindTarget(GetPossiblePathEnding());
    if (!target) return;
    _didFindFakeFirstTarget = true;
    OnBattleTargetFound.Raise(target);
}

Cell FloodFillPathfindingAttackUnit::GetPossiblePathEnding() const {
    // A probe follows the map in place of the unit, which does not move. The loop ends when the
    // map answers with the probe's own cell, so it relies on a map whose steps do not run in a
    // circle.
    PathingUnit probe{GridPosition, _battleDesire};
    while (true) {
        const Cell next = _battle.Pathfinding().GetNextGridPosition(probe);
        if (next == probe.GridPosition) return next;
        probe.GridPosition = next;
    }
}

void FloodFillPathfindingAttackUnit::Walk(float deltaTime) {
    // When LeaveRest returns false, it has set a target or started a pause. The second
    // InternalTick therefore takes another branch and spends the time there.
    if (NextGridPosition == GridPosition && !LeaveRest()) {
        InternalTick(deltaTime);
        return;
    }
    State = BattleUnitState::Running;
    MovementPercentage += _runningSpeed * deltaTime;
    if (MovementPercentage < 1) return;

    State = BattleUnitState::Idle;
    MovementPercentage -= 1;
    GridPosition = NextGridPosition;
    // The claim moves to the new cell before the decision, which already asks the pathfinding from
    // there.
    _battle.Pathfinding().ClaimPosition(Pathing(), GridPosition);
    DecideOnArrival();

    // At speed 2, a surplus of 0.1 cells becomes 0.05 seconds. They may go into a step, an attack
    // or a pause, depending on what was decided.
    const float rest = MovementPercentage / _runningSpeed;
    MovementPercentage = 0;
    if (rest > 0) InternalTick(rest);
}

bool FloodFillPathfindingAttackUnit::LeaveRest() {
    // Differs from DecideOnArrival in one point: HasTargetInRange is not asked. A unit that has
    // just struck a wall or ended a pause thus follows the map unless it is near the end of its
    // path.
    if (_attackRange > 1) {
        const Cell pathEnding = GetPossiblePathEnding();
        if (IsNearPathEnding(pathEnding)) {
            TryGetBestPositionOrFindTarget(pathEnding);
            return !_isWaiting && !BattleTarget;
        }
    }
    FollowMap();
    return !_isWaiting && !BattleTarget;
}

void FloodFillPathfindingAttackUnit::DecideOnArrival() {
    if (_attackRange > 1) {
        const Cell pathEnding = GetPossiblePathEnding();
        if (IsNearPathEnding(pathEnding)) {
            TryGetBestPositionOrFindTarget(pathEnding);
            return;
        }
        if (_battle.Pathfinding().HasTargetInRange(Pathing(), _attackRange)) {
            // If the search finds nothing, no pause starts. NextGridPosition still equals
            // GridPosition, so the next walk goes through LeaveRest.
            SetBattleTarget(FindTarget(GridPosition));
            return;
        }
    }
    FollowMap();
}

void FloodFillPathfindingAttackUnit::FollowMap() {
    if (!_battle.Pathfinding().CanGetNextGridPosition(Pathing())) {
        // The map offers no step now; the unit asks again after the pause.
        _isWaiting = true;
        return;
    }
    const Cell next = _battle.Pathfinding().GetNextGridPosition(Pathing());
    // The map's answer is the unit's own cell, so the path ends here and the target must be within
    // reach.
    if (next == GridPosition) {
        SetTargetOrWait(FindTarget(GridPosition));
        return;
    }
    IBattleBuilding* obstacle =
        ClaimLayer == AttackTypeEnum::Air ? nullptr : _battle.TryGetBattleBuilding(next);
    // A living building on the next cell becomes the target whatever the unit desires. A destroyed
    // one no longer blocks the step, and flying units pass over both.
    if (obstacle && obstacle->IsAlive()) {
        _targetPositionToAttack = obstacle->GridPosition;
        SetBattleTarget(obstacle);
    } else {
        NextGridPosition = next;
    }
}

bool FloodFillPathfindingAttackUnit::IsNearPathEnding(Cell pathEnding) const {
    // A unit outside the grid does not count as near, however short the distance, and keeps
    // following the map.
    return GridPosition.Distance(pathEnding) <= _attackRange && BattleGrid::Contains(GridPosition);
}

// A ranged unit fights from where it stands, or by chance first steps nearer to where its way ends.
void FloodFillPathfindingAttackUnit::TryGetBestPositionOrFindTarget(Cell pathEnding) {
    std::vector<Cell> candidates;
    float best = std::numeric_limits<float>::max();
    for (int dx = -1; dx <= 1; ++dx)
        for (int dy = -1; dy <= 1; ++dy) {
            // Each of the nine cells is drawn for on its own, with a chance of 1 in the modifier:
            // 4 lets about a quarter through, 1 lets all pass, and below 1 nothing is drawn. The
            // draw comes before the checks on the cell, so the count of draws does not depend on
            // the position; moving it would change the later random choices.
            if (_rangedUnitMoveFowardChanceModifier < 1 ||
                _unitRandom.Next(0, _rangedUnitMoveFowardChanceModifier) != 0)
                continue;
            const Cell cell = GridPosition + Cell(dx, dy);
            const float distance = cell.Distance(pathEnding);
            if (cell == GridPosition || !BattleGrid::Contains(cell) ||
                !(distance <= best && distance <= _attackRange))
                continue;
            // A nearer cell throws out those collected so far, an equally near one joins them.
            // Distances of 3, 2 and 2 leave the last two.
            if (distance < best) candidates.clear();
            best = distance;
            candidates.push_back(cell);
        }
    if (candidates.empty())
        SetTargetOrWait(FindTarget(GridPosition));
    else
        NextGridPosition = candidates[size_t(_unitRandom.Next(0, int32_t(candidates.size())))];
}

// The best building of those with a cell in the square around a cell: by the unit's desire, then by their
// distance to the unit itself, then by their health, then as they were met.
IBattleBuilding* FloodFillPathfindingAttackUnit::FindTarget(Cell around) {
    // The fraction is cut off: a range of 2.5 searches 5 by 5 cells, and a range below 1 just the
    // cell itself.
    const auto reach = int32_t(_attackRange);
    IBattleBuilding* target = nullptr;
    std::tuple<int, float, float> best;
    for (int dx = -reach; dx <= reach; ++dx)
        for (int dy = -reach; dy <= reach; ++dy) {
            IBattleBuilding* building = _battle.TryGetBattleBuilding(around + Cell(dx, dy));
            // A building covers several cells and can be met more than once; the current best is
            // skipped here, and one already beaten loses again.
            if (!building || building == target || !building->IsAlive()) continue;
            // Compared from left to right, so the desire outweighs the rest: rank 0 at distance 5
            // wins over rank 1 at distance 1, and health matters only when both are equal.
            const std::tuple rank(RankOf(_battleDesire, building->BuildingType),
                                  building->OccupiedPositions().Distance(GridPosition), building->CurHealth);
            if (target && !(rank < best)) continue;
            target = building;
            best = rank;
        }
    // Nearest to the searched cell, which for the announcement is the end of the path and not the
    // unit's position.
    if (target) _targetPositionToAttack = target->OccupiedPositions().Nearest(around);
    return target;
}

void FloodFillPathfindingAttackUnit::SetTargetOrWait(IBattleEntry* target) {
    SetBattleTarget(target);
    // Without the pause the unit would stay at rest with no target, and Walk would repeat the same
    // decision without spending time.
    if (!target) _isWaiting = true;
}

void FloodFillPathfindingAttackUnit::Attack() {
    State = BattleUnitState::Attacking;
    StartDamage();
    // A wall in the way is struck once; then the map decides again.
    const auto* building = dynamic_cast<IBattleBuilding*>(BattleTarget);
    // The cast gives null when the target is a unit, which can happen after aggro; such a target
    // is kept.
    if (building && building->BuildingType == BattleBuildingTargetType::Wall &&
        _battleDesire != BattleDesire::Walls) {
        SetBattleTarget(nullptr);
        // TryAttack has set this to the wall's position. Left like that, Walk would take it for a
        // step already chosen and carry the unit there.
        NextGridPosition = GridPosition;
    }
    OnSuccessfulAttack.Raise();
}

void FloodFillPathfindingAttackUnit::Damage(float damageAmount, IBattleEntry* attackingEntry) {
    CurHealth -= damageAmount;
    OnDamageTaken.Raise();
    if (CurHealth <= 0) {
        State = BattleUnitState::Dead;
        // Gives up the claims on death, since InternalTick returns early from then on and would
        // not move them.
        _battle.Pathfinding().UnclaimAll(Pathing());
        SetBattleTarget(nullptr);
    } else if (attackingEntry) {
        // Reached only if the unit survives and the damage has a known source.
        TryAggro(*attackingEntry);
    }
}

void FloodFillPathfindingAttackUnit::TryAggro(IBattleEntry& entry) {
    if (&entry == BattleTarget) return;
    const Cell cell = ClosestCell(entry, GridPosition);
    // An attacker out of range is ignored, and the unit keeps its present target or path.
    if (cell.Distance(GridPosition) > _attackRange) return;
    // Replaces a target already chosen. A unit between two cells breaks off its step, as TryAttack
    // clears the progress and it fights from GridPosition; a pause is finished first.
    SetBattleTarget(&entry);
    _targetPositionToAttack = cell;
}

} // namespace Palvo::Battle
