#include "modules/outside/rating/BrowserRateService.h"

#include "api/contracts/IRequestInfoService.h"
#include "api/records/ApiRoute.h"
#include "engine/contracts/IApplication.h"
#include "foundation/Configuration.h"

namespace Palvo {

void BrowserRateService::RateApp() {
    _requestInfoService.GetBaseApiUri().Then(this, [this](const Ref<ApiRoute>& manifest) {
        const std::string& page = manifest->GooglePlayStoreUri;
        _application.OpenURL(page.empty() ? Configuration::CurConfig().GooglePlayStoreUri.value_or("")
                                          : page);
    });
}

} // namespace Palvo
