#include "modules/map/claim/PositionedLandClaimer.h"

#include "api/records/inventory/Inventory.h"
#include "api/records/map/MapEntity.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "modules/map/claim/ParcelMap.h"
#include "modules/map/entities/BuildRefusals.h"
#include "modules/map/entities/MapBuilding.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/summon/SummonBuildingBannerViewModel.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "modules/map/tiles/WorldMapTile.h"
#include "stores/base/IMoveBaseService.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/inventory/Gains.h"
#include "stores/inventory/IPlayerInventory.h"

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

PositionedLandClaimer::PositionedLandClaimer(const Needs& needs) : _needs(needs) {
    _needs.Radius.OnPlayableRadiusUpdated.Subscribe(this, [this] {
        _needs.Radius.GetPresentRadius().Then(
            this, [this](double radius) { _radiusMultiplier = float(radius / radiusOfThatBuffer); });
    });
    _needs.Location.OnLocationChanged.Subscribe(this, [this] { FollowPlayer(); });
    _needs.Entities.OnParcelsTaken.Subscribe(this, [this] { BuildAgainSoon(); });
}

// The parcel map

int PositionedLandClaimer::GetParcelMapBuffer() const {
    const float buffer = _radiusMultiplier * parcelMapBuffer;
    // Who has no great hall yet has no reach either, and claims land all the same.
    return int(std::clamp(buffer, float(parcelMapBuffer), float(parcelsPerSide * IMapper::TileBuffer)));
}

PositionedLandClaimer::Found PositionedLandClaimer::Find(const Place& place) const {
    const int east = TilesBeyond(place.Spot.X), north = TilesBeyond(place.Spot.Y);
    constexpr int columns = 1 << ILocationService::Zoom;
    const int column = (int(place.Tile.X) + east + columns) % columns;
    IMapTile* tile = _needs.Map.TryGetTile({float(column), place.Tile.Y - float(north)});
    if (!tile) return {};
    return {tile, &tile->TileGrid().Nodes().At(place.Spot.X - east * parcelsPerSide,
                                               place.Spot.Y - north * parcelsPerSide)};
}

QVector3D PositionedLandClaimer::PlayersPosition() const {
    return _needs.Location.ConvertCoordinateToVector(_needs.Location.PlayerCoordinates(), 0);
}

std::optional<PositionedLandClaimer::Place> PositionedLandClaimer::PlayersPlace() const {
    const Vector2 coordinate =
        GlobalMercator::LatLonToTile(_needs.Location.PlayerCoordinates(), ILocationService::Zoom);
    IMapTile* tile = _needs.Map.TryGetTile(coordinate);
    if (!tile) return {};
    const QVector3D position = PlayersPosition();
    const Grid::Node& node =
        tile->TileGrid().FindNodeFromPosition({position.x(), position.y(), position.z()}, true);
    return Place{coordinate, node.GridSpot};
}

Promise<> PositionedLandClaimer::OpenParcelMap(bool showsHotspots) {
    _needs.Parcels.Clear();
    _showsHotspots = showsHotspots;
    _isOpen = _turnsToLand = true;
    _opened = {};
    Build();
    return _opened;
}

void PositionedLandClaimer::CloseParcelMap() {
    _isOpen = false;
    _building.Renew();
    _needs.Parcels.Clear();
}

void PositionedLandClaimer::FollowPlayer() {
    if (_isOpen && PlayersPlace() != _center) Build();
}

// Things come and go in numbers.
void PositionedLandClaimer::BuildAgainSoon() {
    if (!_isOpen || std::exchange(_isOutdated, true)) return;
    _needs.Timers.Wait(this, 0.5f).Then(this, [this] {
        _isOutdated = false;
        if (_isOpen) Build();
    });
}

void PositionedLandClaimer::Build() {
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
            if (_turnsToLand && _hasClaimableLand) {
                _turnsToLand = false;
                turns = _needs.Parcels.TurnToFreeLand(PlayersPosition());
            }
            if (!_opened.IsPending()) return;
            _needs.Timers.Wait(&_building, turns ? turnSeconds : 0).Then(&_building, [this] {
                if (_opened.IsPending()) _opened.Resolve();
            });
        });
}

