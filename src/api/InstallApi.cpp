/*
 * Connects the client's side of the servers to the container: the pipeline, the whole IApiClient,
 * its eight families, and the services for tokens and request info. A family is not built by
 * itself. BindFamily resolves the whole client and hands out the address of one of its members, so
 * users of a family depend on the same IApiClient binding as users of the whole.
 */
#include "api/InstallApi.h"

#include "api/LumoraApiAccessTokenProvider.h"
#include "api/pipeline/HttpApiPipeline.h"
#include "api/pipeline/RefreshTokenServiceBridge.h"
#include "api/pipeline/RequestInfoServiceBridge.h"
#include "api/pipeline/WebRequestInfoSignal.h"
#include "api/routes/HttpApiClient.h"
#include "api/routes/LumoraHttpApiClient.h"
#include "core/Container.h"

namespace Palvo {
namespace {

// A family of operations is a part of the whole client.
template <class Family> void BindFamily(Container& container, Family IApiClient::*family) {
    // The member pointer is captured by value, because the lambda can run after this function has
    // returned.
    container.Bind<Family>().template ToMethod<Family>([family](const Container& from) {
        // The pointer aims into the client, so it is valid only while that client lives.
        return Owned<Family>(&(from.Resolve<IApiClient>().*family), Ending());
    });
}

} // namespace

void InstallApi(Container& container) {
    container.BindSelf<HttpApiPipeline>();
    container.Bind<IApiClient>().To<HttpApiClient>();
    BindFamily(container, &IApiClient::Player);
    BindFamily(container, &IApiClient::Tile);
    BindFamily(container, &IApiClient::Events);
    BindFamily(container, &IApiClient::Log);
    BindFamily(container, &IApiClient::Login);
    BindFamily(container, &IApiClient::Leaderboard);
    BindFamily(container, &IApiClient::Empires);
    BindFamily(container, &IApiClient::Health);
    container.Bind<ILumoraApiClient>().To<LumoraHttpApiClient>();
    container.Bind<IRequestInfoService>().To<RequestInfoServiceBridge>();
    container.Bind<IRefreshTokenService>().To<RefreshTokenServiceBridge>();
    container.BindSelf<WebRequestInfoSignal>();
    container.Bind<ILumoraApiAccessTokenProvider>().To<LumoraApiAccessTokenProvider>().StandIn();
}

} // namespace Palvo
