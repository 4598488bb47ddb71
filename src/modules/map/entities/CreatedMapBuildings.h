#pragma once

#include "modules/map/entities/MapBuilding.h"

#include <compare>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

namespace Palvo {

// What stands on the map, by its identifier and by its place.
class CreatedMapBuildings {
public:
    struct Place {
        int32_t TileX = 0, TileY = 0;
        uint32_t ParcelId = 0, Elevation = 0;
        auto operator<=>(const Place&) const = default;
    };
    static Place PlaceOf(const MapEntity& entity, uint32_t elevation = 0);

    void Add(MapBuilding& building); // replaces nothing: identifier and place are free
    void Remove(const MapBuilding& building);

    MapBuilding* Find(const std::string& entityId) const;
    MapBuilding* Find(const Place& place) const;
    std::vector<MapBuilding*> OnParcel(int32_t tileX, int32_t tileY, uint32_t parcelId) const;
    std::vector<MapBuilding*> OnTile(int32_t tileX, int32_t tileY) const;
    std::vector<MapBuilding*> All() const; // in the order in which they came

private:
    struct Entry {
        MapBuilding* Building;
        Place Where;
        uint64_t Number;
    };
    std::vector<MapBuilding*> Between(const Place& first, const Place& last) const;

    std::unordered_map<std::string, Entry> _byId;
    std::map<Place, MapBuilding*> _byPlace;
    uint64_t _count = 0;
};

} // namespace Palvo
