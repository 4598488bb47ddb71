#pragma once

namespace Palvo {

class Container;

// Binds the services behind the base view, and its signals. They ask for the stores of the player's state,
// the texts and dialogs, and the game server.
void InstallBaseData(Container& container);

} // namespace Palvo
