#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/ItemTypes.h"
#include "api/records/inventory/Resource.h"
#include "core/Errors.h"
#include "stores/inventory/IPlayerInventory.h"

#include <map>

namespace Palvo {

// Holds resources and no items.
struct FakePlayerInventory : IPlayerInventory {
    std::map<ResourceItemTypeEnum, Resource> Resources;

    Promise<Resource> GetResourceItem(ResourceItemTypeEnum type) override {
        const auto found = Resources.find(type);
        if (found == Resources.end()) return Promise<Resource>::Rejected(Error("The inventory is unknown"));
        return Promise<Resource>::Resolved(found->second);
    }
    Promise<std::vector<Resource>> GetResourceItems() override { return {}; }
    Promise<> SetResourceItem(const Resource&) override { return {}; }
    Promise<bool> CanAfford(const std::vector<Resource>&) override { return {}; }
    Promise<> UpdateResources(const std::vector<Resource>&) override { return {}; }

    Promise<std::vector<InventoryItem>> GetInventoryItems() override { return {}; }
    Promise<InventoryItem> GetInventoryItem(InventoryItemTypeEnum) override { return {}; }
    Promise<> SetInventoryItem(const InventoryItem&) override { return {}; }
    Promise<InventoryItem> UpgradeInventoryItem(InventoryItemTypeEnum) override { return {}; }
    Promise<Ref<AppliedInventoryItem>> ApplyInventoryItem(const ApplyInventoryItemArgs&) override {
        return {};
    }
    Promise<bool> CanAfford(const std::vector<InventoryItem>&) override { return {}; }
    Promise<> UpdateInventory(const std::vector<InventoryItem>&) override { return {}; }
    Promise<bool> IsNewInventoryItem(InventoryItemTypeEnum) override { return {}; }
    Promise<> SetInventoryItemNew(InventoryItemTypeEnum, bool) override { return {}; }
    Promise<ItemRarityTypeEnum> GetItemRarity(InventoryItemTypeEnum) override { return {}; }
    Promise<std::vector<Ref<InventoryItemStats>>> GetAllInventoryItemStats() override { return {}; }
    Promise<Ref<InventoryItemStats>> GetInventoryItemStats(InventoryItemTypeEnum) override { return {}; }
    void SetInvetoryQueue(const std::vector<ResourceTransaction>&) override {}
    void Setup(const Inventory&) override {}
    Promise<> Setup() override { return {}; }
};

} // namespace Palvo
