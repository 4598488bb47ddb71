/*
 * Plays announcements against a clock moved by hand and counts the resets they cause. The stored
 * window is static, so the fixture can replace the service as a restart would and must clear the
 * window after each test.
 */
#include "core/Owned.h"
#include "core/tests/FakeTime.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/downtime/ServerDowntimeInfoSignal.h"
#include "foundation/downtime/ServerDowntimeService.h"
#include "foundation/tests/FakeTextProvider.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct DowntimeTest : testing::Test {
    FakeTime time;
    PalvoTime clock{time};
    FakeTextProvider texts;
    ServerDowntimeInfoSignal announcements;
    PlannedResetSignal resetSignal;
    int resets = 0;
    // Declared last, because it is built from the members above.
    Owned<ServerDowntimeService> service = Restarted();

    DowntimeTest() {
        texts.Texts["ServerMaintenance"] = "Back in {0}";
        resetSignal.Subscribe(nullptr, [this] { ++resets; });
    }
    ~DowntimeTest() override { // so that no window is left for the next test
        time.Advance(1e9f);
        Announce(-2, -1);
    }

    // The new service finds the stored window but starts with a fresh flag.
    Owned<ServerDowntimeService> Restarted() {
        return MakeOwned<ServerDowntimeService>(texts, announcements, resetSignal);
    }
    // In minutes from now.
    void Announce(double start, double end, const std::string& message = "") {
        const ServerDowntimeInfo info{time.Utc + TimeSpan::FromMinutes(start),
                                      time.Utc + TimeSpan::FromMinutes(end), message};
        announcements.Fire(&info);
    }
    void Pong() { announcements.Fire(nullptr); }
    bool IsDown() { return ServerDowntimeServiceExtentions::IsCurrentlyInDowntime(*service).Value(); }
};

TEST_F(DowntimeTest, RestartsTheClientWhenTheWindowBeginsAndEnds) {
    Announce(1, 11);
    Pong(); // from a server that does not know yet
    Announce(1, 11);
    EXPECT_EQ(resets, 0);
    EXPECT_FALSE(IsDown());

    time.Advance(61);
    // 61 seconds on, the window that was to start in one minute began a second ago, which is -1/60
    // minutes, and has about 9.98 left.
    Announce(-1 / 60., 9.98);
    EXPECT_EQ(resets, 1);
    service = Restarted();
    EXPECT_TRUE(IsDown());
    Announce(-1 / 60., 9.98);
    EXPECT_EQ(resets, 1) << "it knows by now";

    // The end comes as an empty announcement. It clears the window, so the second one finds
    // nothing to reset for.
    Pong();
    EXPECT_EQ(resets, 2);
    EXPECT_FALSE(IsDown());
    EXPECT_EQ(service->GetEndTime().Value(), DateTime::MinValue());
    Pong();
    EXPECT_EQ(resets, 2);
}

TEST_F(DowntimeTest, IgnoresWhatIsOver) {
    Announce(-10, -1);
    EXPECT_EQ(resets, 0);
    Announce(-10, 1);
    EXPECT_EQ(resets, 1) << "seen first while it runs";
    // Ending exactly now is not yet over; a moment later, at -0.1, the window is cleared and the
    // second reset comes.
    Announce(-10, 0);
    EXPECT_EQ(resets, 1);
    Announce(-10, -0.1);
    EXPECT_EQ(resets, 2);
}

TEST_F(DowntimeTest, TellsThePlayer) {
    EXPECT_EQ(service->GetMessage().Value().substr(0, 47), "Our servers are currently down for maintenance.");
    // White space counts as no message, so the countdown text appears.
    Announce(-1, 5, " \n");
    EXPECT_EQ(service->GetMessage().Value(), "Back in 5m 1s");
    Announce(-1, 5, "Back soon");
    EXPECT_EQ(service->GetMessage().Value(), "Back soon");
}

} // namespace
} // namespace Palvo
