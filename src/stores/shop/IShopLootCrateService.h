#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <string>

namespace Palvo::inline Api::inline Poco {
struct GeneratedLootCrateItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// Buys the chest that the player has picked in the shop.
class IShopLootCrateService {
public:
    virtual ~IShopLootCrateService() = default;
    virtual void SetShopLootCrateItemId(const std::string& itemId) = 0;
    virtual Promise<Ref<GeneratedLootCrateItem>> GetShopLootCrateItem() = 0; // buys one at each call
};

} // namespace Palvo
