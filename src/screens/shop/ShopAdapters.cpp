/*
 * Fills an AdapterSet with named conversions from enum values to sprites and button texts. The
 * lambdas keep references to the providers, so these must outlive the set.
 */
#include "screens/shop/ShopAdapters.h"

#include "protocol/enumerations/Items.h"
#include "protocol/enumerations/Notifications.h"
#include "ui/Texts.h"

namespace Palvo {
namespace {

// By the numbers of CallToActionTypeEnum.
constexpr const char* Captions[] = {"",      "Shop",     "Shop",  "Shop",  "Shop",  "Profile", "Friends List",
                                    "Inbox", "Outposts", "Build", "Build", "Build", "Build",   "Map",
                                    "Base",  "Info"};

std::string CaptionOf(CallToActionTypeEnum type) {
    // A negative value becomes a huge size_t, so this one comparison catches it too.
    return size_t(type) < std::size(Captions) ? Captions[size_t(type)] : "";
}

} // namespace

ShopAdapters::ShopAdapters(IInAppPurchaseTypeSpriteProvider& products, IPurchaseIdSpriteProvider& offers,
                           ITextProvider& texts) {
    Add("InAppPurchaseTypeEnumToSpriteAdapter",
        [&products](InAppPurchaseTypeEnum type) { return products.GetSprite(type); });
    Add("PurchaseIdEnumToSpriteAdapter", [&offers](PurchaseIdEnum id) { return offers.GetSprite(id); });
    // Type 7, for example, asks for the text whose key ends in ".7" with "Inbox" as the fallback,
    // which would show as "Inbox >>". An empty text leaves the arrows alone.
    Add("CallToActionTypeEnumToButtonText", [&texts](CallToActionTypeEnum type) {
        return GetTextOr(texts, nullptr,
                         "Inbox.NewFeatureInboxEntry.CallToActionButton." + std::to_string(int(type)),
                         CaptionOf(type))
            .Then(nullptr,
                  [](const std::string& text) { return text.empty() ? std::string(">>") : text + " >>"; });
    });
}

} // namespace Palvo
