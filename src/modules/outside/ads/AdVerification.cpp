#include "modules/outside/ads/AdVerification.h"

#include "api/contracts/IRequestInfoService.h"
#include "api/records/ApiRoute.h"
#include "core/Errors.h"
#include "core/Uri.h"
#include "engine/contracts/IHttpTransport.h"

namespace Palvo {

Promise<> AdVerification::Confirm(const std::string& payload) {
    return _requestInfoService.GetBaseApiUri()
        .Then(this,
              [this, payload](const Ref<ApiRoute>& manifest) {
                  const std::string route = "/api/ad/tapdaq/instance?payload=" + EscapeUri(payload);
                  return _transport.Send(
                      {.Url = ResolveUri(manifest->UniverseRoute, route),
                       .Headers = {{"Content-Type", "application/json"}, {"Accept", "application/json"}}});
              })
        .Then(this, [](const HttpResponse& answer) {
            // A refusal is an answer as well: each ad is paid for once.
            if (answer.End != HttpEnd::Finished || answer.Status >= 500)
                throw Error("Ad verification request failure");
        });
}

} // namespace Palvo
