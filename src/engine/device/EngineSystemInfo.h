#pragma once

#include "engine/contracts/ISystemInfo.h"

namespace Palvo {

class IPreferences;

class EngineSystemInfo final : public ISystemInfo {
public:
    explicit EngineSystemInfo(IPreferences& preferences) : _preferences(preferences) {}

    std::string DeviceModel() override;
    // Drawn at the first run: the system's own one is nobody's business.
    std::string DeviceUniqueIdentifier() override;
    std::string OperatingSystem() override;
    Palvo::DeviceType DeviceType() override;

private:
    IPreferences& _preferences;
};

} // namespace Palvo
