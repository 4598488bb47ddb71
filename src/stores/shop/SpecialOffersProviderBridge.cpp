#include "stores/shop/SpecialOffersProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "core/Errors.h"
#include "foundation/contracts/SessionSignals.h"
#include "stores/shop/IInAppPurchaseProvider.h"

namespace Palvo {

SpecialOffersProviderBridge::SpecialOffersProviderBridge(IApiClientPlayer& api,
                                                         Lazy<IInAppPurchaseProvider> inAppPurchaseProvider,
                                                         PromiseTimerRunner& timers,
                                                         LogoutSignal& logoutSignal)
    : Store(timers), _api(api), _inAppPurchaseProvider(std::move(inAppPurchaseProvider)) {
    ForgetSetupAfter(logoutSignal);
    logoutSignal.Subscribe(this, [this] { _offers = std::make_shared<SpecialOffersRetrieve>(); });
}

void SpecialOffersProviderBridge::Setup(const Ref<SpecialOffersRetrieve>& specialOffersRetrieve) {
    _offers = specialOffersRetrieve;
    FinishSetup();
}

Promise<> SpecialOffersProviderBridge::Setup() {
    return Reload([this] { return _api.Shop.SpecialOffers.Get(); },
                  [this](const Ref<SpecialOffersRetrieve>& offers) { Setup(offers); });
}

Promise<std::vector<Ref<PurchasableItem>>> SpecialOffersProviderBridge::GetAllSpecialOffers() {
    return WhenSetup([this] {
        std::vector<Ref<PurchasableItem>> all;
        for (const auto& [type, offer] : _offers->SpecialOffers) all.push_back(offer);
        return all;
    });
}

Promise<Ref<PurchasableItem>>
SpecialOffersProviderBridge::GetSpecialOfferFromInAppPurchaseType(InAppPurchaseTypeEnum inAppPurchaseType) {
    return WhenSetup([this, inAppPurchaseType] {
        if (const Ref<PurchasableItem>* offer = _offers->SpecialOffers.Find(inAppPurchaseType)) return *offer;
        throw Error("No Special Offer found for InAppPurchaseType: " + ToString(inAppPurchaseType));
    });
}

Promise<InAppPurchaseTypeEnum>
SpecialOffersProviderBridge::HasNewOfferInArea(CallToActionTypeEnum callToActionType) {
    return WhenSetup([this, callToActionType] {
        const InAppPurchaseTypeEnum* offer = _offers->NewOffers.Find(callToActionType);
        return offer ? *offer : InAppPurchaseTypeEnum::None;
    });
}

Promise<> SpecialOffersProviderBridge::UpdateSpecialOfferPopupShown(CallToActionTypeEnum callToActionType) {
    const InAppPurchaseTypeEnum* announced = _offers->NewOffers.Find(callToActionType);
    const std::string area = "CallToActionType \"" + ToString(callToActionType) + "\"";
    if (!announced) return Promise<>::Rejected(Error("No new special offer with " + area));
    const InAppPurchaseTypeEnum type = *announced;
    _offers->NewOffers.Remove(callToActionType); // it is shown once, whatever becomes of the request
    const Ref<PurchasableItem>* offer = _offers->SpecialOffers.Find(type);
    if (!offer)
        return Promise<>::Rejected(Error("No special offer with InAppPurchaseType \"" + ToString(type) +
                                         "\" which resulted from " + area));
    return _api.Shop.SpecialOffers.Put((*offer)->PurchaseId);
}

Promise<> SpecialOffersProviderBridge::PurchaseSpecialOffer(InAppPurchaseTypeEnum inAppPurchaseType) {
    const Ref<PurchasableItem>* found = _offers->SpecialOffers.Find(inAppPurchaseType);
    if (!found)
        return Promise<>::Rejected(
            Error("No Special Offer found for InAppPurchaseType: \"" + ToString(inAppPurchaseType) + "\""));
    const Ref<PurchasableItem> offer = *found;
    const auto count = [this, offer](int change) {
        offer->TotalPurchasedCount += uint32_t(change);
        RaiseLogged("SpecialOffersProviderBridge.PurchaseSpecialOffer() OnSpecialOfferUpdated Failed!",
                    OnSpecialOfferUpdated, offer);
    };
    count(1);
    return _inAppPurchaseProvider->Purchase(inAppPurchaseType)
        .Catch(this, [count](const std::exception_ptr& error) {
            count(-1);
            return Promise<>::Rejected(error);
        });
}

} // namespace Palvo
