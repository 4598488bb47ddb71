#include "foundation/time/EngineTime.h"
#include "core/Frames.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/IInternetConnectivityService.h"
#include "foundation/tests/FakePreferences.h"
#include "foundation/time/NtpClient.h"
#include "foundation/time/tests/FakeNetwork.h"

#include <gtest/gtest.h>

#include <cmath>

namespace Palvo {
namespace {

struct FakeConnectivity : IInternetConnectivityService {
    bool HasSlowNetworkWarning() override { return false; }
    void ShowSlowNetworkWarning() override {}
    Promise<bool> CheckConnection() override {
        ++Checks;
        return Promise<bool>::Resolved(IsConnected);
    }
    bool IsConnected = true;
    int Checks = 0;
};

struct EngineTimeTest : testing::Test {
    Frames frames;
    FakeNetwork network;
    FakePreferences preferences;
    FakeConnectivity connectivity;
    FakeTime frameTime;
    PromiseTimerRunner timers{frameTime};
    Owned<EngineTime> time;

    void Start() {
        time = MakeOwned<EngineTime>(frames, network, preferences, Lazy<PromiseTimerRunner>(timers),
                                     Lazy<IInternetConnectivityService>(connectivity));
    }
    void Pass(double seconds) {
        for (; seconds > 0; seconds -= 0.25) frames.Advance(0.25f);
    }
    double SecondsAhead() { return std::round((time->NtpUtcTime() - time->SystemUtcTime()).TotalSeconds()); }
};

TEST_F(EngineTimeTest, MovesTheClockByWhatTheServerSays) {
    network.Addresses = {};
    Start();
    EXPECT_EQ(SecondsAhead(), 0);
    network.Answer = [](const std::string& request) { return NtpAnswer(request, 3); };
    network.Addresses.Resolve(std::vector<std::string>{"10.0.0.7", "10.0.0.8"});
    EXPECT_EQ(SecondsAhead(), 3);
    EXPECT_EQ(network.Opened, std::vector<std::string>{"10.0.0.7:123"});

    network.Answer = [](const std::string&) -> std::string { throw SocketError("NetworkError"); };
    time->OnGainedFocus();
    EXPECT_EQ(network.Opened.size(), 2u);
    EXPECT_EQ(SecondsAhead(), 3) << "a failure keeps the last offset";
}

TEST_F(EngineTimeTest, TrustsTheLastStartUntilTheServerHasFailedToAnswer) {
    network.Answer = [](const std::string& request) { return NtpAnswer(request, 3); };
    Start();
    network.Addresses = {};
    Start();
    EXPECT_EQ(SecondsAhead(), 3);
    network.Answer = [](const std::string&) -> std::string { throw SocketError("NetworkError"); };
    network.Addresses.Resolve(std::vector<std::string>{"10.0.0.7"});
    EXPECT_EQ(SecondsAhead(), 0);
}

TEST_F(EngineTimeTest, LearnsFromTheGamesServerWhatIsClearlyWrong) {
    // How many seconds the server's clock is ahead of the device's, for how long an answer was under way, and
    // how much of that the server had taken when it wrote the date.
    const struct {
        const char* Name;
        double Ahead, UnderWay, Written;
        double Shown;
    } answers[] = {
        {"a phone that is right", -0.9, 0.2, 0.1, 0},
        {"a slow answer", 0, 40, 39, 0},
        {"a phone that is two hours fast", -7200, 0.2, 0.1, -7200},
        {"an answer that came while the phone slept", -7200, 3600, 1, -7200},
        {"its clock is set right", 0, 0.2, 0.1, 0},
        {"an answer to a question from before that", -7200, -3600, 0, 0},
        {"its clock is set back by a day", 86400, 0.2, 0.1, 86400},
    };
    network.Answer = [](const std::string&) -> std::string { throw SocketError("NetworkError"); };
    Start();
    const auto hear = [this](double ahead, double underWay, double written) {
        const DateTime now = time->SystemUtcTime(), sentAt = now - TimeSpan::FromSeconds(underWay);
        time->NoteServerDate(sentAt + TimeSpan::FromSeconds(written + ahead), sentAt);
    };
    for (const auto& [name, ahead, underWay, written, shown] : answers) {
        hear(ahead, underWay, written);
        EXPECT_NEAR(SecondsAhead(), shown, 1) << name;
    }
    Pass(6); // another failure of the time server
    EXPECT_NEAR(SecondsAhead(), 86400, 1);

    network.Answer = [](const std::string& request) { return NtpAnswer(request, 3); };
    time->OnGainedFocus();
    hear(0, 0.2, 0.1);
    EXPECT_EQ(SecondsAhead(), 3) << "a time server is more exact";
}

TEST_F(EngineTimeTest, AsksTheFixedAddressWhenTheNameIsUnknown) {
    network.Addresses = Promise<std::vector<std::string>>::Rejected(SocketError("HostNotFound"));
    Start();
    EXPECT_EQ(network.Opened,
              std::vector<std::string>{Configuration::CurConfig().NtpFallbackAddress + ":123"});
}

TEST_F(EngineTimeTest, LeavesTheServerAloneAfterAFailure) {
    network.Answer = [](const std::string&) -> std::string { throw SocketError("NetworkError"); };
    Start();
    const auto attemptsWithin = [this](double seconds) {
        const size_t before = network.Opened.size();
        for (; seconds > 0; seconds -= 0.25) {
            Pass(0.25);
            time->NtpUtcTime();
        }
        return network.Opened.size() - before;
    };
    EXPECT_EQ(attemptsWithin(4.5), 0u);
    EXPECT_EQ(attemptsWithin(1), 1u);

    network.Answer = [](const std::string& request) { return NtpAnswer(request, 0).replace(1, 1, 1, '\0'); };
    EXPECT_EQ(attemptsWithin(60), 1u) << "this answer asks for silence";
    time->OnGainedFocus();
    EXPECT_EQ(attemptsWithin(10), 0u) << "whoever comes back leaves the server alone, too";
}

TEST_F(EngineTimeTest, TriesAgainOnceThereIsAConnection) {
    network.Answer = [](const std::string&) -> std::string { throw SocketError("NetworkError"); };
    Start();
    connectivity.IsConnected = false;
    time->OnGainedFocus();
    time->OnGainedFocus();
    Pass(11);
    EXPECT_EQ(connectivity.Checks, 2) << "one check every five seconds, whatever the number of failures";
    EXPECT_EQ(network.Opened.size(), 3u);

    connectivity.IsConnected = true;
    network.Answer = [](const std::string& request) { return NtpAnswer(request, -60); };
    Pass(5);
    EXPECT_EQ(SecondsAhead(), -60);
    Pass(10);
    EXPECT_EQ(connectivity.Checks, 3);
}

} // namespace
} // namespace Palvo
