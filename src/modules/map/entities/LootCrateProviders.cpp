#include "modules/map/entities/LootCrateProviders.h"

#include "api/records/inventory/LootCrates.h"
#include "modules/map/entities/MapItemCollector.h"
#include "stores/inventory/IPlayerInventory.h"

#include <algorithm>

namespace Palvo {

Promise<Ref<LootcrateResourceCollection>> LootCrateBridge::OpenLootCrate(const MapEntity& lootCrate) {
    return _collector.Ask(lootCrate);
}

Promise<Ref<LootcrateResourceCollection>> TutorialLootCrateBridge::OpenLootCrate(const MapEntity&) {
    return _playerInventory.GetResourceItems().Then(this, [](const std::vector<Resource>& own) {
        const auto found = std::make_shared<LootcrateResourceCollection>();
        for (const auto& [type, before] : {std::pair(ResourceItemTypeEnum::Gold, 1000),
                                           {ResourceItemTypeEnum::Wood, 500},
                                           {ResourceItemTypeEnum::Rune, 0}})
            for (Resource one : own) {
                if (one.ResourceType != type) continue;
                one.ResourceValue = std::max(0, one.ResourceValue - before);
                found->ResourcesFound.push_back(one);
            }
        return Ref<LootcrateResourceCollection>(found);
    });
}

} // namespace Palvo
