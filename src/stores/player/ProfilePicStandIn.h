#pragma once

#include "foundation/contracts/IProfilePicSpriteProvider.h"

#include <string>

namespace Palvo {

// Knows the names of the pictures.
class ProfilePicStandIn final : public IProfilePicSpriteProvider {
public:
    Promise<std::vector<int32_t>> GetProfilePicIds() override {
        return Promise<std::vector<int32_t>>::Resolved(std::vector<int32_t>{1});
    }
    Promise<Sprite> GetProfilePicSprite(int32_t profilePicId) override {
        return Promise<Sprite>::Resolved(Sprite{"ProfilePic" + std::to_string(profilePicId), ""});
    }
};

} // namespace Palvo
