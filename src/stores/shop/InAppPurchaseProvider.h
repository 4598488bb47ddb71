#pragma once

#include "api/records/shop/Shop.h"
#include "core/OrderedMap.h"
#include "stores/Store.h"
#include "stores/shop/IInAppPurchaseProvider.h"
#include "stores/shop/IPhoneStore.h"

namespace Palvo {

class IApplication;
class IDailyRewardProvider;
class IDialogService;
class IPlayerInventory;
class ISkinProvider;
class ISpecialOffersProvider;
class ISubscriptionProvider;
class ITextProvider;
struct SelectPurchasableItemsSignal;

// The stores that hold what money buys.
struct PurchasedGoods {
    IPlayerInventory& Inventory;
    ISkinProvider& Skins;
    IDailyRewardProvider& DailyRewards;
    ISpecialOffersProvider& SpecialOffers;
    ISubscriptionProvider& Subscriptions;
};

class InAppPurchaseProvider final : public IInAppPurchaseProvider, private Store {
public:
    InAppPurchaseProvider(IPhoneStore& phoneStore, PurchasedGoods& goods, IApplication& application,
                          IDialogService& dialogs, ITextProvider& texts, PromiseTimerRunner& timers,
                          LogoutSignal& logoutSignal,
                          SelectPurchasableItemsSignal& selectPurchasableItemsSignal);

    void Setup(const PurchasableItemsCollection& purchasableItems) override;
    Promise<> Setup() override;
    Promise<ProductInfo> GetProduct(InAppPurchaseTypeEnum inAppPurchaseType) override;
    Promise<> Purchase(InAppPurchaseTypeEnum inAppPurchaseType) override;

private:
    std::string ProductIdOf(const PurchasableItem& item) const;
    Promise<> LoadPrices();
    void FetchUnfinished();
    Promise<> FetchGoods(const std::vector<std::string>& purchaseIds);
    void TellThatItWillArrive();
    // Settles as the answer does, or with a failure when it takes too long.
    Promise<> InTime(const Promise<>& answer);

    IPhoneStore& _phoneStore;
    PurchasedGoods& _goods;
    IApplication& _application;
    IDialogService& _dialogs;
    ITextProvider& _texts;

    OrderedMap<InAppPurchaseTypeEnum, Ref<PurchasableItem>> _catalogue;
    OrderedMap<std::string, StoreProduct> _products; // those with a price, by their identifiers in the store
    std::vector<ItemTypeEnum> _selectedItems;
    SharedRequest _priceRequest;
    bool _isBuying = false;
};

} // namespace Palvo
