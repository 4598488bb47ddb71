/*
 * Fetches the manifest of asset bundles over HTTP, keeps it, and picks the bundle version for a
 * game version. Retreive answers from the kept manifest, or else waits for the running fetch or
 * starts one through Setup. Setup drops the old manifest first, so that later callers wait for the
 * new one.
 */
#include "foundation/content/AssetBundleManifestProviderBridge.h"

#include "core/Uri.h"
#include "foundation/Configuration.h"
#include "foundation/ReadJson.h"
#include "foundation/contracts/ApiExceptions.h"

#include <algorithm>

namespace Palvo {
namespace {
// Counted after the first attempt, so a request is sent six times at most.
constexpr int Retries = 5;
}

// The pointer leads into this manifest's own list and is valid only as long as the manifest lives
// and is unchanged; null if no entry has the name.
const AssetBundleManifestEntry*
AssetBundleManifest::GetManifestEntryForAssetBundle(const std::string& assetBundleName) const {
    const auto found = std::find_if(AssetBundleManifests.begin(), AssetBundleManifests.end(),
                                    [&](const auto& entry) { return entry.Name == assetBundleName; });
    return found == AssetBundleManifests.end() ? nullptr : &*found;
}

// The first map whose range holds the game version wins, both limits included. Failing that, the
// map of the latest bundle version is used, and failing that, one is made up.
AssetBundleVersionMap
AssetBundleManifestEntry::GetVersionMapForGameVersion(const Version& gameVersion) const {
    for (const AssetBundleVersionMap& map : VersionMaps) {
        // A map with a limit that cannot be parsed is skipped in this pass but may still be chosen
        // in the next.
        Version least, greatest;
        if (Version::TryParse(map.MinClientVersion, least) &&
            Version::TryParse(map.MaxClientVersion, greatest) && least <= gameVersion &&
            gameVersion <= greatest)
            return map;
    }
    for (const AssetBundleVersionMap& map : VersionMaps)
        if (map.AssetBundleVersion == LatestAssetBundleVersion) return map;
    // The made-up range holds just this game version, down to its Build number.
    const std::string version = Version{gameVersion.Major, gameVersion.Minor, gameVersion.Build}.ToString();
    return {version, version, LatestAssetBundleVersion};
}

Promise<> AssetBundleManifestProviderBridge::Setup() {
    _manifest = nullptr;
    if (_fetch.IsPending()) return _fetch;
    const Promise<> fetch;
    // Set before the request goes out, so that calls made meanwhile find it pending and join it
    // instead of sending their own.
    _fetch = fetch;
    const HttpRequest request{.Url = ResolveUri(Configuration::CurBaseAssetUrl(), "manifest.json")};
    fetch.Follow(Request(request, Retries).Then(this, [this](const HttpResponse& response) {
        if (!response.IsSuccess())
            throw HTTPErrorException(response.Status,
                                     HTTPRequestErrorHandler(response.End, response.Status).Message);
        const auto manifest = std::make_shared<AssetBundleManifest>();
        ReadJson(response.Body, *manifest);
        // Assigned only once fully read: if ReadJson throws, _manifest stays null and the next
        // Retreive starts a new fetch.
        _manifest = manifest;
    }));
    return fetch;
}

// Repeats it at once until it succeeds or has failed too often.
Promise<HttpResponse> AssetBundleManifestProviderBridge::Request(const HttpRequest& request,
                                                                 int retriesLeft) {
    return _transport.Send(request).Then(this, [=, this](const HttpResponse& response) {
        // When no retries are left, the failed response is handed on as a result, and Setup turns
        // it into an HTTPErrorException.
        return response.IsSuccess() || retriesLeft == 0 ? Promise<HttpResponse>::Resolved(response)
                                                        : Request(request.After(response), retriesLeft - 1);
    });
}

Promise<Ref<const AssetBundleManifest>> AssetBundleManifestProviderBridge::Retreive() {
    if (_manifest) return Promise<Ref<const AssetBundleManifest>>::Resolved(_manifest);
    // The handler reads _manifest only when the fetch is done, not when it is called.
    return (_fetch.IsPending() ? _fetch : Setup()).Then(this, [this] { return _manifest; });
}

} // namespace Palvo
