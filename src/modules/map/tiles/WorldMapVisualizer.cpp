#include "modules/map/tiles/WorldMapVisualizer.h"

#include "core/Frames.h"
#include "core/Log.h"
#include "engine/models/MeshGeometry.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/ground/Planting.h"
#include "modules/map/ground/TownSquare.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/projection/GlobalMercator.h"
#include "modules/map/tiles/IMapConfigurationProvider.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/MapTileSource.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr int tileZoom = ILocationService::Zoom;

const auto tileWidth = float(GlobalMercator::Resolution(tileZoom) * GlobalMercator::TileSize);

// Houses and trees keep as far from the middle of a parcel on which something stands as a castle is large. By
// a church people know the place: it goes only if something stands on its own ground.
bool IsInTheWay(const MapFeature& planted, const std::vector<Vector2>& taken) {
    return IsNear(planted, taken, (planted.Tags.Contains("stays") ? 0.2f : 0.95f) / 80);
}

MercatorPoint CenterOf(const Vector2& tile) { return GlobalMercator::TileBounds(tile, tileZoom).Center(); }

int LayerNamed(const std::string& name) {
    return name == "UI"            ? SceneLayer::UI
           : name == "AboveGround" ? SceneLayer::AboveGround
                                   : SceneLayer::Default;
}

} // namespace

WorldMapVisualizer::WorldMapVisualizer(SceneObject& root, ILocationService& locationService,
                                       IMapTileSource& source,
                                       IMapConfigurationProvider& configurationProvider, Lazy<IMapper> mapper,
                                       VisualSet& visuals, Frames& frames)
    : _root(root), _locationService(locationService), _source(source),
      _configurationProvider(configurationProvider), _mapper(std::move(mapper)), _visuals(visuals) {
    frames.Tick(this, [this] {
        ShowNextGround();
        UpdateNextHouses();
    });
}

void WorldMapVisualizer::Initialize() {
    while (!_tiles.empty()) DisposeTile(Vector2(_tiles.begin()->first));
}

SceneObject& WorldMapVisualizer::LoadTile(const Vector2& place) {
    DisposeTile(place);
    SceneObject& object = _root.AddChild("Tile");
    const MercatorPoint way =
        GlobalMercator::Difference(CenterOf(_locationService.CenterTileCoordinates()), CenterOf(place));
    object.SetLocalPosition({float(way.East), 0, float(way.North)});
    Tile& tile = _tiles[place];
    tile.Object = object;
    Load(place, tile);
    return object;
}

void WorldMapVisualizer::DisposeTile(const Vector2& place) {
    const auto found = _tiles.find(place);
    if (found == _tiles.end()) return;
    if (SceneObject* object = found->second.Object.Get()) object->Destroy();
    _tiles.erase(found);
    UpdateState();
}

bool WorldMapVisualizer::HasGround(const Vector2& place) const {
    const auto found = _tiles.find(place);
    return found != _tiles.end() && found->second.HasGround;
}

void WorldMapVisualizer::RetryFailedTiles() {
    for (auto& [place, tile] : _tiles)
        if (tile.HasFailed && !tile.Making) Load(place, tile);
}

void WorldMapVisualizer::Load(const Vector2& place, Tile& tile) {
    tile.Making = std::make_shared<Job>();
    UpdateState();
    _configurationProvider.Configuration()
        .Then(&tile.Loading,
              [this, place, &tile](const std::shared_ptr<const MapVisualizerConfiguration>& configuration) {
                  _configuration = configuration;
                  _source.Fetch(place).Then(
                      &tile.Loading,
                      [this, place, &tile](const IMapTileSource::Ground& source) {
                          tile.Source = source;
                          Make(place, tile, "");
                      },
                      [this, place, &tile](const std::exception& error) { Make(place, tile, error.what()); });
              })
        .Catch(&tile.Loading, [this, place, &tile](const std::exception& error) {
            tile.Making = nullptr; // without a look there is no ground at all
            Fail(place, tile, error.what());
        });
}

