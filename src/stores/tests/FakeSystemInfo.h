#pragma once

#include "engine/contracts/ISystemInfo.h"

namespace Palvo {

struct FakeSystemInfo : ISystemInfo {
    std::string DeviceModel() override { return "model"; }
    std::string DeviceUniqueIdentifier() override { return "device"; }
    std::string OperatingSystem() override { return "system"; }
    Palvo::DeviceType DeviceType() override { return Palvo::DeviceType::Handheld; }
};

} // namespace Palvo
