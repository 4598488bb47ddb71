#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemRarityTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct AppliedInventoryItem;
struct ApplyInventoryItemArgs;
struct Inventory;
struct InventoryItem;
struct InventoryItemStats;
struct InventoryRetrieve;
enum class InventoryItemTypeEnum : int32_t;
struct Resource;
enum class ResourceItemTypeEnum : int32_t;
struct ResourceTransaction;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// What the player owns: resources and items, kept current with the server, and the catalogue of item kinds.
// Questions wait until the inventory is known.
class IPlayerInventory {
public:
    virtual ~IPlayerInventory() = default;
    Event<const std::vector<InventoryItem>&> OnInventoryItemsChanged;
    Event<const std::vector<Resource>&> OnResourceItemsChanged;
    Event<const std::vector<Ref<InventoryItemStats>>&> OnInventoryItemStatsChanged;
    Event<const ResourceTransaction&> OnResourceTransactionOccurs; // a change that was due has been applied
    Event<const InventoryRetrieve&> OnRetrieved; // anew, with the army that the same answer tells of

    virtual Promise<std::vector<InventoryItem>> GetInventoryItems() = 0;
    virtual Promise<InventoryItem> GetInventoryItem(InventoryItemTypeEnum inventoryItemType) = 0;
    virtual Promise<> SetInventoryItem(const InventoryItem& inventoryItem) = 0;
    virtual Promise<InventoryItem> UpgradeInventoryItem(InventoryItemTypeEnum inventoryItemType) = 0;
    virtual Promise<Ref<AppliedInventoryItem>> ApplyInventoryItem(const ApplyInventoryItemArgs& args) = 0;
    virtual Promise<bool> CanAfford(const std::vector<InventoryItem>& inventoryItems) = 0;
    virtual Promise<> UpdateInventory(const std::vector<InventoryItem>& updatedInventoryItems) = 0;
    virtual Promise<bool> IsNewInventoryItem(InventoryItemTypeEnum inventoryItemType) = 0;
    virtual Promise<> SetInventoryItemNew(InventoryItemTypeEnum inventoryItemType, bool isNew) = 0;
    virtual Promise<ItemRarityTypeEnum> GetItemRarity(InventoryItemTypeEnum inventoryItemType) = 0;

    virtual Promise<std::vector<Resource>> GetResourceItems() = 0;
    virtual Promise<Resource> GetResourceItem(ResourceItemTypeEnum resourceItemType) = 0;
    virtual Promise<> SetResourceItem(const Resource& resource) = 0;
    virtual Promise<bool> CanAfford(const std::vector<Resource>& inventoryItemCosts) = 0;
    virtual Promise<> UpdateResources(const std::vector<Resource>& updatedResourceInventory) = 0;

    virtual Promise<std::vector<Ref<InventoryItemStats>>> GetAllInventoryItemStats() = 0;
    virtual Promise<Ref<InventoryItemStats>>
    GetInventoryItemStats(InventoryItemTypeEnum inventoryItemType) = 0;

    // Replaces the changes that fall due later.
    virtual void SetInvetoryQueue(const std::vector<ResourceTransaction>& resourceTransactionQueue) = 0;
    virtual void Setup(const Inventory& inventory) = 0;
    virtual Promise<> Setup() = 0; // asks the server
};

} // namespace Palvo
