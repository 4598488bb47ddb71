#pragma once

namespace Palvo {

class Container;

// The chest that the members of an empire fill together.
void InstallChest(Container& container);

} // namespace Palvo
