#pragma once

#include <string>
#include <unordered_map>

namespace Palvo {

// Milestones that the attribution service counts. It knows them by tokens from the operator's account; the
// code names them, and one without a token is not counted.
class AttributionEvents {
public:
    // Under this name the entries of the log are for the attribution service.
    static constexpr const char* LogName = "Attribution";

    static void SetTokens(std::unordered_map<std::string, std::string> tokensByName);
    static void Log(const std::string& name);
};

} // namespace Palvo
