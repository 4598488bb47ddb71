#pragma once

#include "foundation/contracts/SpriteProviders.h"

namespace Palvo {

// The picture behind the loading screen tells where the player is going.
class ILoadingScreenArt {
public:
    virtual ~ILoadingScreenArt() = default;
    virtual void ShowArt(LoadingScreenArtType art) = 0;
};

} // namespace Palvo
