#include "foundation/content/CreditsProvider.h"

#include "core/Uri.h"
#include "foundation/Configuration.h"
#include "foundation/ReadJson.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/ServerInfo.h"

namespace Palvo {

Promise<std::vector<Credit>> CreditsProvider::GetAllCredits() {
    const std::optional<std::string>& manifest = Configuration::CurConfig().ApiManifestUrl;
    if (!manifest) return Promise<std::vector<Credit>>::Rejected(Error("CurApiManifestUrl is null"));
    return _transport.Send({.Url = ResolveUri(*manifest, "credits.json"), .TimeoutSeconds = 10})
        .Then(this, [](const HttpResponse& response) {
            if (response.End != HttpEnd::Finished)
                throw HTTPErrorException(response.Status,
                                         HTTPRequestErrorHandler(response.End, response.Status).Message);
            std::vector<Credit> credits; // an error page is none
            ReadJson(response.Body, credits);
            return credits;
        });
}

} // namespace Palvo
