#pragma once

#include "stores/tests/FakePlayerInventory.h"

#include <vector>

namespace Palvo {

// An inventory whose resources and items are known, and stay as they are when the server is asked.
struct FakeBelongings : FakePlayerInventory {
    std::vector<InventoryItem> Items;

    Promise<std::vector<Resource>> GetResourceItems() override {
        std::vector<Resource> all;
        for (const auto& [type, resource] : Resources) all.push_back(resource);
        return Promise<std::vector<Resource>>::Resolved(all);
    }
    Promise<std::vector<InventoryItem>> GetInventoryItems() override {
        return Promise<std::vector<InventoryItem>>::Resolved(Items);
    }
    Promise<> Setup() override { return Promise<>::Resolved(); }
    using FakePlayerInventory::Setup;
};

} // namespace Palvo
