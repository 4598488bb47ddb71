#pragma once

#include "core/DateTime.h"
#include "core/Signal.h"

namespace Palvo {

// The reward of the builder pass was collected; the next one can be from then on.
struct CollectBuilderHutSubscriptionSignal : Signal<DateTime> {};

} // namespace Palvo
