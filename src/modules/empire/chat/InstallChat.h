#pragma once

namespace Palvo {

class Container;

// What the members of an empire say to each other.
void InstallChat(Container& container);

} // namespace Palvo
