#pragma once

#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <string>

namespace Palvo::Communication::Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::Communication::Protobuf

namespace Palvo::Api::Poco {
struct AdInstance;
struct EagleTempleExchangeTransaction;
struct EagleTempleRetrieve;
struct Resource;
} // namespace Palvo::Api::Poco

namespace Palvo {

using namespace Communication::Protobuf;
using namespace Api::Poco;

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
