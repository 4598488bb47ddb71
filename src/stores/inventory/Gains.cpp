#include "stores/inventory/Gains.h"

#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/LootCrates.h"
#include "stores/Lists.h"
#include "stores/inventory/IPlayerInventory.h"

#include <algorithm>

namespace Palvo {
namespace {

struct Belongings {
    std::vector<Resource> Resources;
    std::vector<InventoryItem> Items;
};

Promise<Belongings> AskForBelongings(Owner* owner, IPlayerInventory& inventory) {
    return inventory.GetResourceItems().Then(
        owner, [owner, &inventory](const std::vector<Resource>& resources) {
            return inventory.GetInventoryItems().Then(owner,
                                                      [resources](const std::vector<InventoryItem>& items) {
                                                          return Belongings{resources, items};
                                                      });
        });
}

template <class T, class Type, class Amount>
std::vector<T> Gained(const std::vector<T>& before, std::vector<T> now, Type T::*type, Amount T::*amount) {
    for (T& entry : now)
        if (const T* old = FindBy(before, type, entry.*type))
            entry.*amount = entry.*amount > old->*amount ? entry.*amount - old->*amount : 0;
    std::erase_if(now, [amount](const T& entry) { return entry.*amount == 0; });
    return now;
}

int64_t CountOf(const Belongings& owned, ItemTypeEnum type) {
    if (const auto* resource = FindBy(owned.Resources, &Resource::ResourceType, ResourceItemTypeEnum(type)))
        return resource->ResourceValue;
    const auto* item = FindBy(owned.Items, &InventoryItem::ItemType, InventoryItemTypeEnum(type));
    return item ? item->Count : 0;
}

bool HasRoom(const Belongings& owned, ItemTypeEnum type) {
    const auto* resource = FindBy(owned.Resources, &Resource::ResourceType, ResourceItemTypeEnum(type));
    return !resource || resource->ResourceMaxCapacity == 0 ||
           resource->ResourceValue < resource->ResourceMaxCapacity;
}

// The player may have collected, found or spent some of it meanwhile. But what is as it was had no part in
// any bargain, unless there was no room for it.
bool IsMade(const Bargain& bargain, const Belongings& before, const Belongings& now) {
    const auto changeOf = [&](ItemTypeEnum type) { return CountOf(now, type) - CountOf(before, type); };
    const int64_t got = changeOf(bargain.Got);
    if (got == 0 && HasRoom(now, bargain.Got)) return false;
    if (std::ranges::any_of(bargain.Given, [&](ItemTypeEnum type) { return changeOf(type) == 0; }))
        return false;
    return got > 0 ||
           std::ranges::any_of(bargain.Given, [&](ItemTypeEnum type) { return changeOf(type) < 0; });
}

} // namespace

Promise<AskForGains> NoteBelongings(Owner* owner, IPlayerInventory& inventory) {
    return AskForBelongings(owner, inventory)
        .Then(owner, [owner, &inventory](const Belongings& before) -> AskForGains {
            return [owner, &inventory, before] {
                return inventory.Setup()
                    .Then(owner, [owner, &inventory] { return AskForBelongings(owner, inventory); })
                    .Then(owner, [before](const Belongings& now) {
                        const auto gains = std::make_shared<GeneratedLootCrateItem>();
                        gains->Resources = Gained(before.Resources, now.Resources, &Resource::ResourceType,
                                                  &Resource::ResourceValue);
                        // Points for objectives are no belongings.
                        std::erase_if(gains->Resources, [](const Resource& resource) {
                            return resource.ResourceType == ResourceItemTypeEnum::ObjectivePoint;
                        });
                        gains->Items =
                            Gained(before.Items, now.Items, &InventoryItem::ItemType, &InventoryItem::Count);
                        gains->OriginalPlayerInventory = before.Resources;
                        return gains;
                    });
            };
        });
}

uint32_t CountOf(const GeneratedLootCrateItem& gains, ItemTypeEnum item) {
    const Resource* resource = FindBy(gains.Resources, &Resource::ResourceType, ResourceItemTypeEnum(item));
    if (resource) return uint32_t(resource->ResourceValue);
    const InventoryItem* owned = FindBy(gains.Items, &InventoryItem::ItemType, InventoryItemTypeEnum(item));
    return owned ? owned->Count : 0;
}

Promise<AskWhetherMade> NoteBargain(Owner* owner, IPlayerInventory& inventory, const Bargain& bargain) {
    return AskForBelongings(owner, inventory)
        .Then(owner, [=, &inventory](const Belongings& before) -> AskWhetherMade {
            return [=, &inventory] {
                return inventory.Setup()
                    .Then(owner, [owner, &inventory] { return AskForBelongings(owner, inventory); })
                    .Then(owner, [=](const Belongings& now) { return IsMade(bargain, before, now); });
            };
        });
}

} // namespace Palvo
