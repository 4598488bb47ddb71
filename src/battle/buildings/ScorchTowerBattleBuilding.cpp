/*
 * Ends freezes on the defenders around the tower, step by step, if the spell behind them is one
 * that it blocks. Buildings are looked up once and kept as a list of freeze helpers, while units
 * are searched anew in each step because they move and arrive later. Without an active bonfire a
 * step does nothing.
 */
#include "battle/buildings/ScorchTowerBattleBuilding.h"

#include "battle/effects/Areas.h"

#include <algorithm>
#include <utility>

namespace Palvo::Battle {

ScorchTowerBattleBuilding::ScorchTowerBattleBuilding(IBattle& battle, const BattleBuildingArgs& args,
                                                     float protectionRange, bool isBonfireActive,
                                                     std::vector<SpellTypeEnum> spellsBlocked)
    : BattleBuilding(BattleBuildingTargetType::None, args), _battle(battle),
      _protectionRange(protectionRange), _bonfireActive(isBonfireActive),
      _defendableTypes(std::move(spellsBlocked)) {}

void ScorchTowerBattleBuilding::Tick(float) {
    if (!_bonfireActive) return;
    // Comes before the check for a dead tower, so the one search is used up on the first step
    // either way.
    if (std::exchange(_isFirstTick, false)) FindProtectedBuildings();
    if (State == BattleBuildingState::Dead) return;
    for (FreezeHelper* freezable : _inRangeFreezable) Thaw(*freezable);
    ForEachDefendingUnit(_battle, GridPosition, _protectionRange, [this](IBattleUnit& unit) {
        if (FreezeHelper* freezable = unit.Freezable()) Thaw(*freezable);
    });
}

void ScorchTowerBattleBuilding::FindProtectedBuildings() {
    ForEachBuilding(_battle, GridPosition, _protectionRange, [this](IBattleBuilding& building) {
        // Holds plain pointers, so the buildings must outlive the tower's last step.
        if (FreezeHelper* freezable = building.Freezable()) _inRangeFreezable.push_back(freezable);
    });
}

void ScorchTowerBattleBuilding::Thaw(FreezeHelper& freezable) const {
    // The cast needs freeze types and spell types to share their numbers.
    const auto spell = SpellTypeEnum(freezable.FreezeType());
    if (freezable.IsFrozen() &&
        std::find(_defendableTypes.begin(), _defendableTypes.end(), spell) != _defendableTypes.end())
        freezable.StopFreeze();
}

} // namespace Palvo::Battle
