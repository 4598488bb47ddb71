#pragma once

#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Vector2.h"
#include "foundation/Configuration.h"
#include "tiles/MapFeatures.h"
#include "tiles/TileService.h"

#include <deque>
#include <filesystem>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

namespace Palvo {

class IHttpTransport;
struct FileLocations;

// A tile of the service. Whoever needs it first reads it for all, on any thread.
class ServiceTile {
public:
    explicit ServiceTile(std::string body) : _body(std::move(body)) {}
    // Throws a DamagedTileError if it is none.
    const MapFeatures& Features(const WantedLayers& wanted) const;

private:
    mutable std::once_flag _isRead;
    mutable std::string _body;
    mutable MapFeatures _features;
};

// Fetches open vector tiles from the service that the configuration names. The last ones stay at hand, and on
// the device for some days; without a connection also longer. Where the service ends earlier than the map,
// what it has for a tile is a part of one above.
class IMapTileSource {
public:
    struct Ground {
        std::shared_ptr<const ServiceTile> Whole;
        TilePart Part;
    };

    virtual ~IMapTileSource() = default;
    virtual Promise<Ground> Fetch(const Vector2& tile) = 0;
    virtual void Forget(const Vector2& tile) = 0; // it is damaged: the next time it is fetched anew
    virtual Promise<std::string> Notice() = 0; // what the service wants to be said where its tiles are seen
};

class MapTileSource final : public IMapTileSource, private Owner {
public:
    MapTileSource(IHttpTransport& transport, const FileLocations& locations)
        : MapTileSource(transport, locations, Configuration::CurConfig()) {}
    MapTileSource(IHttpTransport& transport, const FileLocations& locations,
                  const Configuration& configuration);

    Promise<Ground> Fetch(const Vector2& tile) override;
    void Forget(const Vector2& tile) override;
    Promise<std::string> Notice() override;

private:
    using Whole = std::shared_ptr<const ServiceTile>;
    struct Place {
        int Zoom = 0, Column = 0, Row = 0;
        bool operator==(const Place&) const = default;
    };

    Promise<TileService> Service();
    Promise<Whole> FetchWhole(const TileService& service, const Place& place);
    // What lies at an address, or was there when it was last asked for.
    Promise<std::string> Load(const std::filesystem::path& file, const std::string& address);
    // By its place and the service, never by its address, which holds the access token.
    std::filesystem::path FileOf(const Place& place) const;
    void RemoveOldFiles() const;

    IHttpTransport& _transport;
    const TileService _configured;
    const std::string _document, _accessToken;
    const std::filesystem::path _folder;
    std::optional<Promise<TileService>> _service;
    std::deque<std::pair<Place, Promise<Whole>>> _kept; // the latest last
};

} // namespace Palvo
