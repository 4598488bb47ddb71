#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "engine/scene/SceneRef.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"

#include <map>

namespace Palvo {

class IMapTile;
class SceneObject;
struct MapObjectKind;

// Puts things on the map that no server knows, for a tutorial to show. There is one of each type at a time.
class TutorialTowerEntityProvider final {
public:
    using Type = TileEntityTypeEnum;
    explicit TutorialTowerEntityProvider(Every<MapObjectKind> kinds) : _kinds(std::move(kinds)) {}

    // Stands at once; none if the game has no such thing.
    SceneObject* CreateBuilding(Type type, int32_t rotation, IMapTile& tile, int32_t cell);
    SceneObject* Find(Type type) const; // or none
    void Remove(Type type);
    void RemoveAll();

private:
    const Every<MapObjectKind> _kinds;
    std::map<Type, SceneRef<SceneObject>> _created;
};

} // namespace Palvo
