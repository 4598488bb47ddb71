#pragma once

#include "engine/contracts/IApplication.h"
#include "foundation/contracts/ICultureProvider.h"

namespace Palvo {

// The culture that fits the device's language, among those that the game's texts exist in.
class CultureProviderBridge final : public ICultureProvider {
public:
    explicit CultureProviderBridge(IApplication& application) : _application(application) {}
    Promise<Culture> GetCulture() override;

private:
    IApplication& _application;
};

} // namespace Palvo
