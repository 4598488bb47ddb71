#pragma once

#include "core/DateTime.h"
#include "core/Owner.h"

#include <functional>

namespace Palvo {

class PromiseTimerRunner;

// Does something by itself when a date of the server's comes. What it does may bring another date that lies
// in the past: that one counts only after a pause, so that no request follows itself without end.
//
//     _reset.After(record.ResetAt, [this] { Setup(); });
class Deadline {
public:
    explicit Deadline(PromiseTimerRunner& timers, TimeSpan pause = TimeSpan::FromMinutes(1))
        : _timers(timers), _pause(pause) {}

    // The date itself counts as reached for the first, not for the second. Either takes the place of what was
    // waited for before.
    void At(DateTime date, std::function<void()> action);
    void After(DateTime date, std::function<void()> action) { At(date + TimeSpan(1), std::move(action)); }
    // For what the server changes at a date without telling: asks for it then, and once more 5 s later, as
    // the server's clock may be behind. An answer that names another date calls again.
    void AskAt(DateTime date, std::function<void()> ask);
    // The same for a date that the next one follows. An answer calls again also if it names the old one: then
    // the server is asked after each pause, however far the device is ahead.
    void AskForNext(DateTime date, std::function<void()> ask);
    void Cancel() { _wait.Renew(); }

private:
    PromiseTimerRunner& _timers;
    const TimeSpan _pause;
    DateTime _next; // not before this
    Scope _wait;
};

} // namespace Palvo
