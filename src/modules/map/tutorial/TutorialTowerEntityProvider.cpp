#include "modules/map/tutorial/TutorialTowerEntityProvider.h"

#include "core/Log.h"
#include "modules/map/entities/MapBuilding.h"
#include "modules/map/entities/MapObjectKind.h"
#include "modules/map/tiles/IMapTile.h"

namespace Palvo {

SceneObject* TutorialTowerEntityProvider::CreateBuilding(Type type, int32_t rotation, IMapTile& tile,
                                                         int32_t cell) {
    Remove(type);
    const MapObjectKind* own = FindKind(_kinds, type, true);
    const MapObjectKind* kind = own ? own : FindKind(_kinds, type);
    const Grid::Node* node = tile.TileGrid().GetNodeFromCellId(cell);
    if (!kind || !node) {
        Log::Trace("Issue creating entity of type " + ToString(type), "TutorialTowerEntityProvider");
        return nullptr;
    }
    const auto entity = std::make_shared<MapEntity>();
    if (type == Type::CardDealer) entity->EntityId = MapBuilding::OnlyToLookAt;
    entity->BuildingType = type;
    entity->BuildingLevel = 1;
    entity->BuildingSkin = BuildingSkinEnum::Barbarian;
    entity->Location = tile.TileCoordinate();
    entity->ParcelId = uint32_t(cell);
    entity->Rotation = rotation;
    SceneObject& object = tile.Object().AddChild("Tutorial" + ToString(type));
    object.SetPosition({node->Position.X, 0, node->Position.Y});
    kind->AddTo(object, entity).CreateMapBuilding(-1);
    _created[type] = object;
    return &object;
}

SceneObject* TutorialTowerEntityProvider::Find(Type type) const {
    const auto created = _created.find(type);
    return created == _created.end() ? nullptr : created->second.Get();
}

void TutorialTowerEntityProvider::Remove(Type type) {
    if (const SceneRef<SceneObject> object = _created[type]) object->Destroy();
    _created.erase(type);
}

void TutorialTowerEntityProvider::RemoveAll() {
    while (!_created.empty()) Remove(_created.begin()->first);
}

} // namespace Palvo
