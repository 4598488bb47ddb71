#include "Router.h"

#include <charconv>
#include <stdexcept>

namespace LocalServer {

std::string DecodePercent(std::string_view text) {
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned value = 0;
        if (text[i] == '%' && i + 2 < text.size() &&
            std::from_chars(&text[i + 1], &text[i + 1] + 2, value, 16).ptr == &text[i + 1] + 2) {
            decoded += char(value);
            i += 2;
        } else {
            decoded += text[i];
        }
    }
    return decoded;
}

bool MatchPattern(std::string_view pattern, std::string_view path,
                  std::map<std::string, std::string>& captures) {
    while (!pattern.empty()) {
        if (pattern[0] != '{') {
            if (path.empty() || path[0] != pattern[0]) return false;
            pattern.remove_prefix(1);
            path.remove_prefix(1);
            continue;
        }
        const size_t close = pattern.find('}');
        const std::string name(pattern.substr(1, close - 1));
        pattern.remove_prefix(close + 1);
        // A name at the end of a segment takes all but what the pattern has after it, dots included.
        const std::string_view segment = path.substr(0, path.find('/'));
        const std::string_view after = pattern.substr(0, std::min(pattern.find('/'), pattern.find('{')));
        const bool isLast = pattern.substr(0, pattern.find('/')).find('{') == pattern.npos;
        const size_t length = after.empty() ? segment.size()
                              : isLast      ? segment.rfind(after)
                                            : segment.find(after);
        const std::string_view value = segment.substr(0, length);
        if (value.empty()) return false;
        captures[name] = DecodePercent(value);
        path.remove_prefix(value.size());
    }
    return path.empty();
}

std::string ValueOf(const Arguments& arguments, const std::string& name) {
    const auto found = arguments.find(name);
    return found == arguments.end() ? "" : found->second;
}

std::string Request::Capture(const std::string& name) const { return ValueOf(Captures, name); }

int64_t Request::Number(const std::string& name) const {
    const std::string text = Capture(name);
    int64_t value = 0;
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

std::string Request::BearerToken() const {
    const std::string authorization = ValueOf(Headers, "authorization"), prefix = "Bearer ";
    return authorization.starts_with(prefix) ? authorization.substr(prefix.size()) : "";
}

void Router::On(const std::string& method, const std::string& pattern, Handler handler) {
    for (const Route& route : _routes)
        if (std::map<std::string, std::string> names;
            route.Method == method && MatchPattern(route.Pattern, pattern, names))
            throw std::logic_error(method + " " + pattern + " is taken by " + route.Pattern);
    _routes.push_back({method, pattern, std::move(handler)});
}

Response Router::Answer(Request request) const {
    bool isKnown = false;
    for (const Route& route : _routes) {
        request.Captures.clear();
        if (!MatchPattern(route.Pattern, request.Path, request.Captures)) continue;
        isKnown = true;
        if (route.Method == request.Method) return route.Run(request);
    }
    return isKnown ? Response{405, "Method not allowed", "text/plain", {}} : Response::NotFound();
}

} // namespace LocalServer
