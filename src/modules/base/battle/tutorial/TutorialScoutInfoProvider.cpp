#include "modules/base/battle/tutorial/TutorialScoutInfoProvider.h"

#include "api/records/inventory/Inventory.h"
#include "core/Log.h"
#include "foundation/contracts/ITutorialResourceProvider.h"
#include "modules/base/battle/attack/BattleViewModel.h"
#include "modules/base/battle/attack/Deployment.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/player/IPlayerProfile.h"

namespace Palvo {

Promise<> TutorialScoutInfoProvider::Setup(const Ref<ScoutRetrieve>&) {
    _axemen.clear();
    for (int32_t i = 1; i <= TotalTroopCount(); ++i) _axemen.push_back(std::to_string(i));
    _battle.Deploy().Set({{TroopTypeEnum::Axeman, uint32_t(_axemen.size())}}, {});
    _battle.Deploy().PreparedTroops()[0].SetIsSelected(true);
    _battle.GetEnemyResources()->Initialize("Tarvek-Oru", AvailableResources());

    // The inventory may ask the server first: nobody waits for it.
    ShowStores({{ResourceItemTypeEnum::Gold}, {ResourceItemTypeEnum::Wood}, {ResourceItemTypeEnum::Stone}});
    const auto log = [](const std::exception_ptr& error) {
        Log::Exception(error, "TutorialScoutInfoProvider.Setup Failed to setup UpdateResources!");
    };
    _inventory.GetResourceItems()
        .Then(this, [this](const std::vector<Resource>& resources) { ShowStores(resources); })
        .Catch(this, log);
    _inventory.GetInventoryItems()
        .Then(this, [this](const std::vector<InventoryItem>& items) { _troopLevels = TroopLevelsIn(items); })
        .Catch(this, log);
    return _profile.GetTotalCrowns()
        .Then(this,
              [this](int32_t total) {
                  _maxCrownsAvailable = total;
                  _battle.SetAvailableCrowns(total);
              })
        .Catch(this, [](const std::exception_ptr& error) {
            Log::Exception(error, "TutorialScoutInfoProvider.Setup Failed to setup MaxCrownsAvailable!");
        });
}

void TutorialScoutInfoProvider::ShowStores(std::vector<Resource> resources) {
    for (Resource& resource : resources)
        resource.ResourceValue = resource.ResourceType == ResourceItemTypeEnum::Gold   ? _resources.Gold()
                                 : resource.ResourceType == ResourceItemTypeEnum::Wood ? _resources.Wood()
                                                                                       : _resources.Stone();
    _battle.GetPlayerResources()->Initialize("My Resources", resources);
}

std::vector<Resource> TutorialScoutInfoProvider::AvailableResources() const {
    return {{ResourceItemTypeEnum::Wood, 500, 500}, {ResourceItemTypeEnum::Gold, 1000, 1000}};
}

int32_t TutorialScoutInfoProvider::CurrentTroopCount(TroopTypeEnum troopType) {
    return troopType == TroopTypeEnum::Axeman ? int32_t(_axemen.size()) : 0;
}

std::string TutorialScoutInfoProvider::DequeueTroopId(TroopTypeEnum troopType) {
    if (CurrentTroopCount(troopType) < 1) return {};
    std::string id = std::move(_axemen.front());
    _axemen.pop_front();
    _battle.Deploy().Use(troopType);
    return id;
}

} // namespace Palvo
