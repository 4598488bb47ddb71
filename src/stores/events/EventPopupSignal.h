#pragma once

#include "core/Ref.h"
#include "core/Signal.h"

namespace Palvo::inline Api::inline Poco {
struct EventItem;
}

namespace Palvo {

struct EventPopupSignal : Signal<const Ref<EventItem>&> {}; // what the event popup shows next

} // namespace Palvo
