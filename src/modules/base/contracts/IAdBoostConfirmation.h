#pragma once

#include "core/Signal.h"

#include <cstdint>

namespace Palvo::inline Api::inline Poco {
enum class ResourceItemTypeEnum : int32_t;
}

namespace Palvo {

// Asks whether the player wants to watch an ad for more of a resource. Its screen is AdBoostConfirmScreen.
class IAdBoostConfirmation {
public:
    virtual ~IAdBoostConfirmation() = default;
    Event<ResourceItemTypeEnum> OnAdBoostButtonClickedEvent; // the player does
    virtual void SetAdBoostResource(ResourceItemTypeEnum resource) = 0;
};

} // namespace Palvo
