#pragma once

#include "core/Decimal.h"
#include "core/Promise.h"

#include <cstdint>
#include <functional>

namespace Palvo {

// Lets a number on the screen count to its new value, in seconds. The promise resolves when it is there; with
// its owner the counting ends.
class ICountLerpController {
public:
    virtual ~ICountLerpController() = default;
    virtual Promise<> CountTo(Owner* owner, std::function<void(int32_t)> setValue, int32_t startingValue,
                              int32_t desiredValue, float timeToTake) = 0;
    virtual Promise<> CountTo(Owner* owner, std::function<void(Decimal)> setValue, Decimal startingValue,
                              Decimal desiredValue, float timeToTake) = 0;
};

} // namespace Palvo
