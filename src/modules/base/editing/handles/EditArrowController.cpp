#include "modules/base/editing/handles/EditArrowController.h"

#include "engine/render/MeshRenderer.h"
#include "world/IModels.h"
#include "world/WorldObjects.h"

namespace Palvo {
namespace {

constexpr float gap = 0.7f; // in cells, as are the other lengths here

} // namespace

void EditArrowController::Surround(SceneObject& building, float scale) {
    Show(building, building, scale, scale);
}

void EditArrowController::SurroundRow(SceneObject& first, SceneObject& last, size_t count,
                                      bool isHorizontal) {
    const float half = float(count) / 2;
    Show(first, last, isHorizontal ? half : 0.5f, isHorizontal ? 0.5f : half);
}

void EditArrowController::Show(SceneObject& first, SceneObject& last, float halfWidth, float halfDepth) {
    for (int i = int(_arrows.size()); i < 4; ++i)
        if (SceneObject* arrow = _objects.AddModel(Object(), "EditArrow")) {
            if (auto* renderer = arrow->Find<MeshRenderer>()) renderer->SetCastsShadow(false);
            arrow->SetLocalRotation(QQuaternion::fromEulerAngles(0, float(90 - 90 * i), 0));
            _arrows.push_back(arrow);
        }
    const float x = (halfWidth + gap) * CellSize, z = (halfDepth + gap) * CellSize;
    const QVector3D places[] = {{x, 0, 0}, {0, 0, z}, {-x, 0, 0}, {0, 0, -z}};
    for (size_t i = 0; i < _arrows.size(); ++i) {
        _arrows[i]->SetLocalPosition(places[i]);
        _arrows[i]->SetActive(true);
    }
    _first = first;
    _last = last;
    _areShowing = true;
    LateUpdate();
}

void EditArrowController::Hide() {
    _areShowing = false;
    for (SceneObject* arrow : _arrows) arrow->SetActive(false);
}

void EditArrowController::LateUpdate() {
    if (!_areShowing) return;
    if (!AreShowing()) return Hide();
    Object().SetPosition((_first->Position() + _last->Position()) / 2);
}

} // namespace Palvo
