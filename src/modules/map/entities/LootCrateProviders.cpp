#include "modules/map/entities/LootCrateProviders.h"

#include "api/contracts/IApiClientTile.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/map/MapEntity.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/ApiExceptions.h"
#include "modules/map/entities/MapItemCollector.h"
#include "stores/Lists.h"
#include "stores/inventory/Gains.h"
#include "stores/inventory/IPlayerInventory.h"

#include <algorithm>

namespace Palvo {

Promise<Ref<LootcrateResourceCollection>> LootCrateBridge::OpenLootCrate(const MapEntity& lootCrate) {
    using Found = std::optional<Ref<LootcrateResourceCollection>>;
    const auto open = [this, lootCrate] {
        return _collector.Ask(lootCrate).Then(this, [](const Ref<LootcrateResourceCollection>& found) {
            if (found->ResourcesFound.empty() && found->ItemsFound.empty())
                throw UnreadableAnswerException("The answer does not tell what was in the crate");
            return found;
        });
    };
    // It was opened if it has gone and the player has more than before.
    const auto judge = [this, lootCrate](const GeneratedLootCrateItem& gains) {
        if (gains.Resources.empty() && gains.Items.empty()) return Promise<Found>::Resolved(Found());
        return _api.Get(uint32_t(lootCrate.Location.X), uint32_t(lootCrate.Location.Y))
            .Then(this, [id = lootCrate.EntityId, gains](const Ref<TileRetrieve>& tile) -> Found {
                if (FindBy(tile->Buildings, &MapEntity::EntityId, id)) return {};
                const auto found = std::make_shared<LootcrateResourceCollection>();
                found->ResourcesFound = gains.Resources;
                found->ItemsFound = gains.Items;
                found->OriginalPlayerInventory = gains.OriginalPlayerInventory;
                return found;
            });
    };
    return RunForGains(this, _playerInventory, _openings, lootCrate.EntityId, open, judge)
        .Then(this, [this, kind = lootCrate.BuildingType](const Ref<LootcrateResourceCollection>& found) {
            AttributionEvents::Log("MapCrateCollected");
            AttributionEvents::Log("MapCrateCollected." + ToString(kind));
            for (const InventoryItem& item : found->ItemsFound)
                _playerInventory.IsNewInventoryItem(item.ItemType)
                    .Then(this, [type = item.ItemType](bool isNew) {
                        if (isNew) AttributionEvents::Log("NewCardInMapCrate." + ToString(type));
                    });
            return found;
        });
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
