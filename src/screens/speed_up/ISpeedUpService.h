#pragma once

#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <string>

namespace Palvo::inline Api::inline Poco {
struct AppliedInventoryItem;
enum class InventoryItemTypeEnum : int32_t;
struct ParcelBuilding;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo::inline Communication::inline Protobuf {
enum class SpeedupTargetTypeEnum : int32_t;
}

namespace Palvo {

// Takes time off a construction, or off the training of troops, for an item that the player owns or buys with
// it. One at a time; the others are refused.
class ISpeedUpService {
public:
    virtual ~ISpeedUpService() = default;
    using Answer = Promise<Ref<AppliedInventoryItem>>;
    Event<const Ref<ParcelBuilding>&> OnBuildingAvailableAtChanged;
    UnderWay Orders; // what one takes off shows already, and may be refused

    // When buildings would be done without any speed-up, by their ids. Whoever finds a building done removes
    // it.
    OrderedMap<std::string, DateTime> OriginalBuildingAvailableAts;

    virtual Answer SpeedUpBuildingUpgrade(bool isPurchasableForSingleUse,
                                          const Ref<ParcelBuilding>& parcelBuilding,
                                          InventoryItemTypeEnum itemType) = 0;
    virtual Answer SpeedUpRecruitment(bool isPurchasableForSingleUse, InventoryItemTypeEnum itemType) = 0;
    // Whether one that the player owns would finish at once what ends at this date.
    virtual Promise<bool> CanFinish(SpeedupTargetTypeEnum target, DateTime end,
                                    InventoryItemTypeEnum itemType) = 0;
};

} // namespace Palvo
