#pragma once

#include <string>

namespace Palvo {

// The screen that shows a picture while the player waits for an opponent.
class IMatchmakingInterstitial {
public:
    virtual ~IMatchmakingInterstitial() = default;
    virtual std::string PictureName() = 0;
};

} // namespace Palvo
