#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
}

namespace Palvo::inline Api::inline Poco {
struct AdInstance;
struct OutlawPurchase;
struct OutlawShopItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The shop of the outlaw whom the player has opened last.
class IOutlawTradeService {
public:
    virtual ~IOutlawTradeService() = default;
    Event<const Ref<OutlawPurchase>&> OnOutlawTradeTransactionComplete;
    UnderWay Orders;

    virtual Promise<Ref<OutlawShopItem>> GetShopItem(ItemTypeEnum itemType) = 0;
    virtual Promise<std::vector<Ref<OutlawShopItem>>>
    GetShopItems(uint32_t tileIdX, uint32_t tileIdY, int32_t parcelId, const std::string& buildingId) = 0;
    virtual Promise<Ref<OutlawPurchase>> OutlawTrade(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                                     const std::string& buildingId,
                                                     const OutlawShopItem& shopItem, int32_t count) = 0;
    // The ad that boosts a finished trade.
    virtual Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) = 0;
    // How often the player can pay for the item.
    virtual Promise<int32_t> GetTradeableAmount(ItemTypeEnum itemType) = 0;
};

} // namespace Palvo
