#pragma once

#include "core/DateTime.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct AdInstance;
struct TradeOffer;
struct TradeTransaction;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The trading hut, where one resource or item buys another. Its offers are fetched on first use.
class ITradingService {
public:
    virtual ~ITradingService() = default;
    Event<const std::vector<TradeOffer>&> OnTradeOffersChanged;
    UnderWay Orders;

    virtual Promise<> Setup() = 0; // asks the server
    virtual Promise<std::vector<TradeOffer>> GetAllTradeoffers() = 0;
    virtual Promise<TradeOffer> GetSpecialTradeOffer() = 0;
    virtual Promise<DateTime> GetTradeOfferExpiration() = 0; // when the special offer changes
    virtual Promise<Ref<TradeTransaction>> Trade(ItemTypeEnum inputItemType, int32_t outputAmount,
                                                 ItemTypeEnum outputItemType) = 0;
    virtual Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) = 0; // the ad that adds to it
};

} // namespace Palvo
