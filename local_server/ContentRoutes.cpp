#include "ContentRoutes.h"
#include "world/Figures.h"

#include <nlohmann/json.hpp>

#include <fstream>
#include <iterator>
#include <utility>

namespace LocalServer {
namespace {

using Json = nlohmann::json;

std::string ReadWholeFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
}

Response ApiManifest(const Faults& faults, const std::string& base) {
    if (faults.Manifest) return {faults.Manifest, "", "text/plain", {}};
    return Response::Json(Json{
        {"UniverseRoute", base},
        {"AuthenticationRoute", base},
        {"LeaderboardRoute", base + "leaderboards/"},
        {"LumoraRoute", base},
        {"UpgradeRequired", faults.UpgradeRequired},
        {"AttributionProduction", false},
        {"GooglePlayStoreUri", base + "store"},
        {"AppleAppStoreUri", base + "store"},
        {"LumoraEnrollmentRoute", base + "enrolment"},
    }
                              .dump());
}

Response Ping(Faults& faults, Palvo::DateTime now) {
    if (const int seconds = std::exchange(faults.DowntimeSeconds, 0)) {
        faults.DowntimeStart = now.ToIsoString();
        faults.DowntimeEnd = (now + Palvo::TimeSpan::FromSeconds(seconds)).ToIsoString();
    }
    if (!faults.PingBody.empty()) return Response::Text(faults.PingBody);
    if (faults.DowntimeStart.empty()) return Response::Text("pong");
    return Response::Json(Json{{"StartTime", faults.DowntimeStart},
                               {"EndTime", faults.DowntimeEnd},
                               {"Message", "The builders are at work. Back soon!"}}
                              .dump());
}

Response BundleManifest(const std::string& version) {
    Json entries = Json::array();
    for (const char* name : {"mapping", "models", "sounds", "text.en-us", "tutorial", "interstitials"})
        entries.push_back({{"Name", name},
                           {"LatestAssetBundleVersion", version},
                           {"VersionMaps",
                            {{{"MinClientVersion", "1.0.0"},
                              {"MaxClientVersion", "99.0.0"},
                              {"AssetBundleVersion", version}}}}});
    return Response::Json(Json{{"AssetBundleManifests", entries}}.dump());
}

Response Bundle(const Request& request, Faults& faults, const std::string& folder) {
    // The name is one path segment, so it names a file of this folder alone.
    std::string name = request.Capture("name");
    if (name.find('/') != name.npos || name.starts_with('.')) return Response::NotFound();
    Response response{200, ReadWholeFile(folder + "/" + name + ".bundle"), "application/octet-stream", {}};
    if (response.Body.empty()) return Response::NotFound();
    if (request.Method == "GET" && faults.CutBundles > 0) {
        --faults.CutBundles;
        response.Body.resize(response.Body.size() / 2);
    }
    return response;
}

// A page for the browser. Each has the same frame.
Response Page(const std::string& name) {
    const std::string text = ReadContent("pages", name + ".html");
    if (text.empty()) return Response::NotFound();
    std::string page = ReadContent("pages", "frame.html");
    page.insert(page.find("</main>"), text);
    return {200, std::move(page), "text/html; charset=utf-8", {}};
}

} // namespace

void AddContentRoutes(Router& router, Faults& faults, const ContentSettings& settings) {
    router.On("GET", "manifest/ping",
              [&faults, settings](const Request&) { return Ping(faults, settings.Clock()); });
    router.On("GET", "manifest/credits.json", [](const Request&) {
        return Response::Json(Json{{{"Header", "Icons"}, {"Names", {"game-icons.net, CC BY 3.0"}}},
                                   {{"Header", "Fonts"}, {"Names", {"Lilita One, OFL", "Baloo 2, OFL"}}}}
                                  .dump());
    });
    router.On("GET", "manifest/settings.json", [](const Request&) {
        return Response::Json(Json{{"MatchmakingInterstitialsEnabled", true}}.dump());
    });
    router.On("GET", "manifest/{version}.json",
              [&faults, settings](const Request&) { return ApiManifest(faults, settings.BaseAddress); });
    router.On("GET", "content/manifest.json",
              [settings](const Request&) { return BundleManifest(settings.BundleVersion); });
    router.On("GET", "content/{page}.html",
              [](const Request& request) { return Page(request.Capture("page")); });
    for (const std::string page :
         {"getting-started", "use-spells", "what-is-an-empire", "seasonal-contest", "store"})
        router.On("GET", page, [page](const Request&) { return Page(page); });
    for (const char* method : {"GET", "HEAD"})
        router.On(method, "content/{version}/{platform}-{name}.bundle",
                  [&faults, settings](const Request& request) {
                      return Bundle(request, faults, settings.BundleFolder);
                  });
    router.On("GET", "control/fault", [&faults](const Request& request) {
        for (const auto& [name, value] : request.Query)
            if (!faults.Set(name, value)) return Response{400, "No such fault: " + name, "text/plain", {}};
        return Response::Text("ok");
    });
    router.On("GET", "control/release", [&faults](const Request&) {
        faults.Sent.Release();
        return Response::Text("ok");
    });
    router.On("GET", "control/commands",
              [&faults](const Request&) { return Response::Text(faults.Sent.Tell()); });
    router.On("GET", "control/late", [](const Request&) { return Response::Text("ok"); });
}

} // namespace LocalServer
