#pragma once

#include "core/Promise.h"
#include "core/Vector2.h"

#include <vector>

namespace Palvo {

class IMapTile;

// The tiles around the player. They move with the player, and stay while another module is open.
class IMapper {
public:
    virtual ~IMapper() = default;
    static constexpr int TileBuffer = 1; // tiles on each side of the player's

    // At each entry into the map: lights the world and asks whether tiles have changed.
    virtual void Initialize() = 0;
    virtual IMapTile* TryGetTile(const Vector2& tilePosition) = 0; // none if it is too far away
    virtual Promise<> RefreshAllActiveTiles() = 0;
    // The player's tile and those around it. Rejected while the player's is missing.
    virtual Promise<std::vector<IMapTile*>> GetAllActiveMapTiles() = 0;
};

} // namespace Palvo
