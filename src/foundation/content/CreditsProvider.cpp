#include "foundation/content/CreditsProvider.h"

#include "api/contracts/ApiExceptions.h"
#include "api/records/ReadJson.h"
#include "api/records/ServerInfo.h"
#include "core/Uri.h"
#include "foundation/Configuration.h"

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
