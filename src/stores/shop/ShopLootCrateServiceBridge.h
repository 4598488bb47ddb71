#pragma once

#include "core/Owner.h"
#include "stores/shop/IShopLootCrateService.h"

namespace Palvo {

struct IApiClientPlayer;

class ShopLootCrateServiceBridge final : public IShopLootCrateService, private Owner {
public:
    explicit ShopLootCrateServiceBridge(IApiClientPlayer& api) : _api(api) {}

    void SetShopLootCrateItemId(const std::string& itemId) override { _itemId = itemId; }
    Promise<Ref<GeneratedLootCrateItem>> GetShopLootCrateItem() override;

private:
    IApiClientPlayer& _api;
    std::string _itemId;
};

} // namespace Palvo
