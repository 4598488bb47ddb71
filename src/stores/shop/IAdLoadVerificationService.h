#pragma once

#include "core/Promise.h"

namespace Palvo {

// Waits for an ad to show. Each screen has a service of its own.
class IAdLoadVerificationService {
public:
    virtual ~IAdLoadVerificationService() = default;
    // Whether an ad is ready within so many seconds. Rejected while another check is under way.
    virtual Promise<bool> VerifyAdReady(float waitTime) = 0;
};

} // namespace Palvo
