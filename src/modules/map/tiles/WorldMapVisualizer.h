#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "core/WorkerPool.h"
#include "engine/scene/SceneRef.h"
#include "modules/map/ground/TileMesher.h"
#include "modules/map/tiles/IMapVisualizer.h"
#include "modules/map/tiles/MapTileSource.h"

#include <atomic>
#include <memory>
#include <unordered_map>

namespace Palvo {

class Frames;
class ILocationService;
class IMapConfigurationProvider;
class IMapper;
class VisualSet;

// Tiles are read and meshed by other threads. Each frame shows at most one of those that are ready, the
// nearest first.
class WorldMapVisualizer final : public IMapVisualizer, private Owner {
public:
    // Tiles become children of the root.
    WorldMapVisualizer(SceneObject& root, ILocationService& locationService, IMapTileSource& source,
                       IMapConfigurationProvider& configurationProvider, Lazy<IMapper> mapper,
                       VisualSet& visuals, Frames& frames);

    MapModuleState State() const override { return _state; }
    void Initialize() override;
    SceneObject& LoadTile(const Vector2& tile) override;
    void DisposeTile(const Vector2& tile) override;
    void TakeParcels(const Vector2& tile, const std::vector<uint32_t>& parcels) override;
    bool HasGround(const Vector2& tile) const override;
    void RetryFailedTiles() override;

private:
    // What a worker makes of a tile.
    struct Job {
        TileGround Ground;
        std::vector<MapFeature> Planted; // also what had to go
        std::vector<bool> AreGone;       // of these
        std::string Error;               // then the ground is plain
        std::atomic<bool> MustStop = false;
        std::atomic<bool> IsDone = false;
    };
    struct Tile {
        // Nobody waits for the ground of a tile that is gone.
        ~Tile() {
            if (Making) Making->MustStop = true;
        }

        SceneRef<SceneObject> Object;
        SceneRef<SceneObject> Ground;
        std::shared_ptr<Job> Making;
        IMapTileSource::Ground Source;
        bool HasNews = false;       // of what stands there, or on a tile beside it
        std::vector<Vector2> Taken; // where something stands, in shares of the tile
        std::vector<MapFeature> Planted;
        std::vector<bool> AreGone;
        bool HasGround = false; // the whole of it, also while another is made
        bool HasFailed = false;
        Scope Loading;
    };

    void Load(const Vector2& place, Tile& tile);
    void Make(const Vector2& place, Tile& tile, const std::string& error);
    // Makes the ground of a tile again if other houses have to go than those that are gone. One tile a frame.
    void UpdateNextHouses();
    std::vector<Vector2> TakenAround(const Vector2& place) const;
    void ShowNextGround();
    void Show(SceneObject& ground, const TileMesh& mesh);
    void MarkLand(const Vector2& place, const std::vector<NotClaimableLand>& notClaimable);
    void Fail(const Vector2& place, Tile& tile, const std::string& message);
    void UpdateState();

    SceneObject& _root;
    ILocationService& _locationService;
    IMapTileSource& _source;
    IMapConfigurationProvider& _configurationProvider;
    Lazy<IMapper> _mapper;
    VisualSet& _visuals;

    std::shared_ptr<const MapVisualizerConfiguration> _configuration;
    MapModuleState _state = MapModuleState::Initialized;
    WorkerPool _workers{2};
    std::unordered_map<Vector2, Tile> _tiles;
};

} // namespace Palvo
