#pragma once

#include "core/Owner.h"
#include "modules/outside/rating/IRateService.h"

namespace Palvo {

class IApplication;
class IRequestInfoService;

// Opens the game's page in the store, as the manifest or the configuration names it.
class BrowserRateService final : public IRateService, private Owner {
public:
    BrowserRateService(IApplication& application, IRequestInfoService& requestInfoService)
        : _application(application), _requestInfoService(requestInfoService) {}
    void RateApp() override;

private:
    IApplication& _application;
    IRequestInfoService& _requestInfoService;
};

} // namespace Palvo
