#pragma once

namespace Palvo {

class Container;

// The signals by which modules are entered, and those of the session.
void InstallGameSignals(Container& container);
// The runner of the promise timers, which ticks before everything else.
void InstallPromiseTimers(Container& container);
// Binds the clock, the settings, the content and what else this area serves. It asks for the devices, the
// frame loop and the InputEvents.
void InstallFoundation(Container& container);

} // namespace Palvo
