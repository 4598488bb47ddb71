#include "modules/map/claim/NearbyLand.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "modules/map/claim/ParcelMap.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "modules/map/tiles/WorldMapTile.h"
#include "stores/base/IPlayableRadius.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr int parcelsPerSide = WorldMapTile::ParcelsPerSide;
constexpr int parcelMapBuffer = 7;
constexpr double radiusOfThatBuffer = 57.57;
constexpr int parcelMapMargin = 4; // beyond it tiles are asked for as well: the player moves on

int TilesBeyond(int index) { return index < 0 ? (index + 1) / parcelsPerSide - 1 : index / parcelsPerSide; }

} // namespace

NearbyLand::NearbyLand(const Needs& needs) : _needs(needs) {
    _needs.Radius.OnPlayableRadiusUpdated.Subscribe(this, [this] {
        _needs.Radius.GetPresentRadius().Then(
            this, [this](double radius) { _radiusMultiplier = float(radius / radiusOfThatBuffer); });
    });
    _needs.Location.OnLocationChanged.Subscribe(this, [this] { FollowPlayer(); });
    _needs.Entities.OnParcelsTaken.Subscribe(this, [this] { BuildAgainSoon(); });
}

int NearbyLand::GetParcelMapBuffer() const {
    const float buffer = _radiusMultiplier * parcelMapBuffer;
    // Who has no great hall yet has no reach either, and claims land all the same.
    return int(std::clamp(buffer, float(parcelMapBuffer), float(parcelsPerSide * IMapper::TileBuffer)));
}

NearbyLand::Place NearbyLand::PlaceOf(const LandClaimParcel& parcel) {
    return {parcel.Tile, GridPosition(parcel.Cell, parcelsPerSide, parcelsPerSide)};
}

NearbyLand::Found NearbyLand::Find(const Place& place) const {
    const int east = TilesBeyond(place.Spot.X), north = TilesBeyond(place.Spot.Y);
    constexpr int columns = 1 << ILocationService::Zoom;
    const int column = (int(place.Tile.X) + east + columns) % columns;
    IMapTile* tile = _needs.Map.TryGetTile({float(column), place.Tile.Y - float(north)});
    if (!tile) return {};
    return {tile, &tile->TileGrid().Nodes().At(place.Spot.X - east * parcelsPerSide,
                                               place.Spot.Y - north * parcelsPerSide)};
}

QVector3D NearbyLand::PlayersPosition() const {
    return _needs.Location.ConvertCoordinateToVector(_needs.Location.PlayerCoordinates(), 0);
}

std::optional<NearbyLand::Place> NearbyLand::PlayersPlace() const {
    const Vector2 coordinate =
        GlobalMercator::LatLonToTile(_needs.Location.PlayerCoordinates(), ILocationService::Zoom);
    IMapTile* tile = _needs.Map.TryGetTile(coordinate);
    if (!tile) return {};
    const QVector3D position = PlayersPosition();
    const Grid::Node& node =
        tile->TileGrid().FindNodeFromPosition({position.x(), position.y(), position.z()}, true);
    return Place{coordinate, node.GridSpot};
}

Promise<> NearbyLand::Open(bool showsHotspots) {
    _needs.Parcels.Clear();
    _showsHotspots = showsHotspots;
    _isOpen = _turnsToLand = true;
    _opened = {};
    Build();
    return _opened;
}

void NearbyLand::Close() {
    _isOpen = false;
    _building.Renew();
    _needs.Parcels.Clear();
}

void NearbyLand::FollowPlayer() {
    if (_isOpen && PlayersPlace() != _center) Build();
}

// Things come and go in numbers.
void NearbyLand::BuildAgainSoon() {
    if (!_isOpen || std::exchange(_isOutdated, true)) return;
    _needs.Timers.Wait(this, 0.5f).Then(this, [this] {
        _isOutdated = false;
        if (_isOpen) Build();
    });
}

