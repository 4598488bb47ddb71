#pragma once

#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Vector2.h"
#include "foundation/Configuration.h"

#include <deque>
#include <memory>
#include <string>

namespace Palvo {

class IHttpTransport;

// Fetches open vector tiles from the service that the configuration names, and keeps the last ones.
class IMapTileSource {
public:
    using Body = std::shared_ptr<const std::string>;

    virtual ~IMapTileSource() = default;
    virtual Promise<Body> Fetch(const Vector2& tile) = 0;
    virtual void Forget(const Vector2& tile) = 0; // it is damaged: the next time it is fetched anew
};

class MapTileSource final : public IMapTileSource, private Owner {
public:
    explicit MapTileSource(IHttpTransport& transport)
        : MapTileSource(transport, Configuration::CurConfig()) {}
    MapTileSource(IHttpTransport& transport, const Configuration& configuration);

    Promise<Body> Fetch(const Vector2& tile) override;
    void Forget(const Vector2& tile) override;

private:
    std::string AddressOf(const Vector2& tile) const;

    IHttpTransport& _transport;
    const std::string _url, _accessToken;
    std::deque<std::pair<Vector2, Body>> _kept; // the latest last
};

} // namespace Palvo
