#include "modules/map/entities/MapFlourish.h"

#include "engine/scene/SceneObject.h"
#include "modules/map/camera/MapCamera.h"
#include "world/IModels.h"
#include "world/WorldObjects.h"

namespace Palvo {

void MapFlourish::Start() {
    _models.Load().Then(this, [this] { _worldObjects.AddModel(Object(), _recipe); });
}

void MapFlourish::LateUpdate() { Object().SetRotation(_mapCamera.Object().Rotation()); }

} // namespace Palvo
