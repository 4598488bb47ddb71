#pragma once

namespace Palvo {

class Container;

// Binds what the device offers. It asks for the GameWindow.
void BindEngineDevices(Container& container);

} // namespace Palvo
