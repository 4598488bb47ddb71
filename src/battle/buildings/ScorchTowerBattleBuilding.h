#pragma once

#include "battle/buildings/BattleBuilding.h"

#include <vector>

namespace Palvo::Battle {

// A tower that, while its fire burns, thaws the defenders around it as soon as a spell of certain kinds
// freezes them, and protects them from then on.
class ScorchTowerBattleBuilding final : public BattleBuilding {
public:
    ScorchTowerBattleBuilding(IBattle& battle, const BattleBuildingArgs& args, float protectionRange,
                              bool isBonfireActive, std::vector<SpellTypeEnum> spellsBlocked);

    void Tick(float deltaTime) override;

private:
    void FindProtectedBuildings();
    void Thaw(FreezeHelper& freezable) const;

    IBattle& _battle;
    const float _protectionRange;
    const bool _bonfireActive;
    const std::vector<SpellTypeEnum> _defendableTypes;
    bool _isFirstTick = true;
    std::vector<FreezeHelper*> _inRangeFreezable;
};

} // namespace Palvo::Battle
