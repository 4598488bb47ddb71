#include "stores/Deadline.h"

#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"

#include <algorithm>

namespace Palvo {

void Deadline::At(DateTime date, std::function<void()> action) {
    _wait.Renew();
    _timers.Until(&_wait, std::max(date, _next)).Then(&_wait, [this, action = std::move(action)] {
        _next = PalvoTime::UtcNow() + _pause;
        action();
    });
}

void Deadline::Ask(DateTime date, std::function<void()> ask) {
    _wait.Renew();
    for (const double later : {0.2, 5.}) {
        const DateTime next = date + TimeSpan::FromSeconds(later);
        if (next <= PalvoTime::UtcNow()) continue;
        _timers.Until(&_wait, next).Then(&_wait, [this, date, ask] {
            _next = PalvoTime::UtcNow() + _pause;
            Ask(date, ask);
            ask();
        });
        return;
    }
}

} // namespace Palvo
