#include "api/contracts/IApiClientLogin.h"
#include "api/pipeline/RefreshTokenServiceBridge.h"
#include "api/pipeline/RequestInfoServiceBridge.h"
#include "api/records/ApiRoute.h"
#include "api/tests/ApiFakes.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/SessionSignals.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct RequestInfoServiceTest : testing::Test {
    FakeResponseHandler Handler;
    FakeJwtProvider Jwt;
    FakeApplication Application;
    FakeHttpTransport Transport;
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    LoginSignal Login;
    LogoutSignal Logout;
    int Logouts = 0;
    Owned<RequestInfoServiceBridge> Service;

    RequestInfoServiceTest() {
        Configuration& config = Configuration::CurConfig() = {};
        config.ApiManifestUrl = "https://files.test/manifests/";
        config.GooglePlayStoreUri = "store:{0}";
        config.AppleAppStoreUri = "apples:{0}";
        Logout.Subscribe(nullptr, [this] { ++Logouts; });
        Service =
            MakeOwned<RequestInfoServiceBridge>(Handler, Jwt, Application, Transport, Timers, Login, Logout);
    }
    ~RequestInfoServiceTest() override { Configuration::CurConfig() = {}; }
};

TEST_F(RequestInfoServiceTest, DownloadsTheManifestOnce) {
    const auto first = Service->GetBaseApiUri();
    const auto second = Service->GetBaseApiUri();
    Transport.Answer(200, R"({"universeroute": "https://game.test/", "Other": 1, "LumoraRoute": null})");
    const auto third = Service->GetBaseApiUri();

    ASSERT_EQ(Transport.Requests.size(), 1u);
    EXPECT_EQ(Transport.Last().Url, "https://files.test/manifests/1.2.3.json");
    EXPECT_EQ(first.Value()->UniverseRoute, "https://game.test/");
    EXPECT_EQ(first.Value()->GetStoreUri(ApplicationPlatform::Android), "store:test.game");
    EXPECT_EQ(first.Value()->GetStoreUri(ApplicationPlatform::IPhonePlayer), "apples:test.game");
    EXPECT_FALSE(first.Value()->UpgradeRequired);
    EXPECT_EQ(second.Value(), first.Value());
    EXPECT_EQ(third.Value(), first.Value());
}

TEST_F(RequestInfoServiceTest, AsksUntilItHasTheManifest) {
    const auto manifest = Service->GetBaseApiUri();
    for (const char* body : {"<html>", "[1]", "{\"UpgradeRequired\": \"?\"}"}) Transport.Answer(200, body);
    for (int i = 0; i < 2; ++i) Transport.Answer(500);
    Transport.End(HttpEnd::Error);
    EXPECT_EQ(Transport.Requests.size(), 6u);
    for (const float seconds : {4, 2}) {
        Time.Advance(seconds);
        Timers.Tick();
    }
    ASSERT_EQ(Transport.Requests.size(), 7u);
    EXPECT_TRUE(manifest.IsPending());

    Transport.Answer(200, R"({"GooglePlayStoreUri": "file:///etc/passwd"})");
    EXPECT_FALSE(manifest.Value()->UpgradeRequired);
    EXPECT_EQ(manifest.Value()->GooglePlayStoreUri, "store:test.game")
        << "the manifest may lead to stores alone";
}

TEST_F(RequestInfoServiceTest, AVersionWithoutAManifestIsTooOld) {
    const auto manifest = Service->GetBaseApiUri();
    Transport.Answer(404);
    EXPECT_TRUE(manifest.Value()->UpgradeRequired);
    EXPECT_EQ(manifest.Value()->GooglePlayStoreUri, "store:test.game");
}

TEST_F(RequestInfoServiceTest, FollowsTheAddressesOfTheGameToken) {
    Configuration::CurConfig().BaseUniverseAPIUrl = "https://one.test/";
    const auto manifest = Service->GetBaseApiUri();
    Transport.Answer(
        200, R"({"UniverseRoute": "https://game.test/", "LeaderboardRoute": "https://boards.test/"})");
    EXPECT_EQ(manifest.Value()->UniverseRoute, "https://one.test/");
    EXPECT_EQ(manifest.Value()->LeaderboardRoute, "https://boards.test/");

    Jwt.Overrides.Set(BaseUrl::Universe, "https://one.test/");
    Login.Fire();
    EXPECT_EQ(Logouts, 0);
    Jwt.Overrides.Set(BaseUrl::Universe, "https://two.test/");
    Login.Fire();
    Jwt.Overrides.Set(BaseUrl::Universe, "https://three.test/");
    Login.Fire();
    EXPECT_EQ(Logouts, 1);
    EXPECT_EQ(Configuration::CurBaseUniverseAPIUrl(), "https://two.test/");
}

struct RefreshTokenServiceTest : testing::Test {
    IApiClientLogin Login;
    FakeJwtProvider Jwt;
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    LogoutSignal Logout;
    int Logouts = 0;
    std::vector<Promise<Ref<PalvoJwt>>> Refreshes;
    Owned<RefreshTokenServiceBridge> Service =
        MakeOwned<RefreshTokenServiceBridge>(Login, Jwt, Time, Timers, Logout);

    RefreshTokenServiceTest() {
        Logout.Subscribe(nullptr, [this] { ++Logouts; });
        Login.Refresh.Post = [this] { return Refreshes.emplace_back(); };
        Jwt.SetJwt("old", "refresh");
        Jwt.ExpiresAt = Time.Utc + TimeSpan::FromMinutes(2); // it could end on the way
    }
};

TEST_F(RefreshTokenServiceTest, SharesOneRefresh) {
    const std::vector<Promise<>> checks = {Service->CheckAndUpdateJwtExpiration(),
                                           Service->CheckAndUpdateJwtExpiration(),
                                           Service->CheckAndUpdateJwtExpiration()};
    ASSERT_EQ(Refreshes.size(), 1u);
    Refreshes[0].Resolve(std::make_shared<PalvoJwt>(PalvoJwt{"new", "next"}));
    for (const Promise<>& check : checks) EXPECT_TRUE(check.IsResolved());
    EXPECT_EQ(Jwt.Jwt + Jwt.Refresh, "newnext");
    EXPECT_TRUE(Service->CheckAndUpdateJwtExpiration().IsResolved());
    EXPECT_EQ(Refreshes.size(), 1u);
}

TEST_F(RefreshTokenServiceTest, MakesDoWithATokenThatLasts) {
    const Promise<> check = Service->CheckAndUpdateJwtExpiration();
    ASSERT_EQ(Refreshes.size(), 1u);
    Refreshes[0].Reject(HTTPErrorException(503, "restarting"));
    EXPECT_TRUE(check.IsResolved());
    EXPECT_EQ(Jwt.Jwt, "old");
}

TEST_F(RefreshTokenServiceTest, WaitsForTheTimeOnceTheGameIsStarted) {
    const auto check = [&](float since, bool isTold) {
        Time.Now = since;
        Time.IsKnown = false;
        Jwt.ExpiresAt = Time.Utc + TimeSpan::FromMinutes(3.5);
        const Promise<> check = Service->CheckAndUpdateJwtExpiration();
        EXPECT_EQ(check.IsPending(), since < 1);
        Time.IsKnown = isTold;
        Time.Advance(isTold ? 60 : 2.5f);
        Timers.Tick();
        return check;
    };
    EXPECT_TRUE(check(0.5f, false).IsResolved());
    EXPECT_TRUE(check(20, false).IsResolved()) << "after a reset";
    EXPECT_EQ(Refreshes.size(), 0u);
    check(0.5f, true);
    EXPECT_EQ(Refreshes.size(), 1u) << "the token was over";
}

TEST_F(RefreshTokenServiceTest, SignsOutWhenTheServerRefuses) {
    const std::pair<std::exception_ptr, bool> ends[] = {
        {std::make_exception_ptr(HTTPErrorException(0, "no answer")), false},
        {std::make_exception_ptr(HTTPErrorException(503, "restarting")), false},
        {std::make_exception_ptr(HTTPErrorException(429, "too busy")), false},
        {std::make_exception_ptr(UnreadableAnswerException("a page")), false},
        {std::make_exception_ptr(HTTPErrorException(401, "unknown")), true},
        {std::make_exception_ptr(ApiResponseException(ErrorTypeEnum::UnknownException)), true}};
    for (const auto& [end, isRefusal] : ends) {
        Refreshes.clear();
        Logouts = 0;
        Jwt.SetJwt("old", "refresh");
        Jwt.ExpiresAt = Time.Utc;
        const Promise<> check = Service->CheckAndUpdateJwtExpiration();
        ASSERT_EQ(Refreshes.size(), 1u); // the next request tries again
        Refreshes[0].Reject(end);
        EXPECT_EQ(MessageOf(check.Failure()), MessageOf(end));
        EXPECT_EQ(Logouts, isRefusal);
        EXPECT_EQ(Jwt.HasJwt(), !isRefusal);
    }
    EXPECT_TRUE(Service->CheckAndUpdateJwtExpiration().IsResolved());

    Jwt.SetJwt("old", " ");
    Jwt.ExpiresAt = DateTime::MinValue();
    EXPECT_EQ(MessageOf(Service->CheckAndUpdateJwtExpiration().Failure()),
              "An error 401 has occured! Sorry! Please Try again.");
    EXPECT_EQ(Logouts, 2);
    EXPECT_EQ(Refreshes.size(), 1u);
}

} // namespace
} // namespace Palvo
