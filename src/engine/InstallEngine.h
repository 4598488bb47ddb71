#pragma once

namespace Palvo {

class Container;

// Binds what the device offers. It asks for the GameWindow.
void InstallEngine(Container& container);

} // namespace Palvo
