#include "core/StateSignal.h"

#include <gtest/gtest.h>

#include <string>

namespace Palvo {
namespace {

struct NumberSignal : Signal<int> {};

struct Hearer : private Owner {
    template <class L> void Listen(L& to) { to.Subscribe(this, &Hearer::On); }
    template <class L> void Leave(L& to) { to.Unsubscribe(this, &Hearer::On); }
    void On(int v) { Sum += v; }
    int Sum = 0;
};

TEST(Signal, HoldsEachListenerOnce) {
    NumberSignal signal;
    Hearer hearer;
    hearer.Listen(signal);
    EXPECT_THROW(hearer.Listen(signal), std::logic_error);
    signal.Fire(2);
    hearer.Leave(signal);
    EXPECT_THROW(hearer.Leave(signal), std::logic_error);
    signal.Fire(5);
    EXPECT_EQ(hearer.Sum, 2);
}

TEST(Signal, FiresOverASnapshot) {
    NumberSignal signal;
    std::string log;
    Hearer hearer;
    signal.Subscribe(nullptr, [&](int v) {
        log += "a";
        if (v == 1) signal.Subscribe(nullptr, [&] { log += "new"; });
        if (v == 1) hearer.Leave(signal);
    });
    hearer.Listen(signal);
    signal.Fire(1);
    EXPECT_EQ(hearer.Sum, 1); // removed during the firing, so it still ran
    signal.Fire(2);
    EXPECT_EQ(log, "aanew");
    EXPECT_EQ(hearer.Sum, 1);
}

TEST(Signal, ForgetsListenersWhoseOwnerEnded) {
    NumberSignal signal;
    int heard = 0;
    Scope scope;
    signal.Subscribe(nullptr, [&] { scope.Renew(); });
    signal.Subscribe(&scope, [&] { ++heard; });
    signal.Fire(1);
    EXPECT_EQ(heard, 0);
    EXPECT_EQ(signal.ListenerCount(), 1u);

    // Also while nobody fires.
    const auto held = std::make_shared<int>();
    for (int i = 0; i < 100; ++i) {
        signal.Subscribe(&scope, [held] {});
        scope.Renew();
    }
    EXPECT_LT(held.use_count(), 10);
}

TEST(Event, RunsAHandlerAsOftenAsItWasAdded) {
    Event<int> event;
    Hearer hearer;
    hearer.Listen(event);
    hearer.Listen(event);
    event.Raise(1);
    hearer.Leave(event);
    event.Raise(10);
    EXPECT_EQ(hearer.Sum, 12);
}

enum class Screen { Init, Shop, Bag };

TEST(StateSignal, LeadsNobodyOnWhoHasLeft) {
    StateSignal<Screen> screens;
    screens.Fire(Screen::Shop);
    const PlayerPlace shop = screens.Here();
    screens.Fire(Screen::Shop); // who stays has not left
    screens.FireFrom(shop, Screen::Bag);
    EXPECT_EQ(screens.CurrentState(), Screen::Bag);

    screens.Fire(Screen::Shop); // another visit
    screens.FireFrom(shop, Screen::Bag);
    EXPECT_EQ(screens.CurrentState(), Screen::Shop);
    screens.FireIfOn(Screen::Bag, Screen::Init);
    EXPECT_EQ(screens.CurrentState(), Screen::Shop);
    EXPECT_TRUE(PlayerPlace().IsLeft());
}

} // namespace
} // namespace Palvo
