#pragma once

#include "api/records/shop/Shop.h"
#include "stores/shop/IInAppPurchaseProvider.h"

namespace Palvo {

// Knows what is for sale, and lets the test settle a purchase.
struct FakeInAppPurchases : IInAppPurchaseProvider {
    PurchasableItemsCollection Catalogue;
    Promise<> Bought;

    void Setup(const PurchasableItemsCollection& items) override { Catalogue = items; }
    Promise<> Setup() override { return Promise<>::Resolved(); }
    Promise<ProductInfo> GetProduct(InAppPurchaseTypeEnum) override { return {}; }
    Promise<> Purchase(InAppPurchaseTypeEnum) override { return Bought; }
};

} // namespace Palvo
