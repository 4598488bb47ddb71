#include "ui/services/InternetConnectivityService.h"

#include "api/records/ServerInfo.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/Signals.h"
#include "ui/services/tests/ServiceTest.h"

#include <deque>

namespace Palvo {
namespace {

struct ConnectivityTest : ServiceTest, IHttpTransport {
    ServerDowntimeInfoSignal Downtime;
    InternetConnectivityService Service{Time, Downtime, *this};
    std::deque<HttpResponse> Answers;
    std::vector<std::string> Urls;
    std::vector<std::string> Announced; // messages, "none" without one

    ConnectivityTest() {
        Downtime.Subscribe(nullptr, [this](const ServerDowntimeInfo* info) {
            Announced.push_back(info ? info->Message : "none");
        });
    }
    ~ConnectivityTest() override { Configuration::CurConfig().ApiManifestUrl.reset(); }

    void UseProxy(const std::string&) override {}
    Promise<HttpResponse> Send(const HttpRequest& request) override {
        Urls.push_back(request.Url);
        const HttpResponse answer = Answers.front();
        Answers.pop_front();
        return Promise<HttpResponse>::Resolved(answer);
    }
};

TEST_F(ConnectivityTest, TellsAServerFromAnythingElseThatAnswers) {
    const std::string window = R"({"StartTime":"2026-01-01T10:00:00Z","EndTime":"2026-01-01T)";
    const struct {
        HttpResponse Answer;
        bool IsConnected;
        std::vector<std::string> Announced;
    } cases[] = {
        {{.Status = 200, .Body = "pong"}, true, {"none"}},
        {{.Status = 200, .Body = "pong\n"}, false, {}},
        {{.Status = 200, .Body = window + R"(11:00:00Z","Message":"Back soon"})"}, true, {"Back soon"}},
        {{.Status = 200, .Body = window + R"(10:00:00Z"})"}, false, {}},
        {{.Status = 502, .Body = R"({"message":"Bad gateway"})"}, false, {}},
        {{.Status = 200, .Body = "null"}, false, {}},
        {{.End = HttpEnd::TimedOut}, false, {}},
    };
    for (const auto& [answer, isConnected, announced] : cases) {
        Announced.clear();
        Answers = {answer};
        EXPECT_EQ(Service.Ping().Value(), isConnected) << answer.Body;
        EXPECT_EQ(Announced, announced) << answer.Body;
    }
}

TEST_F(ConnectivityTest, AsksTwiceBesideTheManifest) {
    for (const auto& [manifest, ping] : {std::pair("https://host/api/", "https://host/api/ping"),
                                         std::pair("https://host/api/manifest?x=/1", "https://host/api/ping"),
                                         std::pair("https://host", "https://host/ping")}) {
        Configuration::CurConfig().ApiManifestUrl = manifest;
        Urls.clear();
        Answers = {{.End = HttpEnd::Error}, {.Body = "pong"}};
        EXPECT_TRUE(Service.CheckConnection().Value());
        EXPECT_EQ(Urls, (std::vector<std::string>{ping, ping}));
    }
}

TEST_F(ConnectivityTest, KeepsTheWarningUpForTwentySecondsAfterTheLastCause) {
    std::vector<bool> changes;
    Service.OnSlowNetworkWarningChanged.Subscribe(nullptr, [&](bool isUp) { changes.push_back(isUp); });
    const auto pass = [&](float seconds) {
        Time.Advance(seconds);
        Service.Tick();
    };
    for (int i = 0; i < 3; ++i) {
        Service.ShowSlowNetworkWarning();
        pass(10);
    }
    pass(9);
    EXPECT_TRUE(Service.HasSlowNetworkWarning());
    pass(1);
    EXPECT_FALSE(Service.HasSlowNetworkWarning());
    EXPECT_EQ(changes, (std::vector{true, false}));
}

} // namespace
} // namespace Palvo
