#pragma once

namespace Palvo {

class Container;

// What the base adds to the screens of the army.
void InstallBaseArmy(Container& container);

} // namespace Palvo
