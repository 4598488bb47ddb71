#pragma once

namespace Palvo {

class Container;

// Binds the clock, the settings, the content and what else this area serves. It asks for the devices.
void BindFoundation(Container& container);

} // namespace Palvo
