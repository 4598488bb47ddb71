#pragma once

namespace Palvo {

class Container;

// The map's page for players who look for an empire.
void InstallSearch(Container& container);

} // namespace Palvo
