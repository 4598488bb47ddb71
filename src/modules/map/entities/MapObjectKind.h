#pragma once

#include "core/Container.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/entities/MapBuilding.h"

#include <algorithm>
#include <functional>
#include <vector>

namespace Palvo {

// One class of map objects, and the types of entities that it stands for.
struct MapObjectKind {
    std::vector<TileEntityTypeEnum> Types;
    std::function<MapBuilding&(SceneObject& object, const Ref<MapEntity>& entity)> AddTo;
    bool IsForTutorial = false;
};

// None if the game has nothing of this type.
inline const MapObjectKind* FindKind(const Every<MapObjectKind>& kinds, TileEntityTypeEnum type,
                                     bool isForTutorial = false) {
    const auto kind = std::ranges::find_if(kinds, [=](const MapObjectKind* one) {
        return one->IsForTutorial == isForTutorial && std::ranges::count(one->Types, type) > 0;
    });
    return kind == kinds.end() ? nullptr : *kind;
}

// Lets entities of these types appear on the map as a T, whose constructor takes the entity first.
template <class T>
void BindMapObject(Container& container, std::vector<TileEntityTypeEnum> types, bool isForTutorial = false) {
    container.Bind<MapObjectKind>().template ToMethod<MapObjectKind>(
        [types = std::move(types), isForTutorial](const Container& from) {
            return MakeOwned<MapObjectKind>(
                types,
                [&from](SceneObject& object, const Ref<MapEntity>& entity) -> MapBuilding& {
                    return object.Add<T>(from, entity);
                },
                isForTutorial);
        });
}

} // namespace Palvo
