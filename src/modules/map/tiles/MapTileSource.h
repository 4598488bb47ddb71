#pragma once

#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Vector2.h"
#include "foundation/Configuration.h"

#include <deque>
#include <filesystem>
#include <memory>
#include <string>

namespace Palvo {

class IHttpTransport;
struct FileLocations;

// Fetches open vector tiles from the service that the configuration names. The last ones stay at hand, and on
// the device for some days; without a connection also longer.
class IMapTileSource {
public:
    using Body = std::shared_ptr<const std::string>;

    virtual ~IMapTileSource() = default;
    virtual Promise<Body> Fetch(const Vector2& tile) = 0;
    virtual void Forget(const Vector2& tile) = 0; // it is damaged: the next time it is fetched anew
};

class MapTileSource final : public IMapTileSource, private Owner {
public:
    MapTileSource(IHttpTransport& transport, const FileLocations& locations)
        : MapTileSource(transport, locations, Configuration::CurConfig()) {}
    MapTileSource(IHttpTransport& transport, const FileLocations& locations,
                  const Configuration& configuration);

    Promise<Body> Fetch(const Vector2& tile) override;
    void Forget(const Vector2& tile) override;

private:
    std::string AddressOf(const Vector2& tile) const;
    // By its place, never by its address, which holds the access token.
    std::filesystem::path FileOf(const Vector2& tile) const;
    void Keep(const Vector2& tile, const Body& body);
    void RemoveOldFiles() const;

    IHttpTransport& _transport;
    const std::string _url, _accessToken;
    const std::filesystem::path _folder;
    std::deque<std::pair<Vector2, Body>> _kept; // the latest last
};

} // namespace Palvo
