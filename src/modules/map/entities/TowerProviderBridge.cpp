#include "modules/map/entities/TowerProviderBridge.h"

#include "core/Frames.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/PalvoTime.h"
#include "modules/map/entities/BuildRefusals.h"
#include "modules/map/entities/MapConstruction.h"
#include "modules/map/entities/MapObjectKind.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/IMapper.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/map/MapSignals.h"

#include <algorithm>
#include <unordered_set>

namespace Palvo {
namespace {

using Place = CreatedMapBuildings::Place;

// A large tile fills in a few seconds, too.
constexpr size_t framesToFill = 120;

bool HasExpired(const MapEntity& entity) {
    return entity.BuildingExpiresAt && *entity.BuildingExpiresAt <= PalvoTime::UtcNow();
}

// The game itself puts merchants on the map, so the server's list of a tile lacks them.
bool IsKnownToServer(const MapEntity& entity) {
    return entity.BuildingType != TileEntityTypeEnum::MerchantPOI;
}

std::vector<Ref<MapEntity>> Distinct(const std::vector<Ref<MapEntity>>& entities) {
    std::unordered_set<std::string> seen;
    std::vector<Ref<MapEntity>> distinct;
    for (const Ref<MapEntity>& entity : entities)
        if (seen.insert(entity->EntityId).second)
            distinct.push_back(entity);
        else
            Log::Trace("The tile has two of " + entity->EntityId, "Could not create map entity!");
    return distinct;
}

template <class T> Promise<T> NoneAt(int tileIdX, int tileIdY, int nodeId) {
    return Promise<T>::Rejected(Error("tile entity on tile " + std::to_string(tileIdX) + "," +
                                      std::to_string(tileIdY) + " on node " + std::to_string(nodeId) +
                                      " does not exsist!"));
}

} // namespace

Promise<Ref<TileRetrieve>> TowerProviderBridge::RequestTileEntities(int tileIdX, int tileIdY) {
    return _needs.Api.Get(uint32_t(tileIdX), uint32_t(tileIdY));
}

Promise<> TowerProviderBridge::CreateTileEntities(const std::vector<Ref<MapEntity>>& entities,
                                                  IMapTile& mapTile) {
    for (const Ref<MapEntity>& entity : entities)
        if (Grid::Node* node = mapTile.TileGrid().GetNodeFromCellId(int32_t(entity->ParcelId)))
            node->IsUsable = false;
    return Await(mapTile, Distinct(entities));
}

Promise<> TowerProviderBridge::Await(IMapTile& mapTile, const std::vector<Ref<MapEntity>>& entities) {
    Arrivals& arrivals = _arrivals[&mapTile];
    arrivals.Waiting.insert(arrivals.Waiting.end(), entities.begin(), entities.end());
    if (!std::exchange(arrivals.IsFilling, true))
        arrivals.AllStand = _needs.Frames.Run(mapTile.WhileOnMap(), Appear(mapTile));
    OnParcelsTaken.Raise(mapTile.TileCoordinate());
    return arrivals.AllStand;
}

std::vector<uint32_t> TowerProviderBridge::TakenParcels(const IMapTile& mapTile) const {
    std::vector<uint32_t> parcels;
    const Vector2& place = mapTile.TileCoordinate();
    for (const MapBuilding* building : _created.OnTile(int32_t(place.X), int32_t(place.Y)))
        parcels.push_back(building->Entity()->ParcelId);
    if (const auto arrivals = _arrivals.find(&mapTile); arrivals != _arrivals.end())
        for (const Ref<MapEntity>& entity : arrivals->second.Waiting) parcels.push_back(entity->ParcelId);
    return parcels;
}

Routine TowerProviderBridge::Appear(IMapTile& mapTile) {
    Arrivals& arrivals = _arrivals[&mapTile];
    while (!arrivals.Waiting.empty()) {
        co_await NextFrame{};
        if (!mapTile.Object().IsActiveInHierarchy()) continue;
        for (size_t count = 1 + arrivals.Waiting.size() / framesToFill; count > 0; --count) {
            if (arrivals.Waiting.empty()) break;
            const Ref<MapEntity> entity = arrivals.Waiting.front();
            arrivals.Waiting.pop_front();
            CreateEntity(entity, mapTile);
        }
    }
    arrivals.IsFilling = false;
    CheckExpiresAt();
}

MapBuilding* TowerProviderBridge::CreateEntity(const Ref<MapEntity>& entity, IMapTile& mapTile) {
    if (HasExpired(*entity)) return nullptr;
    const Grid::Node* node = mapTile.TileGrid().GetNodeFromCellId(int32_t(entity->ParcelId));
    const MapObjectKind* kind = FindKind(_needs.Kinds, entity->BuildingType);
    if (!node || !kind) {
        Log::Trace(node ? "Could not create entity of type: " + ToString(entity->BuildingType)
                        : "There is no parcel " + std::to_string(entity->ParcelId),
                   "Could not create map entity!");
        return nullptr;
    }
    SceneObject& object = mapTile.Object().AddChild(ToString(entity->BuildingType));
    try {
        object.SetPosition({node->Position.X, 0, node->Position.Y});
        MapBuilding& building = kind->AddTo(object, entity);
        // What it replaces: the same thing at another place, or another thing at the same.
        if (MapBuilding* same = _created.Find(entity->EntityId)) Remove(*same);
        if (MapBuilding* there =
                _created.Find(CreatedMapBuildings::PlaceOf(*entity, building.ElevationLevel)))
            Remove(*there);
        _created.Add(building);
        building.OnGone.Subscribe(this, [this, gone = &building] { _created.Remove(*gone); });
        return &building;
    } catch (const std::exception& error) {
        object.Destroy();
        Log::Exception(error, "TowerProviderBridge.CreateEntity() Factory creation failed!");
        return nullptr;
    }
}

Promise<> TowerProviderBridge::RefreshTileEntities(IMapTile& mapTile) {
    const Vector2& place = mapTile.TileCoordinate();
    const unsigned request = ++_arrivals[&mapTile].LastRequest;
    return RequestTileEntities(int(place.X), int(place.Y))
        .Then(mapTile.WhileOnMap(), [this, &mapTile, request](const Ref<TileRetrieve>& tile) {
            // Answers may overtake each other: a later request knows better.
            if (request != _arrivals[&mapTile].LastRequest) return _arrivals[&mapTile].AllStand;
            if (tile->ETag) mapTile.SetETag(*tile->ETag);
            Update(mapTile, *tile);
            return _arrivals[&mapTile].AllStand;
        });
}

void TowerProviderBridge::Update(IMapTile& mapTile, const TileRetrieve& tile) {
    std::unordered_set<std::string> seen;
    std::vector<Ref<MapEntity>> fresh;
    for (const Ref<MapEntity>& entity : Distinct(tile.Buildings)) {
        seen.insert(entity->EntityId);
        MapBuilding* known = _created.Find(entity->EntityId);
        if (known &&
            CreatedMapBuildings::PlaceOf(*known->Entity()) == CreatedMapBuildings::PlaceOf(*entity)) {
            Update(*known, entity);
            continue;
        }
        if (known) Remove(*known);
        fresh.push_back(entity);
    }
    const Vector2& place = mapTile.TileCoordinate();
    for (MapBuilding* building : _created.OnTile(int32_t(place.X), int32_t(place.Y)))
        if (IsKnownToServer(*building->Entity()) && !seen.contains(building->Entity()->EntityId))
            Remove(*building);
    // What still waited to appear stands in the newer list, unless it has gone.
    std::erase_if(_arrivals[&mapTile].Waiting,
                  [](const Ref<MapEntity>& one) { return IsKnownToServer(*one); });
    Await(mapTile, fresh);
}

void TowerProviderBridge::Update(MapBuilding& building, const Ref<MapEntity>& entity) {
    const Ref<MapEntity> before = building.Entity();
    building.SetEntity(entity);
    if (entity->BuildingLevel != before->BuildingLevel)
        building.SetModel();
    else if (entity->NextAvailableInteractionDate != before->NextAvailableInteractionDate)
        _needs.InteractionDateSignal.Fire(BaseInfoOf(*entity, EntryIntentEnum::EnemyBaseView),
                                          entity->NextAvailableInteractionDate);
}

void TowerProviderBridge::Remove(MapBuilding& building) {
    const Ref<MapEntity> entity = building.Entity();
    _created.Remove(building);
    building.DestroyMapBuilding();
    OnParcelsTaken.Raise(entity->Location);
}

void TowerProviderBridge::RemoveTileEntities(const IMapTile& mapTile) {
    _arrivals.erase(&mapTile);
    const Vector2& place = mapTile.TileCoordinate();
    for (MapBuilding* building : _created.OnTile(int32_t(place.X), int32_t(place.Y)))
        _created.Remove(*building); // its object goes with that of the tile
}

Promise<MapBuilding*> TowerProviderBridge::CreateBuilding(IMapTile& mapTile, int nodeId,
                                                          TileEntityTypeEnum buildingType) {
    const Vector2 place = mapTile.TileCoordinate();
    const auto withNode = [this, place, nodeId](auto act) {
        IMapTile* tile = _needs.Map->TryGetTile(place); // it may have left the map meanwhile
        Grid::Node* node = tile ? tile->TileGrid().GetNodeFromCellId(nodeId) : nullptr;
        if (node) act(*tile, *node);
    };
    return _needs.Construction->Build(place, nodeId, buildingType)
        .Then(this,
              [this, withNode](const Ref<MapEntity>& entity) {
                  MapBuilding* building = nullptr;
                  withNode([&](IMapTile& tile, Grid::Node& node) {
                      if (!entity) return tile.CheckForUpdates(); // the tile tells what stands there now
                      building = CreateEntity(entity, tile);
                      node.IsUsable = false;
                      OnParcelsTaken.Raise(tile.TileCoordinate());
                  });
                  CheckExpiresAt();
                  if (building)
                      RaiseLogged("PalvoProviderBridge.OnCreateBuildingSuccess event failed to invoke!",
                                  OnCreateBuildingSuccess, *building);
                  return building;
              })
        .Catch(this, [this, withNode](const std::exception_ptr& error) {
            if (BuildRefusals::IsParcelTaken(error))
                withNode([](IMapTile&, Grid::Node& node) { node.IsUsable = false; });
            RaiseLogged("PalvoProviderBridge.OnCreateBuildingFailed event failed to invoke!",
                        OnCreateBuildingFailed);
            return Promise<MapBuilding*>::Rejected(error);
        });
}

Promise<MapBuilding*> TowerProviderBridge::GetCreatedBuildingById(const std::string& entityId) {
    if (MapBuilding* building = _created.Find(entityId)) return Promise<MapBuilding*>::Resolved(building);
    return Promise<MapBuilding*>::Rejected(Error("No created building with id " + entityId));
}

Promise<MapBuilding*> TowerProviderBridge::GetCreatedBuildingByLocation(int tileIdX, int tileIdY, int nodeId,
                                                                        uint32_t elevation) {
    if (MapBuilding* building = _created.Find(Place{tileIdX, tileIdY, uint32_t(nodeId), elevation}))
        return Promise<MapBuilding*>::Resolved(building);
    return NoneAt<MapBuilding*>(tileIdX, tileIdY, nodeId);
}

Promise<MapBuilding*>
TowerProviderBridge::GetClosestCreatedBuildingByType(const IMapTile& playerTile, const Grid::Node& playerNode,
                                                     const std::vector<TileEntityTypeEnum>& buildingTypes) {
    constexpr int width = 80;
    const Vector2& tile = playerTile.TileCoordinate();
    MapBuilding* closest = nullptr;
    float least = 0;
    for (MapBuilding* building : _created.All()) {
        const MapEntity& entity = *building->Entity();
        if (std::ranges::find(buildingTypes, entity.BuildingType) == buildingTypes.end()) continue;
        // In parcels; those of a tile count northward, the tiles southward.
        const auto parcel = int32_t(entity.ParcelId);
        const float x = (entity.Location.X - tile.X) * width + float(parcel / width - playerNode.GridSpot.X);
        const float y = (tile.Y - entity.Location.Y) * width + float(parcel % width - playerNode.GridSpot.Y);
        const float distance = x * x + y * y;
        if (closest && distance >= least) continue;
        closest = building;
        least = distance;
    }
    if (closest) return Promise<MapBuilding*>::Resolved(closest);
    std::string names;
    for (const TileEntityTypeEnum type : buildingTypes) names += (names.empty() ? "" : ", ") + ToString(type);
    return Promise<MapBuilding*>::Rejected(Error("No MapBuilding of Type " + names + " found"));
}

Promise<> TowerProviderBridge::RemoveAllTileEntitiesAtPosition(int tileIdX, int tileIdY, int nodeId) {
    const std::vector<MapBuilding*> there = _created.OnParcel(tileIdX, tileIdY, uint32_t(nodeId));
    if (there.empty()) return NoneAt<void>(tileIdX, tileIdY, nodeId);
    for (MapBuilding* building : there) Remove(*building);
    return Promise<>::Resolved();
}

Promise<> TowerProviderBridge::RemoveTileEntityAtElevation(int tileIdX, int tileIdY, int nodeId,
                                                           uint32_t elevation) {
    MapBuilding* building = _created.Find(Place{tileIdX, tileIdY, uint32_t(nodeId), elevation});
    if (!building) return NoneAt<void>(tileIdX, tileIdY, nodeId);
    Remove(*building);
    return Promise<>::Resolved();
}

Promise<std::vector<MapBuilding*>> TowerProviderBridge::GetAllCreatedBuildings() {
    return Promise<std::vector<MapBuilding*>>::Resolved(_created.All());
}

// Only the earliest expiry is waited for.
void TowerProviderBridge::CheckExpiresAt() {
    _nextExpiry.Renew();
    std::optional<DateTime> next;
    for (MapBuilding* building : _created.All()) {
        const MapEntity& entity = *building->Entity();
        if (HasExpired(entity))
            Remove(*building);
        else if (entity.BuildingExpiresAt && (!next || *entity.BuildingExpiresAt < *next))
            next = entity.BuildingExpiresAt;
    }
    if (!next) return;
    _needs.Timers.Until(&_nextExpiry, *next).Then(this, [this] { CheckExpiresAt(); });
}

} // namespace Palvo
