#include "modules/map/tiles/MapTileSource.h"

#include "core/Errors.h"
#include "core/Log.h"
#include "core/WholeFile.h"
#include "engine/contracts/FileLocations.h"
#include "engine/contracts/IHttpTransport.h"
#include "modules/map/location/ILocationService.h"

#include <algorithm>
#include <chrono>
#include <fstream>
#include <iterator>

namespace Palvo {
namespace {

namespace fs = std::filesystem;

constexpr size_t mostKept = 36;
constexpr size_t mostBytes = 2 << 20; // of one tile: a dense city has a tenth of that
constexpr float timeout = 10;
constexpr std::chrono::hours fresh(4 * 24), longestOnDevice(30 * 24);

fs::file_time_type::duration AgeOf(const fs::path& file) {
    std::error_code ignored;
    return fs::file_time_type::clock::now() - fs::last_write_time(file, ignored);
}

IMapTileSource::Body ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return file ? std::make_shared<const std::string>(std::istreambuf_iterator<char>(file),
                                                      std::istreambuf_iterator<char>())
                : nullptr;
}

} // namespace

MapTileSource::MapTileSource(IHttpTransport& transport, const FileLocations& locations,
                             const Configuration& configuration)
    : _transport(transport), _url(configuration.MapTilesUrl.value_or("")),
      _accessToken(configuration.MapTilesAccessToken.value_or("")), _folder(locations.Cache / "tiles") {
    RemoveOldFiles();
}

std::string MapTileSource::AddressOf(const Vector2& tile) const {
    std::string address;
    for (size_t at = 0; at < _url.size();) {
        const auto put = [&](std::string_view name, const std::string& value) {
            if (_url.compare(at, name.size(), name) != 0) return false;
            address += value;
            at += name.size();
            return true;
        };
        if (!put("{z}", std::to_string(ILocationService::Zoom)) && !put("{x}", std::to_string(int(tile.X))) &&
            !put("{y}", std::to_string(int(tile.Y))) && !put("{token}", _accessToken))
            address += _url[at++];
    }
    return address;
}

fs::path MapTileSource::FileOf(const Vector2& tile) const {
    return _folder / (std::to_string(ILocationService::Zoom) + "-" + std::to_string(int(tile.X)) + "-" +
                      std::to_string(int(tile.Y)) + ".mvt");
}

void MapTileSource::RemoveOldFiles() const {
    std::error_code ignored;
    for (const fs::directory_entry& file : fs::directory_iterator(_folder, ignored))
        if (AgeOf(file.path()) > longestOnDevice) fs::remove(file.path(), ignored);
}

Promise<IMapTileSource::Body> MapTileSource::Fetch(const Vector2& tile) {
    const auto kept =
        std::find_if(_kept.begin(), _kept.end(), [&](const auto& entry) { return entry.first == tile; });
    if (kept != _kept.end()) return Promise<Body>::Resolved(kept->second);
    const Body onDevice = ReadFile(FileOf(tile));
    if (onDevice && AgeOf(FileOf(tile)) < fresh) {
        Keep(tile, onDevice);
        return Promise<Body>::Resolved(onDevice);
    }
    if (_url.empty()) return Promise<Body>::Rejected(Error("No service of map tiles is configured"));
    HttpRequest request;
    request.Url = AddressOf(tile);
    request.TimeoutSeconds = timeout;
    return _transport.Send(request).Then(this, [this, tile, onDevice](const HttpResponse& response) -> Body {
        const bool isDelivered = response.IsSuccess() && response.Status != 304;
        if (!isDelivered && onDevice) return onDevice;
        // The address may hold the access token: it stays out of the message.
        if (!isDelivered)
            throw Error("The map tile was not delivered: " +
                        (response.End == HttpEnd::Finished ? "status " + std::to_string(response.Status)
                                                           : std::string("no answer")));
        if (response.Body.size() > mostBytes) throw Error("The map tile is too large");
        const auto body = std::make_shared<const std::string>(response.Body);
        Keep(tile, body);
        try {
            WriteWholeFile(FileOf(tile), *body);
        } catch (const std::exception& error) {
            Log::Trace(std::string("A map tile cannot be kept: ") + error.what(), "MapTileSource");
        }
        return body;
    });
}

void MapTileSource::Keep(const Vector2& tile, const Body& body) {
    _kept.emplace_back(tile, body);
    if (_kept.size() > mostKept) _kept.pop_front();
}

void MapTileSource::Forget(const Vector2& tile) {
    std::erase_if(_kept, [&](const auto& entry) { return entry.first == tile; });
    std::error_code ignored;
    fs::remove(FileOf(tile), ignored);
}

} // namespace Palvo
