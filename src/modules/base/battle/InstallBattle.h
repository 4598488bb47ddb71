#pragma once

namespace Palvo {

class Container;

// Battles on the base view: whoever fights them, and their screens.
void InstallBattle(Container& container);

} // namespace Palvo
