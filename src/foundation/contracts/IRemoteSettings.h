#pragma once

#include "core/Promise.h"

#include <cstdint>

namespace Palvo {

// What the operator tunes without a new version. The answers wait until the settings were fetched once.
class IRemoteSettings {
public:
    virtual ~IRemoteSettings() = default;
    virtual Promise<float> MatchmakingInterstitialsReshowDelay() = 0;     // in hours
    virtual Promise<int32_t> MatchmakingInterstitialsTriggerAmount() = 0; // searches before a picture
    virtual Promise<bool> MatchmakingInterstitialsEnabled() = 0;
};

} // namespace Palvo
