#include "modules/map/entities/HourglassTimer.h"

#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/PalvoTime.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/entities/MapBuilding.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "world/IModels.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr int fullStage = 5;
const TimeSpan usualSpan = TimeSpan::FromMinutes(30); // of what does not say since when it stands

} // namespace

HourglassTimer::HourglassTimer(MapBuilding& building, MapBuildingServices& services)
    : _building(building), _services(services),
      _renderer(Object().Add<MeshRenderer>(nullptr, services.Visuals)) {}

int HourglassTimer::Stage() const {
    const MapEntity& entity = *_building.Entity();
    if (!entity.BuildingExpiresAt) return 0;
    const bool isDated = entity.CreatedAt > DateTime();
    const TimeSpan span = isDated ? *entity.BuildingExpiresAt - entity.CreatedAt : usualSpan;
    const double left = (*entity.BuildingExpiresAt - PalvoTime::UtcNow()).TotalSeconds();
    const double share = left / std::max(1., span.TotalSeconds());
    return std::clamp(int(std::ceil(share * fullStage)), 1, fullStage);
}

void HourglassTimer::LateUpdate() {
    Object().SetRotation(_services.Camera.Object().Rotation());
    if (const int stage = Stage(); stage != std::exchange(_stage, stage))
        _renderer.SetMesh(stage ? _services.Models.Get("Hourglass", stage) : nullptr);
}

} // namespace Palvo
