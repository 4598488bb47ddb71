#pragma once

#include <algorithm>
#include <functional>
#include <string>

namespace Palvo {

// How the device's language writes numbers and capitals. The device sets it at the start; until then it is
// English.
struct DeviceCulture {
    std::string DecimalSeparator = ".";
    std::function<std::string(const std::string&)> ToUpper = [](std::string text) {
        std::transform(text.begin(), text.end(), text.begin(),
                       [](char c) { return c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c; });
        return text;
    };

    static DeviceCulture& Current() {
        static DeviceCulture culture;
        return culture;
    }
};

} // namespace Palvo
