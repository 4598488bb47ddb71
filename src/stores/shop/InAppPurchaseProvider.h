#pragma once

#include "api/records/shop/Shop.h"
#include "core/LaterTries.h"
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

class InAppPurchaseProvider final : public IInAppPurchaseProvider, private Store {
public:
    struct Needs {
        IPhoneStore& PhoneStore;
        // What money buys is kept by these.
        IPlayerInventory& Inventory;
        ISkinProvider& Skins;
        IDailyRewardProvider& DailyRewards;
        ISpecialOffersProvider& SpecialOffers;
        ISubscriptionProvider& Subscriptions;
        IApplication& Application;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        PromiseTimerRunner& Timers;
        Palvo::LogoutSignal& LogoutSignal;
        Palvo::SelectPurchasableItemsSignal& SelectPurchasableItemsSignal;
    };
    explicit InAppPurchaseProvider(const Needs& needs);

    void Setup(const PurchasableItemsCollection& purchasableItems) override;
    Promise<> Setup() override;
    Promise<ProductInfo> GetProduct(InAppPurchaseTypeEnum inAppPurchaseType) override;
    Promise<> Purchase(InAppPurchaseTypeEnum inAppPurchaseType) override;

private:
    std::string ProductIdOf(const PurchasableItem& item) const;
    void Offer(const Ref<PurchasableItem>& item);
    Promise<> LoadPrices();
    Promise<> FetchUnfinished(); // what was confirmed and has not come yet
    void FetchLater();
    Promise<> FetchGoods(const std::vector<std::string>& purchaseIds);
    void TellThatItWillArrive();
    // Settles as the answer does, or with a failure when it takes too long.
    Promise<> InTime(const Promise<>& answer);

    Needs _needs;
    OrderedMap<InAppPurchaseTypeEnum, Ref<PurchasableItem>> _catalogue;
    OrderedMap<std::string, StoreProduct> _products; // those with a price, by their identifiers in the store
    std::vector<ItemTypeEnum> _selectedItems;
    SharedRequest _priceRequest;
    LaterTries _fetches{5, 10};
    bool _isBuying = false;
};

} // namespace Palvo
