#pragma once

#include "api/records/shop/Shop.h"
#include "stores/shop/IShopProvider.h"

namespace Palvo {

struct FakeShopProvider : IShopProvider {
    DateTime ResetTime;

    Promise<DateTime> GetShopResetTime() override { return Promise<DateTime>::Resolved(ResetTime); }
    void SetShopResetTime(DateTime newResetTime) override { ResetTime = newResetTime; }
    Promise<ShopItems> GetDailyDeals() override { return {}; }
    Promise<ShopItems> GetLootCrates() override { return {}; }
    Promise<ShopItems> GetSpeedUpPacks() override { return {}; }
    Promise<ShopItems> GetGoldOffers() override { return {}; }
    Promise<ShopItems> GetStoneOffers() override { return {}; }
    Promise<ShopItems> GetWoodOffers() override { return {}; }
    Promise<Ref<ShopItemPurchase>> Purchase(const std::string&) override { return {}; }
    Promise<LootCrateTypeSettings> GetLootCrateTypeSettings(uint32_t, ItemTypeEnum) override { return {}; }
    Promise<> Setup() override { return {}; }
    void Setup(const Ref<ShopRetrieve>&) override {}
};

} // namespace Palvo
