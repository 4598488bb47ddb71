#pragma once

#include "core/Signal.h"
#include "core/Vector2.h"

#include <string>

namespace Palvo {

struct OnLoadingNewTileSignal : Signal<Vector2> {}; // a map tile is being loaded
struct RefreshCurrentTileSignal : Signal<> {};      // fetch the player's map tile again
struct UpdateOutpostCommandSignal : Signal<const std::string&> {};

} // namespace Palvo
