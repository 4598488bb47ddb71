#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class InAppPurchaseTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct ProductInfo;
struct PurchasableItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// Sells what costs real money.
class IInAppPurchaseProvider {
public:
    virtual ~IInAppPurchaseProvider() = default;
    virtual void Setup(const std::vector<Ref<PurchasableItem>>& purchasableItems) = 0; // all that is for sale
    // Asks for the prices, and fetches what was paid for and has not arrived. Settles within ten seconds.
    virtual Promise<> Setup() = 0;
    // Rejected for what is not sold.
    virtual Promise<ProductInfo> GetProduct(InAppPurchaseTypeEnum inAppPurchaseType) = 0;
    // Resolves when the player has paid, as a rule with the goods at hand. One purchase at a time.
    virtual Promise<> Purchase(InAppPurchaseTypeEnum inAppPurchaseType) = 0;
};

} // namespace Palvo
