#pragma once

namespace Palvo {

class Container;

// One instance of each signal between modules.
void InstallSharedSignals(Container& container);
// The signal that switches modules.
void InstallMainStateMachine(Container& container);
// The runner of the promise timers, which ticks before everything else.
void InstallPromiseTimers(Container& container);

} // namespace Palvo
