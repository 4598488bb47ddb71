/*
 * Declares the function that installs the map's events in a container.
 */
#pragma once

namespace Palvo {

class Container;

void InstallMapEvents(Container& container);

} // namespace Palvo
