#pragma once

#include "core/Ref.h"
#include "core/Signal.h"

namespace Palvo::Api::Poco {
struct EventItem;
}

namespace Palvo {

struct EventPopupSignal : Signal<const Ref<Api::Poco::EventItem>&> {}; // what the event popup shows next

} // namespace Palvo
