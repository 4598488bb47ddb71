#include "foundation/AttributionEvents.h"

#include "core/Log.h"

namespace Palvo {
namespace {

std::unordered_map<std::string, std::string>& Tokens() {
    static std::unordered_map<std::string, std::string> tokens;
    return tokens;
}

} // namespace

void AttributionEvents::SetTokens(std::unordered_map<std::string, std::string> tokensByName) {
    Tokens() = std::move(tokensByName);
}

void AttributionEvents::Log(const std::string& name) {
    const auto token = Tokens().find(name);
    if (token != Tokens().end()) Palvo::Log::Event(token->second, LogName);
}

} // namespace Palvo
