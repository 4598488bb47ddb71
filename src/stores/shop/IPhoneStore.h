#pragma once

#include "core/Promise.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

// A product in the words of the phone's store.
struct StoreProduct {
    std::string Id;
    std::string Title;
    std::string Description;
    std::string PriceText; // with the currency, as the player reads it
    std::string Price;     // the number alone, exact, with a point
    std::string CurrencyCode;
};

// A purchase that the player has confirmed.
struct StorePurchase {
    std::string Id;
    bool IsPaid = true; // otherwise the store does not answer: it will be paid for, once
};

// The store of the phone. It takes the money and tells the game server, which grants the goods to the player
// who is signed in. The game only hears of it.
class IPhoneStore {
public:
    virtual ~IPhoneStore() = default;
    virtual Promise<std::vector<StoreProduct>> GetProducts(const std::vector<std::string>& productIds) = 0;
    // Asks the player. Rejected when nothing was bought.
    virtual Promise<StorePurchase> Buy(const std::string& productId,
                                       const std::vector<ItemTypeEnum>& selectedItems) = 0;
    // Those that the player has confirmed and that nobody has finished.
    virtual Promise<std::vector<StorePurchase>> GetUnfinished() = 0;
    virtual void Finish(const std::string& purchaseId) = 0; // the player has the goods
};

} // namespace Palvo
