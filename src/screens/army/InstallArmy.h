#pragma once

namespace Palvo {

class Container;

// The barracks and the training ground.
void InstallArmy(Container& container);

} // namespace Palvo
