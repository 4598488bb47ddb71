#pragma once

#include "battle/BattleEntities.h"
#include "battle/BattleInput.h"

namespace Palvo {

struct BattleFrame;

// Shows a battle on the base that the base view has loaded: its troops, its shots and spells, and what
// becomes of its buildings. The driver of the battle calls it, on the main thread.
class IBattleViews {
public:
    virtual ~IBattleViews() = default;

    // What an earlier battle left on the base goes. Buildings can be damaged already.
    virtual void Begin(const BattleFrame& frame) = 0;
    // Once a frame until the end, also in a pause and after the last step. Views of new units, crosshairs
    // over first targets, ruins: all of them follow from the frame.
    virtual void Show(const BattleFrame& frame) = 0;
    // On their way: they take effect at this time of the battle.
    virtual void AddSpell(const Battle::BattleSpellEntry& spell, const SpellLevelStat& figures) = 0;
    virtual void AddSummoningTree(Battle::Cell cell, float atTime) = 0;
    // Nothing of the battle may be read any more. What moves goes after two seconds; the base stays as it was
    // left, until another one is loaded.
    virtual void End() = 0;

    // For an attacker who chooses where to deploy: the ground around the buildings is lit, until it fades.
    virtual void SetOutlined(bool isOutlined) = 0;
    virtual void ShowDeploymentRing(GridPosition tile) = 0;
};

} // namespace Palvo
