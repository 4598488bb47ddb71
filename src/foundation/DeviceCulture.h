#pragma once

#include <functional>
#include <string>

namespace Palvo {

// How the device's language writes numbers and capitals. The device sets it at the start; until then it is
// English.
struct DeviceCulture {
    std::string DecimalSeparator = ".";
    std::function<std::string(const std::string&)> ToUpper;

    static DeviceCulture& Current();
};

} // namespace Palvo
