#pragma once

#include "core/PromiseTimer.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace Palvo {

// Tries something until it succeeds, after longer and longer pauses.
//
//     _tries.Begin([this] { return FetchUnfinished(); });
class LaterTries {
public:
    explicit LaterTries(float shortestPause = 5, float longestPause = 60) // seconds
        : _shortestPause(shortestPause), _longestPause(longestPause) {}

    // Takes the place of what was tried before.
    void Begin(std::function<Promise<>()> attempt) {
        Stop();
        PromiseTimerRunner::Run(_timer);
        TryAfter(_shortestPause, std::move(attempt));
    }
    void Stop() { _tries.Renew(); }

private:
    void TryAfter(float pause, std::function<Promise<>()> attempt) {
        _timer.WaitFor(&_tries, pause).Then(&_tries, [=, this] {
            attempt().Catch(&_tries, [=, this](const std::exception&) {
                TryAfter(std::min(2 * pause, _longestPause), attempt);
            });
        });
    }

    const float _shortestPause, _longestPause;
    PromiseTimer _timer;
    Scope _tries;
};

} // namespace Palvo
