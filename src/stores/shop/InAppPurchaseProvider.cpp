#include "stores/shop/InAppPurchaseProvider.h"

#include "core/Errors.h"
#include "core/Numbers.h"
#include "core/PromiseTimer.h"
#include "engine/contracts/IApplication.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITextProvider.h"
#include "foundation/contracts/SessionSignals.h"
#include "stores/base/ISkinProvider.h"
#include "stores/events/IDailyRewardProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/ISpecialOffersProvider.h"
#include "stores/shop/ISubscriptionProvider.h"
#include "stores/shop/ShopSignals.h"

namespace Palvo {
namespace {

constexpr float LongestAnswer = 10; // seconds

bool IsPrice(const std::string& text) {
    double price;
    return text.find_first_not_of("0123456789.") == text.npos && TryParseNumber(text, price);
}

} // namespace

InAppPurchaseProvider::InAppPurchaseProvider(const Needs& needs) : Store(needs.Timers), _needs(needs) {
    ForgetSetupAfter(_needs.LogoutSignal);
    _needs.LogoutSignal.Subscribe(this, [this] {
        _catalogue.Clear();
        _selectedItems.clear();
    });
    _needs.SelectPurchasableItemsSignal.Subscribe(
        this, [this](const std::vector<ItemTypeEnum>& items) { _selectedItems = items; });
}

std::string InAppPurchaseProvider::ProductIdOf(const PurchasableItem& item) const {
    return _needs.Application.Platform() == ApplicationPlatform::IPhonePlayer ? item.IosProductId
                                                                              : item.AndroidProductId;
}

void InAppPurchaseProvider::Setup(const PurchasableItemsCollection& purchasableItems) {
    _catalogue.Clear();
    for (const Ref<PurchasableItem>& item : purchasableItems)
        if (!_catalogue.Contains(item->InAppPurchaseType)) Offer(item);
    FinishSetup();
    Setup().Catch(this, [](const std::exception_ptr& error) {
        Log::Exception(error, "InAppPurchaseProvider.Setup() Failed!");
    });
}

void InAppPurchaseProvider::Offer(const Ref<PurchasableItem>& item) {
    if (!ProductIdOf(*item).empty()) _catalogue.Set(item->InAppPurchaseType, item);
}

Promise<> InAppPurchaseProvider::Setup() {
    return _priceRequest.Run(this, [this] {
        if (!_isBuying) FetchUnfinished().Catch(this, [this](const std::exception&) { FetchLater(); });
        return InTime(LoadPrices());
    });
}

Promise<> InAppPurchaseProvider::InTime(const Promise<>& answer) {
    const Promise<> outcome;
    outcome.Follow(answer);
    _timers.Wait(this, LongestAnswer).Then(this, [outcome] {
        outcome.Reject(Error("The answer takes too long"));
    });
    return outcome;
}

Promise<> InAppPurchaseProvider::LoadPrices() {
    std::vector<std::string> ids;
    for (const auto& [type, item] : _catalogue) ids.push_back(ProductIdOf(*item));
    return _needs.PhoneStore.GetProducts(ids).Then(this, [this](const std::vector<StoreProduct>& products) {
        for (const StoreProduct& product : products)
            if (IsPrice(product.Price)) _products.Set(product.Id, product);
    });
}

Promise<ProductInfo> InAppPurchaseProvider::GetProduct(InAppPurchaseTypeEnum inAppPurchaseType) {
    return WhenSetup([this, inAppPurchaseType] {
        const Ref<PurchasableItem>* found = _catalogue.Find(inAppPurchaseType);
        if (!found) throw Error(ToString(inAppPurchaseType) + " is not for sale");
        const Ref<PurchasableItem> item = *found;
        const std::string id = ProductIdOf(*item);
        return (_products.Contains(id) ? Promise<>::Resolved() : Setup()).Then(this, [this, item, id] {
            const StoreProduct* product = _products.Find(id);
            if (!product) throw Error("The store has no price for " + ToString(item->InAppPurchaseType));
            return ProductInfo{.ProductType = item->InAppPurchaseType,
                               .LocalizedPriceString = product->PriceText,
                               .LocalizedTitle = product->Title,
                               .LocalizedDescription = product->Description,
                               .IsoCurrencyCode = product->CurrencyCode,
                               .LocalizedPrice = product->Price,
                               .PurchasableItem = item};
        });
    });
}

Promise<> InAppPurchaseProvider::Purchase(InAppPurchaseTypeEnum inAppPurchaseType) {
    const std::vector<ItemTypeEnum> selectedItems = std::exchange(_selectedItems, {});
    if (_isBuying) return Promise<>::Rejected(Error("Can only buy one thing at a time"));
    const Ref<PurchasableItem>* item = _catalogue.Find(inAppPurchaseType);
    if (!item) return Promise<>::Rejected(Error(ToString(inAppPurchaseType) + " is not for sale"));
    _isBuying = true;
    return _needs.PhoneStore.Buy(ProductIdOf(**item), selectedItems)
        .Then(this,
              [this](const StorePurchase& purchase) {
                  const Promise<> fetched = purchase.IsPaid
                                                ? FetchGoods({purchase.Id})
                                                : Promise<>::Rejected(Error("The store does not answer"));
                  return fetched.Catch(this, [this](const std::exception_ptr& error) {
                      Log::Exception(error, "InAppPurchaseProvider.Purchase() - The goods are late");
                      TellThatItWillArrive();
                      FetchLater();
                  });
              })
        .Finally(this, [this] { _isBuying = false; });
}

Promise<> InAppPurchaseProvider::FetchUnfinished() {
    const auto fetch = [this](const std::vector<StorePurchase>& purchases) {
        std::vector<std::string> paid;
        for (const StorePurchase& purchase : purchases)
            if (purchase.IsPaid) paid.push_back(purchase.Id);
        const Promise<> fetched = paid.empty() ? Promise<>::Resolved() : FetchGoods(paid);
        return fetched.Then(this, [isAll = paid.size() == purchases.size()] {
            if (!isAll) throw Error("The store does not answer");
        });
    };
    return InTime(_needs.PhoneStore.GetUnfinished().Then(this, fetch));
}

void InAppPurchaseProvider::FetchLater() {
    _fetches.Begin([this] { return FetchUnfinished(); });
}

Promise<> InAppPurchaseProvider::FetchGoods(const std::vector<std::string>& purchaseIds) {
    return InTime(All({_needs.Inventory.Setup(), _needs.Skins.Setup(), _needs.DailyRewards.Setup(),
                       _needs.SpecialOffers.Setup(), _needs.Subscriptions.Setup()})
                      .Then(this, [this] { return _needs.SpecialOffers.GetAllSpecialOffers(); })
                      .Then(this,
                            [this](const std::vector<Ref<PurchasableItem>>& offers) {
                                // One purchase may have unlocked the next.
                                for (const Ref<PurchasableItem>& offer : offers) Offer(offer);
                            })
                      .Then(this, [this, purchaseIds] {
                          for (const std::string& id : purchaseIds) _needs.PhoneStore.Finish(id);
                          // Who hears it looks at all the rest.
                          RaiseLogged(
                              "InAppPurchaseProvider.FetchGoods() - OnSubscriptionUpdated Invoke Failed!",
                              _needs.Subscriptions.OnSubscriptionUpdated, SubscriptionTypeEnum::BuilderPass);
                      }));
}

void InAppPurchaseProvider::TellThatItWillArrive() {
    _needs.Texts.GetText(std::vector<std::string>{"Shop.PurchaseIsLate.Title", "Shop.PurchaseIsLate.Body"})
        .Then(this, [this](const std::vector<std::string>& texts) {
            _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
        });
}

} // namespace Palvo
