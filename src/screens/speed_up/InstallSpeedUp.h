#pragma once

namespace Palvo {

class Container;

// What shortens constructions and the training of troops.
void InstallSpeedUp(Container& container);

} // namespace Palvo
