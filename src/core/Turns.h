#pragma once

#include "core/Promise.h"

#include <utility>

namespace Palvo {

// Work that is done one piece after another: each begins when the one before has ended, however it ended.
//
//     return _turns.Take(this, [=, this] { return _api.Put(name); });
class Turns {
public:
    template <class Work> auto Take(Owner* owner, Work work) {
        const Promise<> end;
        return std::exchange(_lastEnd, end).Then(owner, std::move(work)).Finally(owner, [end] {
            end.Resolve();
        });
    }

private:
    Promise<> _lastEnd = Promise<>::Resolved();
};

} // namespace Palvo
