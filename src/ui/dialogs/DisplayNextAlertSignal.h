#pragma once

#include "core/Signal.h"

namespace Palvo {

struct DisplayNextAlertSignal : Signal<> {}; // an alert has closed: show the next one

} // namespace Palvo
