#include "modules/base/battle/tutorial/StagedBattle.h"

#include "battle/BaseInBattle.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"

namespace Palvo {

using namespace Battle;

BattleInput StageBattle(IBaseViewer& baseViewer) {
    std::vector<Ref<ParcelBuilding>> buildings;
    for (IBaseBuildingController* shown : baseViewer.BaseBuildingControllers())
        buildings.push_back(shown->ParcelBuilding());
    BattleInput input;
    input.BattleBuildingStats = GetBuildingStats(buildings, {});
    input.BattleBuildingEntries = GetBattleBuildingEntries(buildings, PalvoTime::UtcNow());
    for (BattleBuildingEntry& entry : input.BattleBuildingEntries) {
        entry.IsActive = true;
        entry.CurrentHealth.reset();
        entry.LootableResourceReserve.reset();
    }
    return input;
}

} // namespace Palvo
