#include "script/PaidTally.h"

#include "api/routes/HttpApiClient.h"
#include "core/Container.h"

#include <algorithm>
#include <regex>
#include <sstream>

namespace Palvo {
namespace {

// As the server writes them: "PUT api/player/quests/3".
std::vector<std::regex> PaidRoutes(const Container& services) {
    static const std::regex value(R"(\{[^}]*\})");
    std::vector<std::regex> routes;
    for (const Route& route : static_cast<const HttpApiClient&>(services.Resolve<IApiClient>()).Routes()) {
        const std::string path = route.Path.substr(0, route.Path.find_first_of("?["));
        if (route.Rules.IsPaid)
            routes.emplace_back(ToString(route.Method) + " " + std::regex_replace(path, value, "[^/]+"),
                                std::regex::icase);
    }
    return routes;
}

// Each tap is for another recruit or gift, each ad is announced, whether the player sees it or not, and a
// battle of whose beginning they have not heard begins again.
bool MayBeRepeated(const std::string& path) {
    return path.ends_with("/recruit") || path.ends_with("/tokenExchange") || path.ends_with("/battles") ||
           path.find("/ads/") != path.npos;
}

} // namespace

void PaidTally::Add(const Container& services, const std::string& told) {
    static const std::vector<std::regex> paid = PaidRoutes(services);
    std::istringstream lines(told);
    for (std::string state, method, path, body; lines >> state >> method >> path >> body;) {
        const std::string route = method + " " + path;
        if (std::ranges::none_of(paid, [&](const std::regex& each) { return std::regex_match(route, each); }))
            continue;
        _sent.insert(route + " " + body);
        if (state == "done" && !MayBeRepeated(path)) _done.push_back(route + " " + body);
    }
}

int PaidTally::CountDone(const std::string& command) const { return int(std::ranges::count(_done, command)); }

} // namespace Palvo
