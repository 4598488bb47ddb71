#include "stores/Deadline.h"

#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"

#include <algorithm>

namespace Palvo {
namespace {

const TimeSpan FirstQuestion = TimeSpan::FromMilliseconds(200), LastQuestion = TimeSpan::FromSeconds(5);

} // namespace

void Deadline::At(DateTime date, std::function<void()> action) {
    _wait.Renew();
    _timers.Until(&_wait, std::max(date, _next)).Then(&_wait, [this, action = std::move(action)] {
        _next = PalvoTime::UtcNow() + _pause;
        action();
    });
}

void Deadline::AskAt(DateTime date, std::function<void()> ask) {
    _wait.Renew();
    for (const TimeSpan later : {FirstQuestion, LastQuestion}) {
        const DateTime next = date + later;
        if (next <= PalvoTime::UtcNow()) continue;
        _timers.Until(&_wait, next).Then(&_wait, [this, date, ask] {
            _next = PalvoTime::UtcNow() + _pause;
            AskAt(date, ask);
            ask();
        });
        return;
    }
}

void Deadline::AskForNext(DateTime date, std::function<void()> ask) {
    if (date + LastQuestion > PalvoTime::UtcNow())
        AskAt(date, std::move(ask));
    else
        After(date, std::move(ask));
}

} // namespace Palvo
