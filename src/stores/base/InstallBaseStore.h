#pragma once

namespace Palvo {

class Container;

// The base on show. It asks for the recordings of battles, which the game's part for bases keeps.
void InstallBaseStore(Container& container);

} // namespace Palvo
