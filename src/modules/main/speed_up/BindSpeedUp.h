#pragma once

namespace Palvo {

class Container;

// What shortens constructions and the training of troops.
void BindSpeedUp(Container& container);

} // namespace Palvo
