#include "modules/base/view/GridPointer.h"

#include "core/grid/TileGrid.h"
#include "engine/contracts/IUiHitTest.h"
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

// The building that a ray meets first, or none. A selected one can be taken hold of through others.
IBaseBuildingController* FindHit(const Scene& scene, const Ray& ray, IBaseViewer& baseViewer) {
    std::vector<RaycastHit> hits = RaycastAll(scene, ray);
    if (hits.empty()) return nullptr;
    std::stable_partition(hits.begin(), hits.end(), [](const RaycastHit& hit) {
        return hit.Hit->Object().Layer() == SceneLayer::AboveGround;
    });
    const std::vector<IBaseBuildingController*> buildings = baseViewer.BaseBuildingControllers();
    for (const RaycastHit& hit : hits)
        for (IBaseBuildingController* building : buildings)
            if (hit.Hit->Object().IsBelow(building->SceneObject())) return building;
    return nullptr;
}

} // namespace

GridPointer::GridPointer(BaseViewer& baseViewer, BaseViewCamera& camera, IInput& input, IUiHitTest& uiHitTest,
                         OnBaseNodeClicked& clicked, OnHoverOverNodeSignal& hoveredOver,
                         OnBaseNodePointerDownSignal& pointerDown, OnBaseNodePointerUpSignal& pointerUp,
                         OnClickedOutsideOfGridSignal& clickedOutside)
    : _baseViewer(baseViewer), _camera(camera), _input(input), _uiHitTest(uiHitTest), _clicked(clicked),
      _hoveredOver(hoveredOver), _pointerDown(pointerDown), _pointerUp(pointerUp),
      _clickedOutside(clickedOutside) {}

void GridPointer::Update() {
    if (_input.TouchCount() != 1) {
        Release(); // two fingers move the camera
        _hovered.reset();
        return;
    }
    const FrameTouch touch = _input.GetTouch(0);
    const QVector3D onGround = _camera.MainCamera().ScreenPointToGround(touch.Position);
    if (touch.Phase == TouchPhase::Began) {
        if (!_uiHitTest.IsOverUi(touch.Position)) OnBegan(onGround);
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
    const Ray ray = _camera.MainCamera().ScreenPointToRay(_input.GetTouch(0).Position);
    if (auto* building = FindHit(Object().OwnScene(), ray, _baseViewer)) {
        // The middle of a cell: a place between two cells could mean either.
        const Vector3 cell = _baseViewer.WorldPosFromGridPos(building->OccupiedGridPositions().front());
        _press->Shift = QVector3D(cell.X - onGround.x(), 0, cell.Z - onGround.z());
    }
    const Grid::Node* node = _baseViewer.FindNode(onGround + _press->Shift);
    if (!node) return;
    _press->Cell = node->GridSpot;
    Hover(onGround + _press->Shift);
    _pointerDown.Fire(node->GridSpot);
}

void GridPointer::Hover(const QVector3D& onGround) {
    const Grid::Node* node = _baseViewer.FindNode(onGround);
    if (!node || _hovered == node->GridSpot) return;
    _hovered = node->GridSpot;
    _hoveredOver.Fire(*node);
}

void GridPointer::Release() {
    if (const auto press = std::exchange(_press, std::nullopt); press && press->Cell)
        _pointerUp.Fire(*press->Cell);
}

void GridPointer::OnEnded(const QVector3D& onGround) {
    const Press press = *_press;
    Release();
    const Grid::Node* node = _baseViewer.FindNode(onGround);
    if (press.Cell) {
        if (node && node->GridSpot == press.Cell) _clicked.Fire(*press.Cell);
    } else if (!node) {
        _clickedOutside.Fire();
    }
}

} // namespace Palvo
