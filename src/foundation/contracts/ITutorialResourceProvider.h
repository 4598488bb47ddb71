#pragma once

#include <cstdint>

namespace Palvo {

// The amounts that the screens show as the player's. A tutorial may show less than there is.
class ITutorialResourceProvider {
public:
    virtual ~ITutorialResourceProvider() = default;
    virtual int32_t Gold() = 0;
    virtual int32_t Wood() = 0;
    virtual int32_t Stone() = 0;
};

} // namespace Palvo
