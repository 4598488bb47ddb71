#pragma once

#include "core/Signal.h"
#include "foundation/contracts/ServerInfo.h"

namespace Palvo {

struct ServerDowntimeInfoSignal : Signal<const ServerDowntimeInfo*> {}; // none: no downtime is announced

} // namespace Palvo
