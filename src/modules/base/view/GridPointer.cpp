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
#include <cmath>

namespace Palvo {
namespace {

struct TouchedBuilding {
    IBaseBuildingController* Building; // or none
    QVector3D Place;                   // ... where it is touched
};

// A selected one can be taken hold of through others.
TouchedBuilding FindTouched(const Scene& scene, const Ray& ray, IBaseViewer& baseViewer) {
    std::vector<RaycastHit> hits = FindSeen(scene, ray);
    std::ranges::stable_partition(hits, [](const RaycastHit& hit) {
        return hit.IsSeen && hit.Hit->Object().Layer() == SceneLayer::AboveGround;
    });
    const std::vector<IBaseBuildingController*> buildings =
        hits.empty() ? std::vector<IBaseBuildingController*>() : baseViewer.BaseBuildingControllers();
    for (const RaycastHit& hit : hits)
        for (IBaseBuildingController* building : buildings)
            if (hit.Hit->Object().IsBelow(building->SceneObject())) return {building, ray.At(hit.Distance)};
    return {};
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
    if (touch.Phase == TouchPhase::Began) return OnBegan(touch);
    if (!_press) return;
    if (touch.Phase == TouchPhase::Canceled) return Release();
    // One that rests means the cell on which it came down, wherever the view goes meanwhile.
    if (!touch.Rests) Hover(_needs.Camera.MainCamera().ScreenPointToGround(touch.Position) + _press->Shift);
    if (touch.Phase == TouchPhase::Ended) OnEnded(touch);
}

void GridPointer::OnBegan(const FrameTouch& touch) {
    _press = Press{};
    const Camera& camera = _needs.Camera.MainCamera();
    const QVector3D onGround = camera.ScreenPointToGround(touch.Position);
    const auto [building, place] =
        FindTouched(Object().OwnScene(), camera.ScreenPointToRay(touch.Position), _needs.BaseViewer);
    if (building) {
        // The middle of the cell below: a place between two cells could mean either.
        float nearest = INFINITY;
        for (const GridPosition occupied : building->OccupiedGridPositions()) {
            const Vector3 cell = _needs.BaseViewer.WorldPosFromGridPos(occupied);
            const float distance = std::hypot(cell.X - place.x(), cell.Z - place.z());
            if (distance >= nearest) continue;
            nearest = distance;
            _press->Shift = QVector3D(cell.X - onGround.x(), 0, cell.Z - onGround.z());
        }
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

void GridPointer::OnEnded(const FrameTouch& touch) {
    const std::optional<GridPosition> cell = _press->Cell;
    Release();
    if (!touch.Rests) return; // it has dragged something
    if (cell)
        _needs.Clicked.Fire(*cell);
    else
        _needs.ClickedOutside.Fire();
}

} // namespace Palvo
