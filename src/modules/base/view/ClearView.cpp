#include "modules/base/view/ClearView.h"

#include "api/records/base/ParcelBuilding.h"
#include "engine/render/Camera.h"
#include "engine/render/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/view/BaseViewCamera.h"
#include "world/IModels.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float faded = 0.32f, fadedInFight = 0.5f;
constexpr float fadeTime = 0.25f;
constexpr float lowest = 1.2f * CellSize; // what is lower hides little

} // namespace

void ClearView::LateUpdate() {
    IBaseBuildingController* placed = _editing->GetEditingBuilding();
    if (placed && !placed->ParcelBuilding()->BuildingId.empty()) placed = nullptr; // it stands there already
    if (placed) {
        const QVector3D middle = placed->SceneObject().LocalPosition();
        const float reach = 0.4f * CellSize * float(placed->ParcelBuilding()->BuildingSize);
        for (const QVector3D& aside :
             {QVector3D(), {reach, 0, reach}, {-reach, 0, -reach}, {reach, 0, -reach}, {-reach, 0, reach}})
            _places.push_back(middle + aside);
    }
    if (_places.empty() && _isClear) return;
    const QVector3D towardsPlayer = _baseViewer.Ground()->Rotation().conjugated().rotatedVector(
        -_camera->MainCamera().Object().Forward());
    const float step = Object().OwnScene().Loop().DeltaTime() / fadeTime;
    _isClear = true;
    for (IBaseBuildingController* building : _baseViewer.BaseBuildingControllers()) {
        if (building->ParcelBuilding()->ParcelBuildingType == ParcelBuildingTypeEnum::Wall)
            continue; // low, and many
        const bool hides = building != placed && Hides(*building, towardsPlayer);
        const float wanted = !hides ? 1 : placed ? faded : fadedInFight;
        const auto* first = building->SceneObject().FindBelow<MeshRenderer>();
        if (!first || first->Opacity() == wanted) {
            _isClear &= wanted == 1;
            continue;
        }
        const float opacity = first->Opacity() + std::clamp(wanted - first->Opacity(), -step, step);
        for (MeshRenderer* renderer : building->SceneObject().FindAllBelow<MeshRenderer>())
            renderer->SetOpacity(opacity);
        _isClear &= opacity == 1;
    }
    _places.clear();
}

bool ClearView::Hides(IBaseBuildingController& building, const QVector3D& towardsPlayer) const {
    const auto* collider = building.SceneObject().FindBelow<Collider>();
    if (!collider || collider->Bounds.High[1] < lowest) return false;
    const QVector3D foot = building.SceneObject().LocalPosition();
    // Its corners and its top are round.
    const float half = 0.4f * (collider->Bounds.High[0] - collider->Bounds.Low[0]);
    const float low[] = {foot.x() - half, 0, foot.z() - half};
    const float high[] = {foot.x() + half, 0.8f * collider->Bounds.High[1], foot.z() + half};
    return std::ranges::any_of(_places, [&](const QVector3D& place) {
        float from = 0, to = 1e6f; // of the way to the player, within the building
        for (int axis = 0; axis < 3; ++axis) {
            const float way = towardsPlayer[axis];
            if (std::abs(way) < 1e-4f) {
                if (place[axis] < low[axis] || place[axis] > high[axis]) return false;
                continue;
            }
            const float one = (low[axis] - place[axis]) / way, other = (high[axis] - place[axis]) / way;
            from = std::max(from, std::min(one, other));
            to = std::min(to, std::max(one, other));
        }
        return from > 0 && from < to;
    });
}

} // namespace Palvo
