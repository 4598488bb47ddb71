/*
 * Decides which buildings are targets for a desire; LayOut asks it for each captured building, and
 * walls that are no target become Standing::Wall there.
 */
#include "battle/pathfinding/BaseCapture.h"

namespace Palvo::Battle {

bool IsTarget(BattleDesire desire, BattleBuildingTargetType buildingType) {
    switch (desire) {
    case BattleDesire::Resource:
        return buildingType == BattleBuildingTargetType::Resource;
    case BattleDesire::Defense:
        return buildingType == BattleBuildingTargetType::Defense;
    case BattleDesire::GreatHall:
        return buildingType == BattleBuildingTargetType::GreatHall;
    case BattleDesire::Walls:
        return buildingType == BattleBuildingTargetType::Wall;
    default:
        // Desires without a case of their own, such as Buildings, accept anything but walls.
        return buildingType != BattleBuildingTargetType::Wall;
    }
}

} // namespace Palvo::Battle
