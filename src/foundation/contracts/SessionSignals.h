#pragma once

#include "core/Signal.h"

namespace Palvo {

struct LoginSignal : Signal<> {};                // a game token was obtained
struct LogoutSignal : Signal<> {};               // the player is signed out: stores clear themselves
struct ResetSignal : Signal<> {};                // restart the client, which may help: a few times in a row
struct PlannedResetSignal : Signal<> {};         // restart it because that is due, or the player wants it
struct NoInternetConnectionSignal : Signal<> {}; // the device is offline or the base address is bad

} // namespace Palvo
