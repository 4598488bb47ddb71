#include "modules/map/player/MapPetReadyFlourish.h"

#include "engine/scene/SceneObject.h"
#include "modules/map/camera/MapCamera.h"
#include "world/IModels.h"
#include "world/WorldObjects.h"

namespace Palvo {

void MapPetReadyFlourish::Start() {
    _models.Load().Then(this, [this] { _worldObjects.AddModel(Object(), "PetReadyFlourish"); });
}

void MapPetReadyFlourish::LateUpdate() { Object().SetRotation(_mapCamera.Object().Rotation()); }

} // namespace Palvo
