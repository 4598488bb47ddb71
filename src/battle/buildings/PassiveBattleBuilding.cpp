#include "battle/buildings/PassiveBattleBuilding.h"

#include <algorithm>
#include <cmath>

namespace Palvo::Battle {

PassiveBattleBuilding::PassiveBattleBuilding(BattleBuildingTargetType buildingType,
                                             const BattleBuildingArgs& args, ItemTypeEnum lootableType,
                                             const std::optional<Resource>& startingReserve)
    : BattleBuilding(buildingType, args) {
    LootableType = lootableType;
    if (!startingReserve) return;
    const int32_t reserve = startingReserve->ResourceValue;
    // A building that never had any health has given up everything.
    ReserveTaken = Resource{startingReserve->ResourceType, MaxHealth > 0 ? 0 : reserve, reserve};
}

void PassiveBattleBuilding::OnHealthLost() {
    if (!ReserveTaken || MaxHealth <= 0) return;
    const float taken = (1 - CurHealth / MaxHealth) * float(ReserveTaken->ResourceMaxCapacity);
    constexpr float most = 2147483520; // that is still a whole number of 32 bits
    ReserveTaken->ResourceValue = int32_t(std::min(most, std::floor(taken)));
}

} // namespace Palvo::Battle
