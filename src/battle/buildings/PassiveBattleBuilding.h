#pragma once

#include "battle/buildings/BattleBuilding.h"

namespace Palvo::Battle {

// A building that never attacks. What it holds for the attacker drains as it is damaged.
class PassiveBattleBuilding final : public BattleBuilding {
public:
    PassiveBattleBuilding(BattleBuildingTargetType buildingType, const BattleBuildingArgs& args,
                          ItemTypeEnum lootableType, const std::optional<Resource>& startingReserve);

    void Tick(float) override {}

private:
    void OnHealthLost() override;
};

} // namespace Palvo::Battle
