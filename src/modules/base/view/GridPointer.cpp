#include "modules/base/view/GridPointer.h"

#include "core/grid/TileGrid.h"
#include "engine/render/Camera.h"
#include "engine/render/Collider.h"
#include "foundation/contracts/IInput.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/view/BaseViewCamera.h"
#include "modules/base/view/BaseViewer.h"

#include <algorithm>

namespace Palvo {
namespace {

// The building that a ray meets first, or none. A selected one can be taken hold of through others. The box
// around a tall one covers much of what stands behind it, which is meant where it can be seen.
IBaseBuildingController* FindHit(const Scene& scene, const Ray& ray, IBaseViewer& baseViewer) {
    std::vector<RaycastHit> hits = RaycastAll(scene, ray);
    if (hits.empty()) return nullptr;
    std::stable_partition(hits.begin(), hits.end(), [](const RaycastHit& hit) {
        return hit.Hit->Object().Layer() == SceneLayer::AboveGround;
    });
    const std::vector<IBaseBuildingController*> buildings = baseViewer.BaseBuildingControllers();
    IBaseBuildingController* nearest = nullptr;
    for (const RaycastHit& hit : hits)
        for (IBaseBuildingController* building : buildings) {
            if (!hit.Hit->Object().IsBelow(building->SceneObject())) continue;
            if (!nearest) nearest = building;
            if (hit.Hit->Object().Layer() == SceneLayer::AboveGround || MeetsShape(hit.Hit->Object(), ray))
                return building;
        }
    return nearest;
}

} // namespace

GridPointer::GridPointer(const Needs& needs) : _needs(needs) {}

void GridPointer::Update() {
    if (_needs.Input.TouchCount() != 1) {
        Release(); // two fingers move the camera
        _hovered.reset();
        return;
    }
    const FrameTouch touch = _needs.Input.GetTouch(0);
    const QVector3D onGround = _needs.Camera.MainCamera().ScreenPointToGround(touch.Position);
    if (touch.Phase == TouchPhase::Began) {
        if (!touch.IsOnView) OnBegan(onGround);
    } else if (!_press) {
        return;
    } else if (touch.Phase == TouchPhase::Canceled) {
        Release();
    } else {
        Hover(onGround + _press->Shift);
        if (touch.Phase == TouchPhase::Ended) OnEnded(onGround + _press->Shift);
    }
}

void GridPointer::OnBegan(const QVector3D& onGround) {
    _press = Press{};
    const Ray ray = _needs.Camera.MainCamera().ScreenPointToRay(_needs.Input.GetTouch(0).Position);
    if (auto* building = FindHit(Object().OwnScene(), ray, _needs.BaseViewer)) {
        // The middle of a cell: a place between two cells could mean either.
        const Vector3 cell = _needs.BaseViewer.WorldPosFromGridPos(building->OccupiedGridPositions().front());
        _press->Shift = QVector3D(cell.X - onGround.x(), 0, cell.Z - onGround.z());
    }
    const Grid::Node* node = _needs.BaseViewer.FindNode(onGround + _press->Shift);
    if (!node) return;
    _press->Cell = node->GridSpot;
    Hover(onGround + _press->Shift);
    _needs.PointerDown.Fire(node->GridSpot);
}

void GridPointer::Hover(const QVector3D& onGround) {
    const Grid::Node* node = _needs.BaseViewer.FindNode(onGround);
    if (!node || _hovered == node->GridSpot) return;
    _hovered = node->GridSpot;
    _needs.HoveredOver.Fire(*node);
}

void GridPointer::Release() {
    if (const auto press = std::exchange(_press, std::nullopt); press && press->Cell)
        _needs.PointerUp.Fire(*press->Cell);
}

void GridPointer::OnEnded(const QVector3D& onGround) {
    const Press press = *_press;
    Release();
    const Grid::Node* node = _needs.BaseViewer.FindNode(onGround);
    if (press.Cell) {
        if (node && node->GridSpot == press.Cell) _needs.Clicked.Fire(*press.Cell);
    } else if (!node) {
        _needs.ClickedOutside.Fire();
    }
}

} // namespace Palvo
