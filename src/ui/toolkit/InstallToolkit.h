#pragma once

namespace Palvo {

class Container;

// What the shared views ask for: adapters, texts and sounds by their names; and the lock for buttons.
void InstallToolkit(Container& container);

} // namespace Palvo
