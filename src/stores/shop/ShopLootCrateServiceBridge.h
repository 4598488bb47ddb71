#pragma once

#include "core/Owner.h"
#include "stores/shop/IShopLootCrateService.h"

namespace Palvo {

class IShopProvider;

class ShopLootCrateServiceBridge final : public IShopLootCrateService, private Owner {
public:
    explicit ShopLootCrateServiceBridge(IShopProvider& shopProvider) : _shopProvider(shopProvider) {}

    void SetShopLootCrateItemId(const std::string& itemId) override { _itemId = itemId; }
    Promise<Ref<GeneratedLootCrateItem>> GetShopLootCrateItem() override;

private:
    IShopProvider& _shopProvider;
    std::string _itemId;
};

} // namespace Palvo
