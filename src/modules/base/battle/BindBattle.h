#pragma once

namespace Palvo {

class Container;

// Battles on the base view: whoever fights them, and their screens.
void BindBattle(Container& container);

} // namespace Palvo