void WorldMapVisualizer::Make(const Vector2& place, Tile& tile, const std::string& error) {
    tile.Making->Error = error;
    _workers.Run([job = tile.Making, configuration = _configuration, source = tile.Source,
                  taken = TakenAround(place)] {
        const auto build = [&](bool isPlain) {
            try {
                const WantedLayers wanted = configuration->Wanted();
                MapFeatures features;
                job->Planted.clear();
                job->AreGone.clear();
                if (!isPlain) features = CutOut(source.Whole->Features(wanted), wanted, source.Part);
                PlantTile(features, *configuration, tileWidth);
                for (auto& [name, layer] : features)
                    std::erase_if(layer, [&](const MapFeature& feature) {
                        if (!feature.Tags.Contains("planted")) return false;
                        MapFeature& planted = job->Planted.emplace_back(feature.Form, feature.Lines);
                        if (feature.Tags.Contains("stays")) planted.Tags.Add("stays", "true");
                        job->AreGone.push_back(IsInTheWay(planted, taken));
                        return bool(job->AreGone.back());
                    });
                job->Ground = BuildTileGround(features, *configuration, tileWidth, &job->MustStop);
                for (TileMesh& mesh : job->Ground.Meshes) mesh.Shape = HoldOnce(*mesh.Shape);
                for (TileSquare& square : job->Ground.Squares) {
                    for (std::shared_ptr<const Mesh>* mesh : {&square.Shadows, &square.Singles})
                        if (*mesh) *mesh = HoldOnce(**mesh);
                    for (TileThing& thing : square.Things)
                        if (thing.IsOnlyOne) thing.Model.Shape = HoldOnce(*thing.Model.Shape);
                }
                return true;
            } catch (const std::exception& damage) {
                job->Error = damage.what();
                return false;
            }
        };
        if (!build(!source.Whole)) build(true);
        job->IsDone = true;
    });
}

void WorldMapVisualizer::TakeParcels(const Vector2& place, const std::vector<uint32_t>& parcels) {
    const auto found = _tiles.find(place);
    if (found == _tiles.end()) return;
    constexpr uint32_t perSide = 80;
    found->second.Taken.clear();
    for (const uint32_t parcel : parcels)
        found->second.Taken.push_back({(float(parcel / perSide) + 0.5f) / perSide - 0.5f,
                                       (float(parcel % perSide) + 0.5f) / perSide - 0.5f});
    for (auto& [other, tile] : _tiles)
        if (std::abs(other.X - place.X) <= 1 && std::abs(other.Y - place.Y) <= 1) tile.HasNews = true;
}

std::vector<Vector2> WorldMapVisualizer::TakenAround(const Vector2& place) const {
    constexpr float farthest = 0.55f; // a house reaches so far over the edge
    std::vector<Vector2> taken;
    for (const auto& [other, tile] : _tiles) {
        const Vector2 way{other.X - place.X, place.Y - other.Y}; // rows count southward
        if (std::abs(way.X) > 1 || std::abs(way.Y) > 1) continue;
        for (const Vector2& parcel : tile.Taken)
            if (const Vector2 spot = parcel + way; std::abs(spot.X) < farthest && std::abs(spot.Y) < farthest)
                taken.push_back(spot);
    }
    return taken;
}

void WorldMapVisualizer::UpdateNextHouses() {
    const auto next = std::ranges::find_if(_tiles, [](const auto& entry) {
        return entry.second.HasNews && entry.second.HasGround && !entry.second.Making;
    });
    if (next == _tiles.end()) return;
    auto& [place, tile] = *next;
    tile.HasNews = false;
    const std::vector<Vector2> taken = TakenAround(place);
    std::vector<bool> areGone;
    for (const MapFeature& planted : tile.Planted) areGone.push_back(IsInTheWay(planted, taken));
    if (areGone == tile.AreGone) return;
    tile.Making = std::make_shared<Job>();
    UpdateState();
    Make(place, tile, "");
}

