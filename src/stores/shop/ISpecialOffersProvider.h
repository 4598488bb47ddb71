#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class CallToActionTypeEnum : int32_t;
enum class InAppPurchaseTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct PurchasableItem;
struct SpecialOffersRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// What is on sale for real money for a while, and where the game announces it as new.
class ISpecialOffersProvider {
public:
    virtual ~ISpecialOffersProvider() = default;
    Event<const Ref<PurchasableItem>&> OnSpecialOfferUpdated; // the player has bought it once more, or not

    virtual Promise<std::vector<Ref<PurchasableItem>>> GetAllSpecialOffers() = 0;
    virtual Promise<Ref<PurchasableItem>>
    GetSpecialOfferFromInAppPurchaseType(InAppPurchaseTypeEnum inAppPurchaseType) = 0;
    // None where nothing is announced.
    virtual Promise<InAppPurchaseTypeEnum> HasNewOfferInArea(CallToActionTypeEnum callToActionType) = 0;
    virtual Promise<> UpdateSpecialOfferPopupShown(CallToActionTypeEnum callToActionType) = 0;
    virtual Promise<> PurchaseSpecialOffer(InAppPurchaseTypeEnum inAppPurchaseType) = 0;
    virtual Promise<> Setup() = 0; // asks the server
    virtual void Setup(const Ref<SpecialOffersRetrieve>& specialOffersRetrieve) = 0;
};

} // namespace Palvo
