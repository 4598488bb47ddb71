#include "modules/map/tiles/MapTileSource.h"

#include "core/Errors.h"
#include "engine/contracts/IHttpTransport.h"
#include "modules/map/location/ILocationService.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr size_t mostKept = 36;
constexpr size_t mostBytes = 2 << 20; // of one tile: a dense city has a tenth of that
constexpr float timeout = 10;

} // namespace

MapTileSource::MapTileSource(IHttpTransport& transport, const Configuration& configuration)
    : _transport(transport), _url(configuration.MapTilesUrl.value_or("")),
      _accessToken(configuration.MapTilesAccessToken.value_or("")) {}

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

Promise<IMapTileSource::Body> MapTileSource::Fetch(const Vector2& tile) {
    const auto kept =
        std::find_if(_kept.begin(), _kept.end(), [&](const auto& entry) { return entry.first == tile; });
    if (kept != _kept.end()) return Promise<Body>::Resolved(kept->second);
    if (_url.empty()) return Promise<Body>::Rejected(Error("No service of map tiles is configured"));
    HttpRequest request;
    request.Url = AddressOf(tile);
    request.TimeoutSeconds = timeout;
    return _transport.Send(request).Then(this, [this, tile](const HttpResponse& response) -> Body {
        // The address may hold the access token: it stays out of the message.
        if (!response.IsSuccess() || response.Status == 304)
            throw Error("The map tile was not delivered: " +
                        (response.End == HttpEnd::Finished ? "status " + std::to_string(response.Status)
                                                           : std::string("no answer")));
        if (response.Body.size() > mostBytes) throw Error("The map tile is too large");
        const auto body = std::make_shared<const std::string>(response.Body);
        _kept.emplace_back(tile, body);
        if (_kept.size() > mostKept) _kept.pop_front();
        return body;
    });
}

void MapTileSource::Forget(const Vector2& tile) {
    std::erase_if(_kept, [&](const auto& entry) { return entry.first == tile; });
}

} // namespace Palvo
