#pragma once

#include "core/Signal.h"

namespace Palvo {

// What happens to commands behind the player's back, for whoever tells them or shows what has changed. The
// last one that was made counts: it ends with the game that it tells of.
class CommandNews {
public:
    CommandNews();
    ~CommandNews();
    CommandNews(const CommandNews&) = delete;

    Event<> InDoubt;       // nobody knows yet whether one was carried out
    Event<> DoneAfterAll;  // one was carried out, though the player was told that it had failed
    Event<> StillUnderWay; // the player has pressed again, and for longer than two taps take

    static CommandNews& Instance();
};

} // namespace Palvo
