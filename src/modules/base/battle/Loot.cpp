#include "modules/base/battle/Loot.h"

#include "battle/IBattle.h"

namespace Palvo {

OrderedMap<ItemTypeEnum, int32_t> TakenLoot(const Battle::IBattle& battle) {
    OrderedMap<ItemTypeEnum, int32_t> taken = battle.ResourcesPlundered();
    for (const auto& building : battle.BattleBuildings()) {
        if (!building->ReserveTaken) continue;
        const auto type = ItemTypeEnum(building->ReserveTaken->ResourceType);
        if (int32_t* amount = taken.Find(type)) *amount += building->ReserveTaken->ResourceValue;
    }
    return taken;
}

} // namespace Palvo
