/*
 * Creates the summoned troops as soon as the tree is built, holds them back, and hands them over
 * to the battle as attackers all together once the time is up. After that the waiting list is
 * empty and Tick does nothing more, while the unit count stays as it was at the start.
 */
#include "battle/effects/BattleSummoningTree.h"

#include "battle/BattleFactory.h"
#include "battle/BattleRandom.h"

#include <functional>
#include <utility>

namespace Palvo::Battle {
namespace {

constexpr float TimeToSummon = 2;

// From the tree's cell: the ring around the four cells that the tree stands on.
constexpr Cell SpawnCells[] = {{-1, -1}, {-1, 0}, {-1, 1}, {-1, 2}, {0, -1}, {0, 2},
                               {1, -1},  {1, 2},  {2, -1}, {2, 0},  {2, 1},  {2, 2}};

} // namespace

BattleSummoningTree::BattleSummoningTree(IBattle& battle, const BattleSummoningTreeEntry& entry,
                                         const TroopStatsTable& troopStats)
    : IBattleSummoningTree(entry.PlacedAt), _battle(battle),
      _unitCount(int32_t(entry.SummonedTroops.size())) {
    // The seed depends on the cell alone, so a tree on the same cell draws the same positions
    // again. Troops take their draws in list order, and several may share a cell.
    BattleRandom random(int32_t(std::hash<Cell>()(entry.PlacedAt)));
    for (const SummonedTroopDetails& troop : entry.SummonedTroops) {
        const Cell cell = entry.PlacedAt + SpawnCells[random.Next(0, int32_t(std::size(SpawnCells)))];
        const BattleUnitEntry unit{troop.TroopType, troop.BattleUnitLevel, 0, cell, ""};
        _waitingUnits.push_back(BattleFactory::CreateBattleUnit(battle, unit, troopStats));
    }
}

void BattleSummoningTree::Tick(float deltaTime) {
    if (_waitingUnits.empty()) return;
    _elapsedTime += deltaTime;
    if (_elapsedTime < TimeToSummon) return;
    const float arrival = _battle.CurBattleTime() + 0.1f;
    // Emptying the list here is what keeps a later step from releasing the units twice.
    for (auto& unit : std::exchange(_waitingUnits, {}))
        _battle.AddAttackingUnitAtTime(std::move(unit), arrival);
}

} // namespace Palvo::Battle