std::vector<IMapTile*> PositionedLandClaimer::TilesAround(const Place& place, int reach) const {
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

void PositionedLandClaimer::ShowParcels() {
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
    _hasClaimableLand =
        std::any_of(parcels.begin(), parcels.end(), [](const LandClaimParcel& one) { return one.IsUsable; });
    _needs.Parcels.Show(std::move(parcels), width);
}

// Claims

std::optional<LandClaimParcel> PositionedLandClaimer::ClaimableParcel() const {
    const std::optional<LandClaimParcel>& selected = _needs.Parcels.Selected();
    return selected && selected->IsUsable ? selected : std::nullopt;
}

bool PositionedLandClaimer::MayBuild() {
    if (!ClaimableParcel()) return false;
    if (_isClaiming) _needs.Refusals.ExplainWait();
    return !_isClaiming;
}

// The parcels close by are taken at once: tiles are not asked again what is free.
std::vector<PositionedLandClaimer::Place>
PositionedLandClaimer::TakeParcelsAround(const LandClaimParcel& parcel) {
    std::vector<Place> taken;
    const GridPosition middle(parcel.Cell, parcelsPerSide, parcelsPerSide);
    for (int y = -1; y <= 1; ++y)
        for (int x = -1; x <= 1; ++x) {
            const Place place{parcel.Tile, {middle.X + x, middle.Y + y}};
            Grid::Node* node = Find(place).Node;
            if (node && std::exchange(node->IsUsable, false)) taken.push_back(place);
        }
    return taken;
}

void PositionedLandClaimer::GiveBack(const std::vector<Place>& taken) {
    for (const Place& place : taken)
        if (Grid::Node* node = Find(place).Node) node->IsUsable = true;
    BuildAgainSoon(); // for who chooses other land meanwhile
}

Promise<> PositionedLandClaimer::Claim(MappingState scene, const Request& request) {
    if (_isClaiming) return Promise<>::Rejected(StillUnderWayException("Land is being claimed already"));
    const std::optional<LandClaimParcel> parcel = ClaimableParcel();
    CloseParcelMap();
    IMapTile* tile = parcel ? _needs.Map.TryGetTile(parcel->Tile) : nullptr;
    if (!tile) return Promise<>::Rejected(Error("The parcel has left the map"));
    _isClaiming = true;
    const std::vector<Place> taken = TakeParcelsAround(*parcel);
    _behindScene = {};
    return request(*parcel, *tile)
        .Then(this,
              [this, scene, parcel] {
                  _isClaiming = false;
                  if (!IsAwaited()) return _behindScene.Resolve();
                  GoOn(scene);
                  WaitForScene(scene).Then(this, [this, parcel, behindScene = _behindScene] {
                      _needs.Parcels.TurnTo(*parcel, PlayersPosition());
                      behindScene.Resolve();
                  });
              })
        .Catch(this, [this, taken, parcel](const std::exception_ptr& error) {
            _isClaiming = false;
            _behindScene.Resolve();
            GiveBack(taken);
            const GridPosition spot(parcel->Cell, parcelsPerSide, parcelsPerSide);
            if (const auto [tile, node] = Find({parcel->Tile, spot});
                node && BuildRefusals::IsParcelTaken(error)) {
                node->IsUsable = false;
                tile->CheckForUpdates(); // shows who was faster, and what is free beside them
            }
            if (BuildRefusals::IsRefusal(error)) return Promise<>::Rejected(error);
            // The server may have done it all the same.
            _needs.Map.RefreshAllActiveTiles();
            return _needs.Bases.Setup().Catch(this, [](const std::exception&) {}).Then(this, [error] {
                return Promise<>::Rejected(error);
            });
        });
}

// Until it hides the map, if it is not left before.
Promise<> PositionedLandClaimer::WaitForScene(MappingState scene) {
    constexpr float untilStage = 0.2f; // is set
    return _needs.Timers
        .Until(this,
               [this, scene] { return _needs.Banner.GetIsSeen() || _needs.State.CurrentState() != scene; })
        .Then(this, [this] { return _needs.Timers.Wait(this, untilStage); });
}

void PositionedLandClaimer::ClaimOrLeave(MappingState scene, const Request& request) {
    Claim(scene, request)
        .Catch(this, [](const StillUnderWayException&) {})
        .Catch(this, [this](const std::exception&) { GoOn(MappingState::Default); });
}

// The map of parcels is open again for who chooses other land.
bool PositionedLandClaimer::IsAwaited() const {
    const MappingState now = _needs.State.CurrentState();
    return !_isOpen && Object().IsActiveInHierarchy() &&
           (now == MappingState::LandClaim || now == MappingState::MoveBaseLandClaim ||
            now == MappingState::TutorialLandClaim);
}

// Whoever has left the land claim meanwhile stays where they are.
void PositionedLandClaimer::GoOn(MappingState next) {
    if (IsAwaited()) _needs.State.Fire(next);
}

void PositionedLandClaimer::CreateBuilding() {
    ClaimOrLeave(MappingState::ShowBaseViewCutscene, [this](const LandClaimParcel& parcel, IMapTile& tile) {
        return _needs.Entities.CreateBuilding(tile, parcel.Cell, TileEntityTypeEnum::Base)
            .Then(this, [this](MapBuilding* base) {
                if (!base) return;
                base->AppearAt(_behindScene);
                _needs.Banner.SetupLocationText(*base->Entity());
            });
    });
}

void PositionedLandClaimer::CreateOutpost() {
    ClaimOrLeave(MappingState::ShowOutpostCutscene, [this](const LandClaimParcel& parcel, IMapTile& tile) {
        if (parcel.SpawnType == ParcelSpawningTypeEnum::DoubleRare)
            AttributionEvents::Log("OutpostOnHotspot");
        return _needs.Entities.CreateBuilding(tile, parcel.Cell, TileEntityTypeEnum::Outpost)
            .Then(this, [this](MapBuilding* outpost) {
                if (!outpost) return;
                outpost->AppearAt(_behindScene);
                _needs.Banner.OutpostRarity = outpost->Entity()->OutpostTierLevel;
            });
    });
}

void PositionedLandClaimer::SummonCardDealer() {
    Summon(ItemTypeEnum::CardDealerCaller, MappingState::ShowCardDealerCutscene);
}

void PositionedLandClaimer::SummonOutlawTrader() {
    Summon(ItemTypeEnum::OutlawCaller, MappingState::ShowOutlawTraderCutscene);
}

void PositionedLandClaimer::Summon(ItemTypeEnum callingCard, MappingState scene) {
    ClaimOrLeave(scene, [this, callingCard](const LandClaimParcel& parcel, IMapTile&) {
        ApplyInventoryItemArgs args;
        args.TileIdX = uint32_t(parcel.Tile.X);
        args.TileIdY = uint32_t(parcel.Tile.Y);
        args.ParcelId = uint32_t(parcel.Cell);
        args.ItemType = callingCard;
        return UseUp(this, _needs.Inventory, _summons, args)
            .Then(this,
                  [this, place = parcel.Tile](const Ref<AppliedInventoryItem>& applied) {
                      const Ref<MapEntity>& trader = applied->RetrievedCardDealer;
                      IMapTile* tile = _needs.Map.TryGetTile(place); // it may have left the map
                      if (!tile) return;
                      if (!trader) return tile->CheckForUpdates(); // the answer was lost
                      trader->CreatedAt = PalvoTime::UtcNow();
                      _behindScene.Then(tile->WhileOnMap(), [this, trader, tile] {
                          _needs.Entities.CreateTileEntities({trader}, *tile);
                      });
                  })
            .Catch(this, [this](const std::exception_ptr& error) {
                _needs.Refusals.Explain(error);
                return Promise<>::Rejected(error);
            });
    });
}

Promise<> PositionedLandClaimer::MoveBase() {
    const Promise<> move =
        Claim(MappingState::MoveBaseLandClaimCutscene, [this](const LandClaimParcel& parcel, IMapTile&) {
            return _needs.MoveBase
                .MoveBase(int32_t(parcel.Tile.X), int32_t(parcel.Tile.Y), uint32_t(parcel.Cell))
                .Then(this,
                      [this](const Ref<MapEntitySummary>& base) {
                          _needs.Banner.SetupLocationText(*base);
                          // It has left one place and stands in another.
                          _behindScene.Then(this, [this] { _needs.Map.RefreshAllActiveTiles(); });
                      })
                .Catch(this, [this](const std::exception_ptr& error) {
                    _needs.Refusals.Explain(error);
                    return Promise<>::Rejected(error);
                });
        });
    return move.Catch(this, [this](const std::exception_ptr& error) {
        return IsAwaited() ? Promise<>::Rejected(error) : Promise<>::Resolved();
    });
}

} // namespace Palvo
