#include "modules/outside/rating/BrowserRateService.h"

#include "api/contracts/IRequestInfoService.h"
#include "api/records/ApiRoute.h"
#include "engine/contracts/IApplication.h"

namespace Palvo {

void BrowserRateService::RateApp() {
    _requestInfoService.GetBaseApiUri().Then(this, [this](const Ref<ApiRoute>& manifest) {
        _application.OpenURL(manifest->GetStoreUri(_application.Platform()));
    });
}

} // namespace Palvo
