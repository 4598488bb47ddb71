#pragma once

#include "core/Enumeration.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "engine/contracts/Sprite.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo {

// What a tap on the picture does.
ENUMERATION(InterstitialIntent, None = 0, PreviewSkin = 1, GoToShop = 2)

// A picture that fills the screen while the player waits for an opponent.
struct InterstitialInfo {
    Sprite InterstitialImage;
    int32_t Priority = 0; // 0 comes last, of the others the lowest first
    InterstitialIntent Intent = InterstitialIntent::None;
    std::vector<std::string> Args; // for PreviewSkin the skin's number
};

class IInterstitialProvider {
public:
    virtual ~IInterstitialProvider() = default;
    virtual Promise<std::vector<Ref<InterstitialInfo>>> GetAllInterstitialInfo() = 0;
};

// Decides whether such a picture may be shown, and which.
class IInterstitialService {
public:
    virtual ~IInterstitialService() = default;
    virtual bool CanShowInterstitial() = 0;
    virtual void IncrementTrigger() = 0; // one more occasion has passed
    virtual void ResetTrigger() = 0;
    virtual Promise<Ref<InterstitialInfo>> GetInterstitial() = 0; // rejected when none may be shown
};

} // namespace Palvo
