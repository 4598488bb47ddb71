#pragma once

#include "core/Signal.h"

#include <string>

namespace Palvo {

// A link that is about to arrive, but that the player has not asked for.
struct IgnoreDeepLinkSignal : Signal<const std::string&> {};

} // namespace Palvo
