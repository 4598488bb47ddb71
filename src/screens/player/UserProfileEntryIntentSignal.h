#pragma once

#include "core/Enumeration.h"
#include "core/Signal.h"

namespace Palvo {

// The tab that the player's profile shows when it is opened next. None keeps the last one.
ENUMERATION(UserProfileEntryIntent, None = 0, Rewards = 1, Friends = 2, Inbox = 3)

struct UserProfileEntryIntentSignal : Signal<UserProfileEntryIntent> {};

} // namespace Palvo
