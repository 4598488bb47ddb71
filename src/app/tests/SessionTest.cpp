/*
 * Tests when the game starts anew, by counting how often the client calls its installer. The tests
 * fire a reset signal or fake a long absence, advance the loop so that the new start can happen,
 * and then compare Starts and, for the resets, ResetCount.
 */
#include "app/Client.h"
#include "core/tests/FakeTime.h"
#include "foundation/InstallFoundation.h"
#include "foundation/contracts/SessionSignals.h"
#include "screens/session/ResetManager.h"
#include "screens/session/SessionTimeoutHandler.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct SessionTest : testing::Test {
    Frames Loop;
    FakeTime Time;
    int Starts = 0;
    Client Game{Loop, {[this](Container& container, Scene&) {
                    ++Starts;
                    InstallGameSignals(container);
                    InstallPromiseTimers(container);
                    container.Bind<ITime>().ToInstance<FakeTime>(Time);
                    container.Bind<IGameResetManager>().To<ResetManager>().Eager();
                    container.BindSelf<SessionTimeoutHandler>();
                }}};

    SessionTest() {
        // The first start is made here, so Starts is 1 when a test begins and its resets come on
        // top.
        Game.ReloadActiveScene();
        Loop.Advance(0.1f);
        Resets().RestartResetCounter();
    }
    // Resolved at each call and not kept, as every start runs the installer again.
    IGameResetManager& Resets() { return Game.Services().Resolve<IGameResetManager>(); }
    void FireReset() {
        Game.Services().Resolve<ResetSignal>().Fire();
        Loop.Advance(0.1f);
    }
};

TEST_F(SessionTest, ReloadsThreeTimesAndThenWhenForced) {
    for (int i = 0; i < 5; ++i) FireReset();
    // One start from the fixture and three resets make 4; the last two firings start nothing.
    EXPECT_EQ(Starts, 4);
    EXPECT_EQ(Resets().ResetCount(), 3u);
    EXPECT_FALSE(Resets().CanReset());
    Resets().ForceReset();
    Loop.Advance(0.1f);
    EXPECT_EQ(Starts, 5);
    // The count begins anew with the forced reset, which is itself counted, hence 1 and not 4.
    EXPECT_EQ(Resets().ResetCount(), 1u);
}

TEST_F(SessionTest, WhatIsDueNeedsNoResetThatIsLeft) {
    for (int i = 0; i < 3; ++i) FireReset();
    for (int i = 0; i < 5; ++i) {
        Game.Services().Resolve<PlannedResetSignal>().Fire();
        Game.Services().Resolve<PlannedResetSignal>().Fire(); // one is under way
        Loop.Advance(0.1f);
    }
    // There are 4 starts after the three resets, and each of the five rounds adds one, though it
    // fires twice.
    EXPECT_EQ(Starts, 9);
    EXPECT_EQ(Resets().ResetCount(), 0u);
}

TEST_F(SessionTest, EndsAfterAnHourAway) {
    // Both absences happen in the same game: 59 minutes leave Starts at 1, and 61 minutes, counted
    // from the new loss of focus, raise it to 2.
    for (const int minutes : {59, 61}) {
        auto& handler = Game.Services().Resolve<SessionTimeoutHandler>();
        handler.OnLostFocus();
        Time.Utc += TimeSpan::FromMinutes(minutes);
        handler.OnGainedFocus();
        for (int frame = 0; frame < 8; ++frame) Loop.Advance(0.1f);
        EXPECT_EQ(Starts, minutes > 60 ? 2 : 1);
    }
}

} // namespace
} // namespace Palvo
