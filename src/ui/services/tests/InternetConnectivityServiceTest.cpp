/*
 * Checks how InternetConnectivityService judges the answers to its ping, where it sends it, when
 * it limits the wait, and how long its slow network warning stays up. ConnectivityTest gives it a
 * fake transport and clock and records what the downtime signal announces. Tests either set a
 * ready answer in Respond or end a request by hand.
 */
#include "ui/services/InternetConnectivityService.h"

#include "api/tests/FakeHttpTransport.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/ServerInfo.h"
#include "foundation/downtime/ServerDowntimeInfoSignal.h"
#include "ui/services/tests/ServiceTest.h"

namespace Palvo {
namespace {

struct ConnectivityTest : ServiceTest {
    ServerDowntimeInfoSignal Downtime;
    FakeHttpTransport Transport;
    InternetConnectivityService Service{Time, Downtime, Transport};
    std::vector<std::string> Announced; // messages, "none" without one

    // A signal without downtime info is noted as "none", which differs from an info whose message
    // is empty.
    ConnectivityTest() {
        Downtime.Subscribe(nullptr, [this](const ServerDowntimeInfo* info) {
            Announced.push_back(info ? info->Message : "none");
        });
    }
    // The configuration is shared by the whole process, so the URL is cleared for the tests that
    // follow.
    ~ConnectivityTest() override { Configuration::CurConfig().ApiManifestUrl.reset(); }
};

TEST_F(ConnectivityTest, TellsAServerFromAnythingElseThatAnswers) {
    // Left open after the date, so that a case can finish it with its own end time.
    const std::string window = R"({"StartTime":"2026-01-01T10:00:00Z","EndTime":"2026-01-01T)";
    // A server is recognized by exactly "pong" or by a downtime whose end lies after its start,
    // with field names in either case and the message optional. A line break after pong, a window
    // from 10:00 to 10:00, an error status, null or a timeout count as no connection and announce
    // nothing.
    const struct {
        HttpResponse Answer;
        bool IsConnected;
        std::vector<std::string> Announced;
    } cases[] = {
        {{.Status = 200, .Body = "pong"}, true, {"none"}},
        {{.Status = 200, .Body = "pong\n"}, false, {}},
        {{.Status = 200, .Body = window + R"(11:00:00Z","Message":"Back soon"})"}, true, {"Back soon"}},
        {{.Status = 200, .Body = R"({"startTime":"2026-01-01","endTime":"2026-01-02"})"}, true, {""}},
        {{.Status = 200, .Body = window + R"(10:00:00Z"})"}, false, {}},
        {{.Status = 502, .Body = R"({"message":"Bad gateway"})"}, false, {}},
        {{.Status = 200, .Body = "null"}, false, {}},
        {{.End = HttpEnd::TimedOut}, false, {}},
    };
    for (const auto& [answer, isConnected, announced] : cases) {
        Announced.clear();
        Transport.Respond = [answer = answer](const HttpRequest&) { return answer; };
        EXPECT_EQ(Service.Ping().Value(), isConnected) << answer.Body;
        EXPECT_EQ(Announced, announced) << answer.Body;
    }
}

TEST_F(ConnectivityTest, AsksTwiceBesideTheManifest) {
    // The ping takes the place of the last part of the path. The query is cut off first, since it
    // may hold a slash itself, and a bare host gets /ping appended.
    for (const auto& [manifest, ping] : {std::pair("https://host/api/", "https://host/api/ping"),
                                         std::pair("https://host/api/manifest?x=/1", "https://host/api/ping"),
                                         std::pair("https://host", "https://host/ping")}) {
        Configuration::CurConfig().ApiManifestUrl = manifest;
        const auto check = Service.CheckConnection();
        // The first failure leaves the check pending, as a second request follows; its answer
        // decides.
        Transport.End(HttpEnd::Error);
        EXPECT_TRUE(check.IsPending());
        Transport.Answer(200, "pong");
        EXPECT_TRUE(check.Value());
        EXPECT_EQ(Transport.Last().Url, ping);
    }
}

TEST_F(ConnectivityTest, GivesUpWhatAnOutageHasMadeSilent) {
    const auto ping = [this](HttpEnd end) {
        // Cleared before the ping, so that 0 afterwards means the request got no limit.
        Transport.GivenUpAfter = 0;
        Service.Ping();
        Transport.End(end);
        return Transport.GivenUpAfter;
    };
    // The limit depends on how the request before ended: the timed out one still runs without a
    // limit, the one after it gets 3, and since that one finishes, the next has none again.
    EXPECT_EQ(ping(HttpEnd::Finished), 0);
    EXPECT_EQ(ping(HttpEnd::TimedOut), 0);
    EXPECT_EQ(ping(HttpEnd::Finished), 3);
    EXPECT_EQ(ping(HttpEnd::Finished), 0);
}

TEST_F(ConnectivityTest, KeepsTheWarningUpForTwentySecondsAfterTheLastCause) {
    std::vector<bool> changes;
    Service.OnSlowNetworkWarningChanged.Subscribe(nullptr, [&](bool isUp) { changes.push_back(isUp); });
    const auto pass = [&](float seconds) {
        Time.Advance(seconds);
        Service.Tick();
    };
    // Causes come at 0, 10 and 20 seconds, and the loop ends at 30. The checks below are therefore
    // made 19 and 20 seconds after the last cause.
    for (int i = 0; i < 3; ++i) {
        Service.ShowSlowNetworkWarning();
        pass(10);
    }
    pass(9);
    EXPECT_TRUE(Service.HasSlowNetworkWarning());
    pass(1);
    EXPECT_FALSE(Service.HasSlowNetworkWarning());
    // Renewing a warning that is already up is not announced again.
    EXPECT_EQ(changes, (std::vector{true, false}));
}

} // namespace
} // namespace Palvo
