#pragma once

namespace Palvo {

class Container;

// Binds the stores of the player's state, and small ones in place of those that nobody has bound. They ask
// for the API client, the timers, the clock, the preferences and the signals.
void InstallStores(Container& container);

} // namespace Palvo
