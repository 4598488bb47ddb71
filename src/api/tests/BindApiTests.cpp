#include "api/BindApi.h"

#include "api/contracts/ILumoraApiClient.h"
#include "api/tests/ApiFakes.h"
#include "core/Container.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(BindApi, GivesTheFamiliesOfOneClient) {
    FakeApi fakes;
    LoginSignal login;
    RefreshCurrentTileSignal tile;
    UpdatePlayerInventoryETagSignal etag;
    Container container;
    container.Bind<IHttpTransport>().ToInstance(fakes.Transport);
    container.Bind<IJwtProvider>().ToInstance(fakes.Jwt);
    container.Bind<IApplication>().ToInstance(fakes.Application);
    container.Bind<IServerDowntimeService>().ToInstance(fakes.Downtime);
    container.Bind<IInternetConnectivityService>().ToInstance(fakes.Connectivity);
    container.Bind<ILumoraApiAccessTokenProvider>().ToInstance(fakes.LumoraToken);
    container.Bind<ITime>().ToInstance(fakes.Time);
    container.Bind<PromiseTimerRunner>().ToInstance(fakes.Timers);
    container.Bind<LogoutSignal>().ToInstance(fakes.Logout);
    container.Bind<WebRequestInfoSignal>().ToInstance(fakes.WebRequest);
    container.Bind<LoginSignal>().ToInstance(login);
    container.Bind<RefreshCurrentTileSignal>().ToInstance(tile);
    container.Bind<UpdatePlayerInventoryETagSignal>().ToInstance(etag);
    BindApi(container);

    EXPECT_EQ(&container.Resolve<IApiClientPlayer>(), &container.Resolve<IApiClient>().Player);
    container.Resolve<ILumoraApiClient>();
    container.Resolve<IRefreshTokenService>();
    container.Resolve<IRequestInfoService>();
}

} // namespace
} // namespace Palvo