void NearbyLand::Build() {
    _building.Renew();
    const std::optional<Place> place = PlayersPlace();
    if (!place) return _opened.Resolve(); // the map is not there yet; it comes with the player's next step
    _center = *place;
    std::vector<Promise<>> answers;
    const auto ask = [&](const Promise<>& answer, const char* failure) {
        answers.push_back(answer
                              .Catch(&_building,
                                     [failure](const std::exception_ptr& error) {
                                         Log::Exception(FullText(error), failure);
                                     })
                              .Then(&_building, [this] { ShowParcels(); }));
    };
    for (IMapTile* tile : TilesAround(_center, GetParcelMapBuffer() + parcelMapMargin)) {
        ask(tile->SetupAvailableParcels(), "Failed to setup available parcels!");
        ask(tile->SetupHotspots(), "Failed to setup hotspots!");
    }
    All(answers)
        .Then(&_building,
              [this] {
                  return _needs.Timers.Until(&_building, [this] { return _needs.Parcels.IsComplete(); });
              })
        .Then(&_building, [this] {
            constexpr float turnSeconds = 1.2f; // nobody hits a parcel before
            bool turns = false;
            if (_turnsToLand && _needs.Parcels.HasFreeParcels()) {
                _turnsToLand = false;
                turns = _needs.Parcels.TurnToFreeLand(PlayersPosition());
            }
            if (!_opened.IsPending()) return;
            _needs.Timers.Wait(&_building, turns ? turnSeconds : 0).Then(&_building, [this] {
                if (_opened.IsPending()) _opened.Resolve();
            });
        });
}

std::vector<IMapTile*> NearbyLand::TilesAround(const Place& place, int reach) const {
    std::vector<IMapTile*> tiles;
    const auto ends = [&](int32_t spot) {
        return std::pair(TilesBeyond(spot - reach), TilesBeyond(spot + reach));
    };
    const auto [west, east] = ends(place.Spot.X);
    const auto [south, north] = ends(place.Spot.Y);
    for (int y = south; y <= north; ++y)
        for (int x = west; x <= east; ++x)
            if (IMapTile* tile = Find({place.Tile, {x * parcelsPerSide, y * parcelsPerSide}}).Tile)
                tiles.push_back(tile);
    return tiles;
}

void NearbyLand::ShowParcels() {
    const int reach = GetParcelMapBuffer();
    std::vector<LandClaimParcel> parcels;
    float width = 1;
    for (int y = -reach; y <= reach; ++y)
        for (int x = -reach; x <= reach; ++x) {
            const auto [tile, node] = Find({_center.Tile, {_center.Spot.X + x, _center.Spot.Y + y}});
            if (!tile) continue;
            width = tile->TileGrid().NodeSize();
            parcels.push_back({tile->TileCoordinate(), node->Cell, node->Position, node->IsUsable,
                               _showsHotspots ? node->SpawnType : ParcelSpawningTypeEnum::Standard});
        }
    _needs.Parcels.Show(std::move(parcels), width);
}

bool NearbyLand::HasFreeParcels() const { return _needs.Parcels.HasFreeParcels(); }

std::optional<LandClaimParcel> NearbyLand::ChosenParcel() const {
    const std::optional<LandClaimParcel>& selected = _needs.Parcels.Selected();
    return selected && selected->IsUsable ? selected : std::nullopt;
}

void NearbyLand::Take(const LandClaimParcel& parcel) {
    _taken.clear();
    const auto [tile, middle] = PlaceOf(parcel);
    for (int y = -1; y <= 1; ++y)
        for (int x = -1; x <= 1; ++x) {
            const Place place{tile, {middle.X + x, middle.Y + y}};
            Grid::Node* node = Find(place).Node;
            if (node && std::exchange(node->IsUsable, false)) _taken.push_back(place);
        }
}

void NearbyLand::GiveBack() {
    for (const Place& place : _taken)
        if (Grid::Node* node = Find(place).Node) node->IsUsable = true;
    BuildAgainSoon(); // for who chooses other land meanwhile
}

void NearbyLand::LeaveToOthers(const LandClaimParcel& parcel) {
    const auto [tile, node] = Find(PlaceOf(parcel));
    if (!node) return;
    node->IsUsable = false;
    tile->CheckForUpdates(); // shows what stands there, and what is free beside it
}

void NearbyLand::TurnTo(const LandClaimParcel& parcel) { _needs.Parcels.TurnTo(parcel, PlayersPosition()); }

} // namespace Palvo
