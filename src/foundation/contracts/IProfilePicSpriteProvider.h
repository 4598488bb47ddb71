#pragma once

#include "core/Promise.h"
#include "engine/contracts/Sprite.h"

#include <cstdint>
#include <vector>

namespace Palvo {

// The pictures that players may choose for their profiles.
class IProfilePicSpriteProvider {
public:
    virtual ~IProfilePicSpriteProvider() = default;
    virtual Promise<std::vector<int32_t>> GetProfilePicIds() = 0;
    virtual Promise<Sprite> GetProfilePicSprite(int32_t profilePicId) = 0;
};

} // namespace Palvo
