#include "modules/map/entities/HourglassTimer.h"

#include "engine/models/ModelRecipe.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Scene.h"
#include "foundation/PalvoTime.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/entities/MapBuilding.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "world/IModels.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

const TimeSpan usualSpan = TimeSpan::FromMinutes(30); // of what does not say since when it stands
constexpr float jumpSeconds = 1, highestJump = 0.5f;  // in shares of its size

// Bounces between larger and smaller, less and less.
float Jump(float seconds) {
    const float left = std::max(1 - seconds / jumpSeconds, 0.f);
    return highestJump * left * left * std::sin(seconds / jumpSeconds * 5 * float(M_PI));
}

// Of a heap of sand whose volume is a share of the whole.
QVector3D SizeOf(double share) {
    // In steps that nobody sees, so that the picture may rest.
    const float size = std::cbrt(std::round(float(std::clamp(share, 0.001, 1.)) * 250) / 250);
    return {size, size, size};
}

} // namespace

HourglassTimer::HourglassTimer(MapBuilding& building, MapBuildingServices& services)
    : _building(building), _services(services), _upper(AddPart("Upper")), _lower(AddPart("Lower")) {
    AddPart("");
}

SceneObject& HourglassTimer::AddPart(const char* node) {
    const ModelRecipe* recipe = _services.Models.Recipe("Hourglass");
    SceneObject& part = Object().AddChild("Part");
    part.Add<MeshRenderer>(_services.Models.GetNode("Hourglass", node, 1, {}), _services.Visuals)
        .SetOneOfMany();
    const ModelNode* pivot = recipe ? recipe->Nodes.Find(node) : nullptr;
    if (pivot) part.SetLocalPosition({0, pivot->At[1] * CellSize, 0});
    return part;
}

void HourglassTimer::LateUpdate() {
    const MapEntity& entity = *_building.Entity();
    Object().SetRotation(_services.Camera.Object().Rotation());
    const TimeSpan left = entity.BuildingExpiresAt.value_or(DateTime()) - PalvoTime::UtcNow();
    const bool isDated = entity.BuildingExpiresAt && entity.CreatedAt > DateTime();
    const TimeSpan span = isDated ? *entity.BuildingExpiresAt - entity.CreatedAt : usualSpan;
    const double share = left.TotalSeconds() / std::max(1., span.TotalSeconds());
    _upper.SetLocalScale(SizeOf(share));
    _lower.SetLocalScale(SizeOf(1 - share));
    _age += Object().OwnScene().Loop().DeltaTime();
    const float size = float(std::clamp(left.TotalSeconds(), 0.001, 1.)) * (1 + Jump(_age));
    Object().SetLocalScale({size, size, size});
}

} // namespace Palvo
