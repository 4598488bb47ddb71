#include "stores/inventory/Gains.h"

#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/ItemTypes.h"
#include "api/records/inventory/LootCrates.h"
#include "stores/Lists.h"
#include "stores/inventory/IPlayerInventory.h"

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

Promise<Ref<AppliedInventoryItem>> UseUp(Owner* owner, IPlayerInventory& inventory,
                                         PaidCommand<Ref<AppliedInventoryItem>>& commands,
                                         const ApplyInventoryItemArgs& args) {
    using Found = std::optional<Ref<AppliedInventoryItem>>;
    const auto count = [owner, &inventory, item = InventoryItemTypeEnum(args.ItemType)] {
        return inventory.GetInventoryItem(item).Then(owner,
                                                     [](const InventoryItem& owned) { return owned.Count; });
    };
    return count().Then(owner, [=, &inventory, &commands](uint32_t before) {
        return commands.Run(
            owner, ToString(args.ItemType), [&inventory, args] { return inventory.ApplyInventoryItem(args); },
            [=, &inventory] {
                return inventory.Setup().Then(owner, count).Then(owner, [before](uint32_t now) {
                    return now < before ? Found(std::make_shared<AppliedInventoryItem>()) : Found();
                });
            });
    });
}

} // namespace Palvo
