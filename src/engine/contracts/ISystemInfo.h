#pragma once

#include <string>

namespace Palvo {

enum class DeviceType { Unknown = 0, Handheld = 1, Console = 2, Desktop = 3 };

// The device as the system describes it.
class ISystemInfo {
public:
    virtual ~ISystemInfo() = default;
    virtual std::string DeviceModel() = 0;
    virtual std::string DeviceUniqueIdentifier() = 0; // stays the same from run to run
    virtual std::string OperatingSystem() = 0;
    virtual Palvo::DeviceType DeviceType() = 0;
};

} // namespace Palvo