void WorldMapVisualizer::ShowNextGround() {
    if (_state != MapModuleState::Working) return;
    const Vector2 player = GlobalMercator::LatLonToTile(_locationService.PlayerCoordinates(), tileZoom);
    const auto distance = [&](const auto& entry) {
        return std::hypot(entry.first.X - player.X, entry.first.Y - player.Y);
    };
    auto next = _tiles.end();
    for (auto tile = _tiles.begin(); tile != _tiles.end(); ++tile)
        if (tile->second.Making && tile->second.Making->IsDone &&
            (next == _tiles.end() || distance(*tile) < distance(*next)))
            next = tile;
    if (next == _tiles.end()) return;
    const Vector2 place = next->first;
    Tile& tile = next->second;
    const std::shared_ptr<Job> job = std::exchange(tile.Making, nullptr);
    if (SceneObject* before = tile.Ground.Get()) before->Destroy();
    tile.Ground = tile.Object->AddChild("Ground");
    for (const TileMesh& mesh : job->Ground.Meshes) Show(*tile.Ground, mesh);
    for (TileSquare& square : job->Ground.Squares)
        tile.Ground->AddChild("Square").Add<TownSquare>(std::move(square), _visuals);
    if (!tile.HasGround || tile.HasFailed) MarkLand(place, job->Ground.NotClaimable);
    tile.HasGround = true;
    tile.Planted = std::move(job->Planted);
    tile.AreGone = std::move(job->AreGone);
    if (!job->Error.empty())
        Fail(place, tile, job->Error);
    else if (tile.Source.Whole) // else only the trees on plain ground have made room
        tile.HasFailed = false;
    tile.HasNews = true; // something may have come meanwhile
    UpdateState();
}

void WorldMapVisualizer::Show(SceneObject& ground, const TileMesh& mesh) {
    SceneObject& part = ground.AddChild("Shapes");
    part.SetLayer(LayerNamed(mesh.RenderLayer));
    auto& renderer = part.Add<MeshRenderer>(mesh.Shape, _visuals);
    renderer.SetCastsShadow(false);
    renderer.SetStandsStill();
    renderer.SetTint(mesh.Tint);
    renderer.SetGlow(mesh.Glow);
}

void WorldMapVisualizer::MarkLand(const Vector2& place, const std::vector<NotClaimableLand>& notClaimable) {
    IMapTile* tile = _mapper->TryGetTile(place);
    if (!tile) return;
    const QVector3D at = tile->Object().LocalPosition();
    for (const NotClaimableLand& land : notClaimable) {
        std::vector<std::vector<Vector3>> lines = land.Lines;
        for (std::vector<Vector3>& line : lines)
            for (Vector3& point : line) point = point + Vector3{at.x(), 0, at.z()};
        tile->TileGrid().AddCheckPoints(lines, land.IsWater);
    }
}

void WorldMapVisualizer::Fail(const Vector2& place, Tile& tile, const std::string& message) {
    _source.Forget(place);
    if (!std::exchange(tile.HasFailed, true))
        Log::Exception("Tile " + std::to_string(int(place.X)) + "," + std::to_string(int(place.Y)) + ": " +
                           message,
                       "WorldMapVisualizer.LoadTile() Failed!");
    RaiseLogged("WorldMapVisualizer.OnTileError Failed!", OnTileError, MapTileError{place, message});
}

void WorldMapVisualizer::UpdateState() {
    const bool isWorking = std::any_of(_tiles.begin(), _tiles.end(),
                                       [](const auto& entry) { return entry.second.Making != nullptr; });
    const MapModuleState state = isWorking ? MapModuleState::Working : MapModuleState::Finished;
    if (std::exchange(_state, state) != state) OnMapVisualizerStateChanged.Raise(state);
}

} // namespace Palvo
