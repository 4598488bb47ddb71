/*
 * Raises an event without pause on one thread while another subscribes to it and leaves again,
 * fifty times.
 */
#include "battle/BattleEvent.h"

#include <gtest/gtest.h>

#include <thread>

namespace Palvo::Battle {
namespace {

TEST(BattleEvent, CanBeLeftWhileItIsRaised) {
    BattleEvent<int> event;
    std::atomic<bool> isOver = false;
    std::thread step([&] {
        while (!isOver) event.Raise(1);
    });
    for (int i = 0; i < 50; ++i) {
        auto sum = std::make_unique<std::atomic<int>>(0);
        Scope view;
        // Three calls are needed to go on, so the exception must cost neither the subscription nor
        // the raising thread.
        event.Subscribe(&view, [&sum](int number) {
            *sum += number;
            throw std::runtime_error("The others still hear of it");
        });
        while (*sum < 3) std::this_thread::yield();
        // Must not return while the handler still runs, since the number it adds to goes next.
        view.EndOwned();
        sum.reset(); // no handler uses it any more
    }
    isOver = true;
    step.join();
}

} // namespace
} // namespace Palvo::Battle
