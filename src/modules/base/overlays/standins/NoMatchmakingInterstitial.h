#pragma once

#include "modules/base/contracts/IMatchmakingInterstitial.h"

namespace Palvo {

class NoMatchmakingInterstitial final : public IMatchmakingInterstitial {
public:
    std::string PictureName() override { return {}; }
};

} // namespace Palvo
