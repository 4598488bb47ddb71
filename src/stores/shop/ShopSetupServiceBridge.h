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
    struct Needs {
        IApiClientPlayer& Api;
        IShopProvider& Shop;
        IInAppPurchaseProvider& InAppPurchases;
        ISpecialOffersProvider& SpecialOffers;
        ISubscriptionProvider& Subscriptions;
        PromiseTimerRunner& Timers;
        Palvo::LogoutSignal& LogoutSignal;
    };
    explicit ShopSetupServiceBridge(const Needs& needs);

    Promise<> Setup() override;

private:
    struct Answers {
        Ref<ShopRetrieve> Shop;
        Ref<SpecialOffersRetrieve> Offers;
    };
    Promise<Answers> Fetch();
    void HandOut(const Answers& answers);

    Needs _needs;
    Answers _latest; // what has been handed out
    Scope _nextTry;
};

} // namespace Palvo
