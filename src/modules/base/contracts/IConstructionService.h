#pragma once

#include "core/Enumeration.h"
#include "core/Promise.h"

#include <cstdint>

namespace Palvo::inline Communication::inline Protobuf {
enum class ParcelBuildingTypeEnum : int32_t;
}

namespace Palvo {

// What came of the dialog about missing builders.
ENUMERATION(NotEnoughBuildersPopupResult,
            Canceled = 0,                   // nothing happened, or a builder is free after all
            BuilderHutBuildMenu = 1,        // the player went to get another builder
            CompletedBuildingWithRunes = 2, // a builder is free now: go on with the construction
            SentToSpeedUpMenu = 4)          // the player may finish another building first

// The builders: each construction and each upgrade needs one until it is done.
class IConstructionService {
public:
    virtual ~IConstructionService() = default;
    virtual uint32_t CurrentConstructionCount() = 0;
    virtual uint32_t MaxConstructionCount() = 0; // the builders; 0 until they are known
    virtual bool CanConstruct(ParcelBuildingTypeEnum parcelBuildingType) = 0;
    // Offers what can be done while all builders are busy.
    virtual Promise<NotEnoughBuildersPopupResult>
    NotEnoughBuildersPopup(ParcelBuildingTypeEnum parcelBuildingType, bool isNew) = 0;
};

} // namespace Palvo
