#pragma once

namespace Palvo {

// Lets the player rate the game where they got it.
class IRateService {
public:
    virtual ~IRateService() = default;
    virtual void RateApp() = 0;
};

} // namespace Palvo
