#include "screens/connectivity/InternetConnectivityViewModel.h"

#include "foundation/contracts/GameState.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/startup/tests/StartupFixture.h"
#include "screens/tests/FakeScreenHost.h"

#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>

namespace Palvo {
namespace {

struct InternetConnectivityTest : StartupFixture {
    InternetConnectivityViewModel& Screen = Get<InternetConnectivityViewModel>();

    std::string Shown() {
        return std::string(Screen.GetScreenIsActive() ? "screen" : "") +
               (Screen.GetButtonIsActive() ? " button" : "");
    }
};

TEST_F(InternetConnectivityTest, CoversTheGameUntilThePlayerRetries) {
    Get<GameStateSignal>().SetCurrentState(GameState::MappingView);
    Net.IsConnected = false;
    Play(4.8f);
    EXPECT_EQ(Shown(), "");
    Play(0.4f);
    EXPECT_EQ(Shown(), "screen");
    EXPECT_EQ(Net.Warnings, 1);
    Net.IsConnected = true;
    Play(5);
    EXPECT_EQ(Shown(), "screen button");
    EXPECT_EQ(ViewFaults(Screen), "");
    Get<NoInternetConnectionSignal>().Fire();
    EXPECT_EQ(Shown(), "screen");
    Screen.OnRetryButtonPressed();
    EXPECT_EQ(Shown() + Led, "");
}

TEST_F(InternetConnectivityTest, LetsOnlyAFightGoOn) {
    FakeScreenHost base(GameState::BaseView);
    Get<Navigator>().Add(base);
    Get<GameStateSignal>().SetCurrentState(GameState::BaseView);
    Net.IsConnected = false;
    base.IsAtStake = true; // as whoever opens a chest
    base.IsInFight = true;
    Play(11);
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(Net.Warnings, 2);
    base.IsInFight = false;
    Play(5);
    EXPECT_EQ(Shown(), "screen");
}

TEST_F(InternetConnectivityTest, StartsAnewWhereTheGameCannotGoOn) {
    Get<GameStateSignal>().SetCurrentState(GameState::AuthenticationView);
    Get<NoInternetConnectionSignal>().Fire();
    Screen.OnRetryButtonPressed();
    EXPECT_EQ(Shown() + Led, "planned reset");

    Get<GameStateSignal>().SetCurrentState(GameState::BaseView);
    Tutorial.IsRunning = true;
    Get<NoInternetConnectionSignal>().Fire();
    Screen.OnRetryButtonPressed();
    EXPECT_EQ(Shown() + Led, "screenplanned resetplanned reset"); // it stays until the scene has gone
}

TEST_F(InternetConnectivityTest, KeepsWhatThePlayerWrites) {
    QQuickWindow page;
    page.show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&page));
    QQuickItem field(page.contentItem());
    field.setFlag(QQuickItem::ItemAcceptsInputMethod);
    field.forceActiveFocus();
    Get<GameStateSignal>().SetCurrentState(GameState::BaseView);
    Tutorial.IsRunning = true; // in which the player is asked for their name
    Net.IsConnected = false;
    Play(5.2f);
    EXPECT_EQ(Shown(), "screen");
    Screen.OnRetryButtonPressed();
    EXPECT_EQ(Shown() + Led, "");
}

} // namespace
} // namespace Palvo
