#pragma once

#include "core/DateTime.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "core/Vector2.h"

#include <string>

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
}

namespace Palvo {

struct OnLoadingNewTileSignal : Signal<Vector2> {}; // a map tile is being loaded
struct RefreshCurrentTileSignal : Signal<> {};      // fetch the player's map tile again
// From then on the base can be attacked again.
struct UpdateNextAvailableInteractionDateSignal : Signal<const Ref<BaseInfo>&, DateTime> {};
struct DrawCardSignal : Signal<> {}; // the card dealer is asked for cards
struct UpdateOutpostCommandSignal : Signal<const std::string&> {};

} // namespace Palvo
