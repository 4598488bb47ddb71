#pragma once

namespace Palvo {

class Container;

// The form in which empires are founded and changed, and their flags.
void InstallCreation(Container& container);

} // namespace Palvo
