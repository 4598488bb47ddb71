#pragma once

#include "core/Signal.h"

#include <string>

namespace Palvo::inline Api::inline Poco {
struct Resource;
}

namespace Palvo {

// The amounts to show.
struct GoldValueSignal : Signal<const Resource&> {};
struct StoneValueSignal : Signal<const Resource&> {};
struct WoodValueSignal : Signal<const Resource&> {};
struct RuneValueSignal : Signal<const Resource&> {};

struct UpdatePlayerInventoryETagSignal : Signal<const std::string&> {};

} // namespace Palvo
