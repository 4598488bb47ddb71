#pragma once

#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <string>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct AdInstance;
struct EagleTempleExchangeTransaction;
struct EagleTempleRetrieve;
struct Resource;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The temple where the player gives items up for tokens.
class IEagleTempleService {
public:
    virtual ~IEagleTempleService() = default;
    using ItemCounts = OrderedMap<ItemTypeEnum, uint32_t>;

    virtual Promise<Resource>
    GetExchangeRate(const ItemCounts& exchangedItemCounts) = 0; // what they are worth
    virtual Promise<Ref<EagleTempleExchangeTransaction>> Exchange(const ItemCounts& exchangedItemCounts) = 0;
    virtual Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) = 0; // the ad that adds to it
    virtual Promise<> Setup() = 0;                                                   // asks the server
    virtual void Setup(const EagleTempleRetrieve& eagleTempleRetrieve) = 0;
};

} // namespace Palvo
