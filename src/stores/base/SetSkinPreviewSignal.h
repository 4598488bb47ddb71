#pragma once

#include "core/Signal.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

// Where the player goes after the preview.
ENUMERATION(SetSkinPreviewStopPreviewIntent, BaseViewShop = 0, CardDealerShop = 1,
            MatchmakingInterstitial = 2)

// Asks for the player's base in a skin that they may not own.
struct SetSkinPreviewSignal : Signal<BuildingSkinEnum, SetSkinPreviewStopPreviewIntent> {};

} // namespace Palvo
