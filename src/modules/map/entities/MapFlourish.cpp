#include "modules/map/entities/MapFlourish.h"

#include "modules/map/camera/MapCamera.h"
#include "world/IModels.h"
#include "world/WorldObjects.h"

namespace Palvo {

void MapFlourish::Start() {
    _models.Load().Then(this, [this] { _worldObjects.AddModel(_sign, _recipe); });
}

void MapFlourish::HangOver(float height) { _sign.SetLocalPosition({0, height, 0}); }

void MapFlourish::LateUpdate() { Object().SetRotation(_mapCamera.Object().Rotation()); }

} // namespace Palvo
