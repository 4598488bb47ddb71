#pragma once

#include "api/records/shop/Shop.h"
#include "stores/Store.h"
#include "stores/shop/IShopSetupService.h"

namespace Palvo {

class IInAppPurchaseProvider;
class IShopProvider;
class ISpecialOffersProvider;
class ISubscriptionProvider;
struct IApiClientPlayer;

// Either of the two answers may fail alone: its stores then keep what they have, or start empty until the
// next try.
class ShopSetupServiceBridge final : public IShopSetupService, private Store {
public:
    ShopSetupServiceBridge(IApiClientPlayer& api, IShopProvider& shopProvider,
                           IInAppPurchaseProvider& inAppPurchaseProvider,
                           ISpecialOffersProvider& specialOffersProvider,
                           ISubscriptionProvider& subscriptionProvider, PromiseTimerRunner& timers,
                           LogoutSignal& logoutSignal);

    Promise<> Setup() override;

private:
    struct Answers {
        Ref<ShopRetrieve> Shop;
        Ref<SpecialOffersRetrieve> Offers;
    };
    Promise<Answers> Fetch();
    void HandOut(const Answers& answers);

    IApiClientPlayer& _api;
    IShopProvider& _shopProvider;
    IInAppPurchaseProvider& _inAppPurchaseProvider;
    ISpecialOffersProvider& _specialOffersProvider;
    ISubscriptionProvider& _subscriptionProvider;
    Answers _latest; // what has been handed out
    Scope _nextTry;
};

} // namespace Palvo
