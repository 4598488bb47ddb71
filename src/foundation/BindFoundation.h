#pragma once

namespace Palvo {

class Container;

// Binds the clock, the settings, the content and what else this area serves. It asks for the devices, the
// frame loop and the InputEvents.
void BindFoundation(Container& container);

} // namespace Palvo
