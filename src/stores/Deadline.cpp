#include "stores/Deadline.h"

#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"

#include <algorithm>

namespace Palvo {

void Deadline::At(DateTime date, std::function<void()> action) {
    _wait.Renew();
    _timers.Until(&_wait, [date = std::max(date, _next)] { return date <= PalvoTime::UtcNow(); })
        .Then(&_wait, [this, action = std::move(action)] {
            _next = PalvoTime::UtcNow() + _pause;
            action();
        });
}

} // namespace Palvo
