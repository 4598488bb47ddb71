#pragma once

#include "core/Enumeration.h"
#include "core/Signal.h"
#include "core/Vector2.h"

#include <string>
#include <vector>

namespace Palvo {

class SceneObject;

ENUMERATION(MapModuleState, Initialized = 0, Working = 1, Finished = 2)

struct MapTileError {
    Vector2 Tile;
    std::string Message;
};

// Draws the ground of tiles: fetches their streets, water and houses, and makes scene objects of them.
class IMapVisualizer {
public:
    virtual ~IMapVisualizer() = default;
    Event<MapModuleState> OnMapVisualizerStateChanged;
    Event<const MapTileError&> OnTileError; // the tile stays plain ground

    virtual MapModuleState State() const = 0; // working while a tile has not got its ground

    // The world has a new origin: forgets all tiles.
    virtual void Initialize() = 0;
    // An object at the tile's place, at once; its ground follows. It stays the visualizer's.
    virtual SceneObject& LoadTile(const Vector2& tile) = 0;
    virtual void DisposeTile(const Vector2& tile) = 0;
    virtual bool HasGround(const Vector2& tile) const = 0; // if plain, because no other could be had
    // Somebody or something stands on these parcels of a tile: houses make room for it.
    virtual void TakeParcels(const Vector2& tile, const std::vector<uint32_t>& parcels) = 0;
    // Tries again to get the ground of tiles that failed.
    virtual void RetryFailedTiles() = 0;
};

} // namespace Palvo
