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

constexpr size_t mostKept = 12;
constexpr size_t mostBytes = 2 << 20; // of one tile: a dense city has a tenth of that
constexpr float timeout = 10;
constexpr std::chrono::hours fresh(4 * 24), quicklyOld(1), longestOnDevice(30 * 24);

fs::file_time_type::duration AgeOf(const fs::path& file) {
    std::error_code ignored;
    return fs::file_time_type::clock::now() - fs::last_write_time(file, ignored);
}

std::optional<std::string> ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

// A short name of a service, the same on every day.
std::string NameOf(const std::string& address) {
    uint32_t name = 2166136261;
    for (const char letter : address) name = (name ^ uint8_t(letter)) * 16777619;
    return std::to_string(name);
}

} // namespace

const MapFeatures& ServiceTile::Features(const WantedLayers& wanted) const {
    std::call_once(_isRead, [&] {
        _features = ReadVectorTile(_body, wanted);
        _body = {};
    });
    return _features;
}

MapTileSource::MapTileSource(IHttpTransport& transport, const FileLocations& locations,
                             const Configuration& configuration)
    : _transport(transport), _configured{configuration.MapTilesUrl.value_or(""),
                                         configuration.MapTilesDeepestZoom,
                                         configuration.MapTilesNotice.value_or("")},
      _document(configuration.MapTilesDocument.value_or("")),
      _accessToken(configuration.MapTilesAccessToken.value_or("")),
      _folder(locations.Cache / "tiles" / NameOf(_document + _configured.Url)) {
    RemoveOldFiles();
}

fs::path MapTileSource::FileOf(const Place& place) const {
    return _folder / (std::to_string(place.Zoom) + "-" + std::to_string(place.Column) + "-" +
                      std::to_string(place.Row) + ".mvt");
}

void MapTileSource::RemoveOldFiles() const {
    std::error_code ignored;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(_folder.parent_path(), ignored))
        if (file.is_regular_file(ignored) && AgeOf(file.path()) > longestOnDevice)
            fs::remove(file.path(), ignored);
}

Promise<TileService> MapTileSource::Service() {
    if (_service && !_service->IsRejected()) return *_service;
    const Promise<TileService> told =
        _document.empty()
            ? Promise<TileService>::Resolved(_configured)
            : Load(_folder / "service.json", TileService{_document}.AddressOf(0, 0, 0, _accessToken))
                  .Then(this, [this](const std::string& body) {
                      std::error_code ignored;
                      try {
                          return ReadTileService(body);
                      } catch (const Error&) {
                          fs::remove(_folder / "service.json", ignored);
                          throw;
                      }
                  });
    _service = told.Then(this, [](TileService service) {
        if (service.Url.empty()) throw Error("No service of map tiles is configured");
        if (service.DeepestZoom < TileService::LeastZoom) {
            const Error error("The service of map tiles ends at zoom " + std::to_string(service.DeepestZoom) +
                              ", where nobody finds their street");
            Log::Exception(error, "MapTileSource");
            throw error;
        }
        service.DeepestZoom = std::min(service.DeepestZoom, TileService::MostZoom);
        return service;
    });
    return *_service;
}

Promise<std::string> MapTileSource::Notice() {
    return Service().Then(this, [](const TileService& service) { return service.Notice; });
}

Promise<IMapTileSource::Ground> MapTileSource::Fetch(const Vector2& tile) {
    return Service().Then(this, [this, tile](const TileService& service) {
        const int levels = ILocationService::Zoom - service.DeepestZoom;
        const TilePart part = TilePart::Above(int(tile.X), int(tile.Y), levels);
        return FetchWhole(service, {service.DeepestZoom, int(tile.X) >> levels, int(tile.Y) >> levels})
            .Then(this, [part](const Whole& whole) {
                return Ground{whole, part};
            });
    });
}

Promise<MapTileSource::Whole> MapTileSource::FetchWhole(const TileService& service, const Place& place) {
    std::erase_if(_kept, [](const auto& entry) { return entry.second.IsRejected(); });
    const auto kept = std::ranges::find(_kept, place, &std::pair<Place, Promise<Whole>>::first);
    if (kept != _kept.end()) return kept->second;
    const Promise<Whole> whole =
        Load(FileOf(place), service.AddressOf(place.Zoom, place.Column, place.Row, _accessToken))
            .Then(this,
                  [](const std::string& body) -> Whole { return std::make_shared<const ServiceTile>(body); });
    _kept.emplace_back(place, whole);
    if (_kept.size() > mostKept) _kept.pop_front();
    return whole;
}

Promise<std::string> MapTileSource::Load(const fs::path& file, const std::string& address) {
    const std::optional<std::string> onDevice = ReadFile(file);
    const bool hasStreets = onDevice && !onDevice->empty();
    const bool isFresh = hasStreets && AgeOf(file) < fresh;
    const bool lasts = isFresh && file.extension() == ".mvt"; // the document names where tiles are
    if (lasts || (onDevice && AgeOf(file) < quicklyOld)) return Promise<std::string>::Resolved(*onDevice);
    HttpRequest request;
    request.Url = address;
    request.TimeoutSeconds = timeout;
    request.LongestBody = mostBytes;
    const auto loaded = _transport.Send(request).Then(this, [=](const HttpResponse& response) {
        // There is nothing at this place: plain ground, for which nobody asks again within the hour. Where
        // there were streets, it is the service that is not there.
        const bool isNothing = response.End == HttpEnd::Finished &&
                               (response.Status == 204 || (response.Status == 404 && !hasStreets));
        const bool isDelivered = isNothing || (response.IsSuccess() && response.Status != 304);
        if (!isDelivered && onDevice) return *onDevice;
        // The address may hold the access token: it stays out of the message.
        if (!isDelivered)
            throw Error("The map tile was not delivered: " +
                        (response.End == HttpEnd::Finished ? "status " + std::to_string(response.Status)
                                                           : std::string("no answer")));
        const std::string body = isNothing ? "" : response.Body;
        try {
            WriteWholeFile(file, body);
        } catch (const std::exception& error) {
            Log::Trace(std::string("A map tile cannot be kept: ") + error.what(), "MapTileSource");
        }
        return body;
    });
    // Nobody waits for a new document: it counts from the next start on.
    return isFresh ? Promise<std::string>::Resolved(*onDevice) : loaded;
}

void MapTileSource::Forget(const Vector2& tile) {
    if (!_service || !_service->IsResolved()) return;
    const int zoom = _service->Value().DeepestZoom, levels = ILocationService::Zoom - zoom;
    const Place place{zoom, int(tile.X) >> levels, int(tile.Y) >> levels};
    std::erase_if(_kept, [&](const auto& entry) { return entry.first == place; });
    std::error_code ignored;
    fs::remove(FileOf(place), ignored);
}

} // namespace Palvo
