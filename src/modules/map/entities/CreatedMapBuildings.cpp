#include "modules/map/entities/CreatedMapBuildings.h"

#include <algorithm>

namespace Palvo {

CreatedMapBuildings::Place CreatedMapBuildings::PlaceOf(const MapEntity& entity, uint32_t elevation) {
    return {int32_t(entity.Location.X), int32_t(entity.Location.Y), entity.ParcelId, elevation};
}

void CreatedMapBuildings::Add(MapBuilding& building) {
    const Place place = PlaceOf(*building.Entity(), building.ElevationLevel);
    if (!_byId.try_emplace(building.Entity()->EntityId, Entry{&building, place, _count}).second)
        throw Error("Two things on the map are called " + building.Entity()->EntityId);
    _byPlace[place] = &building;
    ++_count;
}

void CreatedMapBuildings::Remove(const MapBuilding& building) {
    const auto entry = _byId.find(building.Entity()->EntityId);
    if (entry == _byId.end() || entry->second.Building != &building) return;
    const auto place = _byPlace.find(entry->second.Where);
    if (place != _byPlace.end() && place->second == &building) _byPlace.erase(place);
    _byId.erase(entry);
}

MapBuilding* CreatedMapBuildings::Find(const std::string& entityId) const {
    const auto found = _byId.find(entityId);
    return found == _byId.end() ? nullptr : found->second.Building;
}

MapBuilding* CreatedMapBuildings::Find(const Place& place) const {
    const auto found = _byPlace.find(place);
    return found == _byPlace.end() ? nullptr : found->second;
}

std::vector<MapBuilding*> CreatedMapBuildings::Between(const Place& first, const Place& last) const {
    std::vector<MapBuilding*> buildings;
    for (auto i = _byPlace.lower_bound(first), end = _byPlace.upper_bound(last); i != end; ++i)
        buildings.push_back(i->second);
    return buildings;
}

std::vector<MapBuilding*> CreatedMapBuildings::OnParcel(int32_t tileX, int32_t tileY,
                                                        uint32_t parcelId) const {
    return Between({tileX, tileY, parcelId, 0}, {tileX, tileY, parcelId, UINT32_MAX});
}

std::vector<MapBuilding*> CreatedMapBuildings::OnTile(int32_t tileX, int32_t tileY) const {
    return Between({tileX, tileY, 0, 0}, {tileX, tileY, UINT32_MAX, UINT32_MAX});
}

std::vector<MapBuilding*> CreatedMapBuildings::All() const {
    std::vector<const Entry*> entries;
    for (const auto& [id, entry] : _byId) entries.push_back(&entry);
    std::ranges::sort(entries, {}, &Entry::Number);
    std::vector<MapBuilding*> buildings;
    for (const Entry* entry : entries) buildings.push_back(entry->Building);
    return buildings;
}

} // namespace Palvo
