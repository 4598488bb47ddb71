#pragma once

#include "api/records/shop/Shop.h"
#include "core/Container.h"
#include "stores/Store.h"
#include "stores/shop/ISpecialOffersProvider.h"

namespace Palvo {

class IInAppPurchaseProvider;
struct IApiClientPlayer;

class SpecialOffersProviderBridge final : public ISpecialOffersProvider, private Store {
public:
    SpecialOffersProviderBridge(IApiClientPlayer& api, Lazy<IInAppPurchaseProvider> inAppPurchaseProvider,
                                PromiseTimerRunner& timers, LogoutSignal& logoutSignal);

    Promise<std::vector<Ref<PurchasableItem>>> GetAllSpecialOffers() override;
    Promise<Ref<PurchasableItem>>
    GetSpecialOfferFromInAppPurchaseType(InAppPurchaseTypeEnum inAppPurchaseType) override;
    Promise<InAppPurchaseTypeEnum> HasNewOfferInArea(CallToActionTypeEnum callToActionType) override;
    Promise<> UpdateSpecialOfferPopupShown(CallToActionTypeEnum callToActionType) override;
    Promise<> PurchaseSpecialOffer(InAppPurchaseTypeEnum inAppPurchaseType) override;
    Promise<> Setup() override;
    void Setup(const Ref<SpecialOffersRetrieve>& specialOffersRetrieve) override;

private:
    IApiClientPlayer& _api;
    Lazy<IInAppPurchaseProvider> _inAppPurchaseProvider; // which fetches the offers after a purchase
    Ref<SpecialOffersRetrieve> _offers = std::make_shared<SpecialOffersRetrieve>();
};

} // namespace Palvo
