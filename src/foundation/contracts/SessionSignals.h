#pragma once

#include "core/Signal.h"

namespace Palvo {

struct LoginSignal : Signal<> {};                // a game token was obtained
struct LogoutSignal : Signal<> {};               // the player is signed out: stores clear themselves
struct ResetSignal : Signal<> {};                // restart the client
struct NoInternetConnectionSignal : Signal<> {}; // the device is offline or the base address is bad

} // namespace Palvo
