#pragma once

#include <string>

namespace Palvo {

// The device as the system describes it.
class ISystemInfo {
public:
    virtual ~ISystemInfo() = default;
    virtual std::string DeviceModel() = 0;
    virtual std::string DeviceUniqueIdentifier() = 0; // stays the same from run to run
    virtual std::string OperatingSystem() = 0;
};

} // namespace Palvo
