#include "api/pipeline/WebRequestInfoSignal.h"
#include "api/records/RequestNumbers.h"
#include "api/tests/ApiFakes.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/ApiExceptions.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <ctime>

namespace Palvo {
namespace {

// Answers of one word: "yes" is a success, a number a refusal, anything else unreadable.
const ResponseType Words = {
    .Name = "Word",
    .Type = &typeid(std::string),
    .MediaType = "application/word",
    .Decode = [](const std::string& body) -> ResponseType::Message {
        if (body != "yes" && !std::isdigit(uint8_t(body.at(0)))) throw Error("no word");
        return std::make_shared<const std::string>(body);
    },
    .IsSuccess = [](const void* word) { return *static_cast<const std::string*>(word) == "yes"; },
    .ErrorType = [](const void* word) { return uint32_t(std::stoi(*static_cast<const std::string*>(word))); },
    .Updates = [](const void*) { return ResponseUpdates(); },
};

struct HttpApiPipelineTest : testing::Test {
    FakeApi Api;
    std::vector<WebRequestInfo> Reports;
    int Logouts = 0;

    HttpApiPipelineTest() {
        Api.WebRequest.Subscribe(nullptr, [this](const WebRequestInfo& info) { Reports.push_back(info); });
        Api.Logout.Subscribe(nullptr, [this] { ++Logouts; });
    }
    HttpApiRequest Request(BaseUrl base = BaseUrl::Universe) {
        return {.Base = base, .Path = "api/word", .Response = &Words, .Retry = {.Count = 2}};
    }
    static std::string ErrorOf(const Promise<HttpApiAnswer>& promise) {
        return promise.IsRejected() ? MessageOf(promise.Failure()) : "no error";
    }
};

TEST_F(HttpApiPipelineTest, SendsTheHeadersThatEveryServerMaySee) {
    setenv("TZ", "UTC-2", 1);
    tzset();
    Api.Jwt.Jwt = "game-token";
    Api.Time.Utc = DateTime(2024, 3, 5, 12, 7, 9);
    HttpApiRequest request = Request();
    request.Method = HttpMethod::Put;
    request.Body = "body";
    Api.Pipeline.Send(request);
    unsetenv("TZ");
    tzset();

    const FakeHttpTransport::Headers expected = {
        {"Content-Length", "4"},
        {"Content-Type", "application/word"},
        {"Accept", "application/word"},
        {"User-Agent", "VeyraRealms-Android/1.2.3"},
        {"Accept-Language", "English"},
        {"X-Local-Time", "2024-03-05T02-07-09"},
        {"Authorization", "Bearer game-token"},
    };
    EXPECT_EQ(Api.Transport.Last().Headers, expected);
    EXPECT_EQ(Api.Transport.Last().Url, "http://127.0.0.1/game/api/word");
    EXPECT_EQ(Api.Transport.Last().TimeoutSeconds, 61);

    Api.Pipeline.Send(Request(BaseUrl::Leaderboard));
    EXPECT_EQ(Api.Transport.Last().Headers.size(), 6u);
    Api.Pipeline.Send(Request(BaseUrl::Lumora));
    EXPECT_EQ(Api.Transport.Header("Authorization"), "");
    EXPECT_EQ(Api.Transport.Header("x-access-token"), "partner-token");
}

TEST_F(HttpApiPipelineTest, HandsTheNewsOnBeforeTheCallerHearsOfTheAnswer) {
    int usesThen = 0;
    Api.Pipeline.Send(Request()).Then(nullptr, [&](const HttpApiAnswer& answer) {
        usesThen = Api.Info.Handler.Uses;
        EXPECT_EQ(*static_cast<const std::string*>(answer.Data.get()), "yes");
        EXPECT_EQ(answer.Http.Header("etag"), "7");
    });
    Api.Transport.Answer(304, "yes", {{"etag", "7"}});
    EXPECT_EQ(usesThen, 1);
    EXPECT_EQ(Api.Connectivity.Warnings, 0);
}

TEST_F(HttpApiPipelineTest, RetriesAfterItsWaits) {
    HttpApiRequest request = Request();
    std::vector<std::string> reasons;
    request.Retry = {2, [](int retry) { return 0.5f * float(retry); },
                     [&](const std::exception& reason, int) { reasons.push_back(reason.what()); }};
    const auto answer = Api.Pipeline.Send(request);
    Api.Transport.Answer(500);
    Api.Advance(0.4f);
    EXPECT_EQ(Api.Transport.Requests.size(), 1u);
    Api.Advance(0.2f);
    EXPECT_EQ(Api.Transport.Requests.size(), 2u);
    Api.Transport.End(HttpEnd::TimedOut);
    Api.Advance(0.9f);
    EXPECT_EQ(Api.Transport.Requests.size(), 2u);
    Api.Advance(0.2f);
    Api.Transport.Answer(500);

    EXPECT_EQ(ErrorOf(answer), "An error 500 has occured! Sorry! Please Try again.");
    EXPECT_EQ(reasons, (std::vector<std::string>{"500", ""}));
    EXPECT_EQ(Api.Connectivity.Warnings, 3);
    ASSERT_EQ(Reports.size(), 3u);
    EXPECT_EQ(Reports[1].Code, 504);
    EXPECT_EQ(Reports[1].Error, "Timed out");
}

// The longer a server is silent, the more patient each request becomes.
TEST_F(HttpApiPipelineTest, SendsEverythingAnewWhenASilentServerSpeaksAgain) {
    const auto isGivenUp = [this](std::initializer_list<HttpEnd> healths) {
        Api.Transport.GivenUpAfter = 0;
        const auto answer = Api.Pipeline.Send(Request());
        Api.Transport.End(HttpEnd::TimedOut);
        for (const HttpEnd health : healths) {
            Api.Transport.Responses.back().Resolve(
                HttpResponse()); // the second try is not what this is about
            Api.Advance(1.6f);
            EXPECT_EQ(Api.Transport.Last().Url, "http://127.0.0.1/game/health");
            Api.Transport.Responses.back().Resolve(HttpResponse{health});
        }
        return Api.Transport.GivenUpAfter > 0;
    };
    EXPECT_FALSE(isGivenUp({HttpEnd::Finished})); // only that request was slow
    EXPECT_TRUE(isGivenUp({HttpEnd::TimedOut, HttpEnd::ConnectionTimedOut, HttpEnd::Finished}));
}

TEST_F(HttpApiPipelineTest, NumbersRequestsAsTheyAreSent) {
    const uint64_t first = RequestNumbers::Next();
    std::vector<uint64_t> numbers;
    for (int request = 0; request < 2; ++request)
        Api.Pipeline.Send(Request()).Then(nullptr, [&] { numbers.push_back(RequestNumbers::Answered); });
    Api.Transport.Answer(500); // the first one is sent again
    Api.Transport.Answer(200, "yes");
    Api.Transport.Answer(200, "yes");
    EXPECT_EQ(numbers, (std::vector{first + 1, first + 2}));
}

TEST_F(HttpApiPipelineTest, CountsAnAnswerByWhatTheServerKnewThen) {
    const uint64_t first = RequestNumbers::Next();
    std::vector<uint64_t> numbers;
    std::vector<Promise<HttpResponse>>& answers = Api.Transport.Responses;
    for (int request = 0; request < 3; ++request)
        Api.Pipeline.Send(Request()).Then(nullptr, [&] { numbers.push_back(RequestNumbers::Answered); });
    const auto answer = [&](size_t request, const char* time) {
        const std::string date = std::string("Sun, 27 Dec 2099 ") + time + " GMT";
        answers[request].Resolve(HttpResponse{.Status = 200, .Headers = {{"date", date}}, .Body = "yes"});
    };
    answer(1, "10:00:05");
    answer(0, "10:00:08"); // it was held up on its way there
    answer(2, "10:00:07"); // on its way back
    EXPECT_EQ(numbers, (std::vector{first + 1, first + 1, first + 2}));
}

// Whoever buys something and gets no answer, or an error of the server's, may have bought it.
TEST_F(HttpApiPipelineTest, SendsWhatIsPaidForOnceUnlessItFailed) {
    const std::pair<HttpResponse, size_t> cases[] = {{{.End = HttpEnd::ConnectionTimedOut}, 2},
                                                     {{.End = HttpEnd::TimedOut}, 1},
                                                     {{.End = HttpEnd::Error}, 1},
                                                     {{.Status = 400}, 2},
                                                     {{.Status = 500}, 1},
                                                     {{.Status = 502}, 1},
                                                     {{.Status = 503}, 2}};
    for (const auto& [response, requests] : cases) {
        HttpApiRequest request = Request();
        request.Retry = {.Count = 1, .IsPaid = true};
        Api.Transport.Requests.clear();
        Api.Transport.Respond = [&](const HttpRequest&) { return response; };
        Api.Pipeline.Send(request);
        EXPECT_EQ(Api.Transport.Requests.size(), requests) << ToString(response.End) << response.Status;
    }
}

// Nothing is heard of it, or a gateway has given up.
TEST_F(HttpApiPipelineTest, LeavesAServerTimeForWhatIsPaidFor) {
    for (const HttpResponse& ended : {HttpResponse{.Status = 504}, {.End = HttpEnd::TimedOut}})
        for (const bool isPaid : {false, true}) {
            HttpApiRequest request = Request();
            request.Retry = {.IsPaid = isPaid};
            Api.Transport.Respond = [&](const HttpRequest&) { return ended; };
            const auto answer = Api.Pipeline.Send(request);
            Api.Advance(4);
            EXPECT_EQ(answer.IsPending(), isPaid) << ended.Status;
            Api.Advance(2);
            EXPECT_TRUE(answer.IsRejected()) << ended.Status;
        }
}

TEST_F(HttpApiPipelineTest, CountsNoTryThatTheNetworkHasMissed) {
    HttpApiRequest request = Request();
    request.Retry = {.Count = 1};
    const auto answer = Api.Pipeline.Send(request);
    for (int i = 0; i < 3; ++i) Api.Transport.Settle({.End = HttpEnd::TimedOut, .WasOffline = true});
    EXPECT_EQ(Api.Transport.Last().LongestSilence, HttpRequest().LongestSilence);
    Api.Transport.Answer(500);
    Api.Transport.Answer(200, "yes");
    EXPECT_TRUE(answer.IsResolved());
}

TEST_F(HttpApiPipelineTest, LetsEachTryBeSilentForLonger) {
    Api.Transport.Respond = [](const HttpRequest&) { return HttpResponse{HttpEnd::TimedOut}; };
    Api.Pipeline.Send(Request());
    std::vector<float> silences;
    for (const HttpRequest& request : Api.Transport.Requests) silences.push_back(request.LongestSilence);
    EXPECT_EQ(silences, (std::vector{10.f, 20.f, 40.f}));
}

TEST_F(HttpApiPipelineTest, EndsAsTheAnswerSays) {
    const struct {
        int Status;
        const char* Body;
        const char* Error;
        size_t Attempts;
        int Logouts;
        bool IsNetworkAtFault = true;
    } cases[] = {
        {200, "5305", "Api responded with success false and error type ", 1, 0, false},
        {200, "1", "Api responded with success false and error type UnknownException", 1, 0, false},
        {200, "<html>", "Received incorrect response: no word", 1, 0},
        {204, "", "An error 204 has", 1, 0},
        {302, "", "An error 302 has", 3, 0},
        {400, "", "An error 400 has", 3, 0},
        {401, "", "An error 401 has", 1, 1},
        {403, "", "An error 403 has", 1, 1},
        {404, "", "An error 404 has", 1, 0},
    };
    for (const auto& it : cases) {
        Api.Transport.Requests.clear();
        Api.Connectivity.Warnings = 0;
        Logouts = 0;
        Api.Transport.Respond = [&](const HttpRequest&) {
            return HttpResponse{.Status = it.Status, .Body = it.Body};
        };
        const auto answer = Api.Pipeline.Send(Request());
        EXPECT_TRUE(ErrorOf(answer).starts_with(it.Error)) << ErrorOf(answer);
        EXPECT_EQ(Api.Transport.Requests.size(), it.Attempts) << it.Status;
        EXPECT_EQ(Logouts, it.Logouts) << it.Status;
        EXPECT_EQ(Api.Connectivity.Warnings > 0, it.IsNetworkAtFault) << it.Status;
    }
    EXPECT_EQ(Api.Info.Handler.Uses, 0);
}

TEST_F(HttpApiPipelineTest, SendsNothingThatMayNotBeSent) {
    Api.Info.Manifest->UniverseRoute = "http://game.test/";
    EXPECT_EQ(ErrorOf(Api.Pipeline.Send(Request())), "BaseUrl of type Universe is not valid!");
    Api.Info.Manifest->UniverseRoute = "";
    EXPECT_EQ(ErrorOf(Api.Pipeline.Send(Request())), "BaseUrl of type Universe is not valid!");
    Api.Info.Manifest->UpgradeRequired = true;
    EXPECT_EQ(ErrorOf(Api.Pipeline.Send(Request())), "Client must upgrade!");

    Api.Downtime.Start = Api.Time.Utc - TimeSpan::FromSeconds(1);
    Api.Downtime.End = Api.Time.Utc + TimeSpan::FromSeconds(1);
    EXPECT_TRUE(Api.Pipeline.Send(Request()).IsPending());
    EXPECT_TRUE(Api.Transport.Requests.empty());
}

TEST_F(HttpApiPipelineTest, PinsTheCertificateOfTheConfiguration) {
    Api.Info.Manifest->UniverseRoute = "https://game.test/";
    Api.Pipeline.Send(Request());
    EXPECT_EQ(Api.Transport.Last().PinnedCertificate, "none");
    Configuration::CurConfig().ServerCertificate = "PEM";
    Api.Pipeline.Send(Request());
    Configuration::CurConfig().ServerCertificate.reset();
    EXPECT_EQ(Api.Transport.Last().PinnedCertificate, "PEM");

    HttpApiRequest health = Request();
    health.UsesSslPinning = false;
    Api.Pipeline.Send(health);
    EXPECT_EQ(Api.Transport.Last().PinnedCertificate, "");
}

TEST_F(HttpApiPipelineTest, WaitsForTheTokenButForItsOwnRefresh) {
    Api.RefreshToken.Refreshed = Promise<>();
    Api.Pipeline.Send(Request());
    HttpApiRequest refresh = Request();
    refresh.ChecksToken = false;
    Api.Pipeline.Send(refresh);
    EXPECT_EQ(Api.Transport.Requests.size(), 1u);
    Api.Jwt.Jwt = "new";
    Api.RefreshToken.Refreshed.Resolve();
    EXPECT_EQ(Api.Transport.Requests.size(), 2u);
    EXPECT_EQ(Api.Transport.Header("Authorization"), "Bearer new");
}

TEST_F(HttpApiPipelineTest, ReportsRisingProgressOnly) {
    std::vector<float> reported;
    Api.Pipeline.Send(Request()).Progress(nullptr, [&](float progress) { reported.push_back(progress); });
    for (const float progress : {0.25f, 0.2f, -1.f, 0.5f, INFINITY})
        Api.Transport.Responses[0].ReportProgress(progress);
    EXPECT_EQ(reported, (std::vector<float>{0.25f, 0.5f}));
}

TEST_F(HttpApiPipelineTest, KeepsNothingOfSettledRequests) {
    const auto held = std::make_shared<int>();
    for (int i = 0; i < 200; ++i) {
        HttpApiRequest request = Request();
        request.Retry.OnRetry = [held](const std::exception&, int) {};
        Api.Pipeline.Send(request);
    }
    for (int i = 0; i < 200; ++i) Api.Transport.Answer(i % 2 ? 200 : 404, "yes");
    Api.Transport.Responses.clear();
    EXPECT_EQ(held.use_count(), 1);
}

} // namespace
} // namespace Palvo
