#pragma once

#include "core/Signal.h"

namespace Palvo {

// Whether the player moves faster than anybody walks or cycles.
class ISlowDownService {
public:
    virtual ~ISlowDownService() = default;
    Event<> OnSlowDownUpdated; // also without a change
    virtual bool ShouldSlowDown() = 0;
};

} // namespace Palvo
