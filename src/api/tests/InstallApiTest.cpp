#include "api/InstallApi.h"

#include "api/contracts/ILumoraApiClient.h"
#include "api/records/player/Player.h"
#include "api/tests/ApiFakes.h"
#include "core/Container.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/SessionSignals.h"
#include "protocol/messages/Player.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

// The client's own services, on a fake network.
struct InstallApiTest : testing::Test {
    FakeHttpTransport Transport;
    FakeJwtProvider Jwt;
    FakeApplication Application;
    FakeDowntime Downtime;
    FakeConnectivity Connectivity;
    FakeLumoraToken LumoraToken;
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    Container Services;

    InstallApiTest() {
        Services.Bind<IHttpTransport>().ToInstance(Transport);
        Services.Bind<IJwtProvider>().ToInstance(Jwt);
        Services.Bind<IApplication>().ToInstance(Application);
        Services.Bind<IServerDowntimeService>().ToInstance(Downtime);
        Services.Bind<IInternetConnectivityService>().ToInstance(Connectivity);
        Services.Bind<ILumoraApiAccessTokenProvider>().ToInstance(LumoraToken);
        Services.Bind<ITime>().ToInstance(Time);
        Services.Bind<PromiseTimerRunner>().ToInstance(Timers);
        Services.BindSelf<LoginSignal>();
        Services.BindSelf<LogoutSignal>();
        Services.Bind<IResponseHandler>().To<FakeResponseHandler>();
        InstallApi(Services);
        Configuration::CurConfig().ApiManifestUrl = "https://files.test/";
    }
    ~InstallApiTest() override { Configuration::CurConfig() = {}; }

    template <class Response> void Answer(Response response) {
        response.Success = true;
        Transport.Answer(200, Serializer::Serialize(response));
    }
};

TEST_F(InstallApiTest, GivesTheFamiliesOfOneClient) {
    EXPECT_EQ(&Services.Resolve<IApiClientPlayer>(), &Services.Resolve<IApiClient>().Player);
    Services.Resolve<ILumoraApiClient>();
}

TEST_F(InstallApiTest, RefreshesAnExpiredTokenOnceForAllRequests) {
    Jwt.SetJwt("old", "refresh");
    Jwt.ExpiresAt = Time.Utc;
    const IApiClient& client = Services.Resolve<IApiClient>();
    const std::vector snapshots = {client.Player.Get(), client.Player.Get(), client.Player.Get()};

    Transport.Answer(200, R"({"UniverseRoute": "https://game.test/"})");
    ASSERT_EQ(Transport.Requests.size(), 2u);
    EXPECT_EQ(Transport.Last().Url, "https://game.test/api/player/login/refresh");
    GenerateJwtFromRefreshTokenProtoResponse tokens;
    tokens.Jwt = "new";
    Answer(tokens);

    ASSERT_EQ(Transport.Requests.size(), 5u);
    EXPECT_EQ(Transport.Header("Authorization"), "Bearer new");
    for (const auto& snapshot : snapshots) {
        Answer(PlayerRetrieveProtoResponse());
        EXPECT_TRUE(snapshot.IsResolved());
    }
}

} // namespace
} // namespace Palvo
