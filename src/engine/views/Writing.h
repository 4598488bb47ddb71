#pragma once

namespace Palvo {

// Whether the player is writing, in a field of a page or in the line above the keyboard.
bool IsPlayerWriting();

} // namespace Palvo
