#include "modules/map/camera/MapPointer.h"

#include "engine/render/Camera.h"
#include "engine/render/Collider.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IInput.h"
#include "modules/map/IMapClickable.h"
#include "modules/map/camera/MapCamera.h"

#include <cmath>

namespace Palvo {
namespace {

constexpr float longestSlip = 0.03f; // of a tap, as a share of the screen's height

} // namespace

void MapPointer::Update() {
    if (_input.TouchCount() != 1) return _pressed.reset();
    const FrameTouch touch = _input.GetTouch(0);
    if (touch.Phase == TouchPhase::Began) {
        _pressed.reset();
        if (!touch.IsOnView) _pressed = touch.Position;
    }
    if (!_pressed) return;
    const Vector2 slip = touch.Position - *_pressed;
    const float screen = float(_mapCamera.MainCamera().PixelSize().height());
    if (touch.Phase == TouchPhase::Canceled || std::hypot(slip.X, slip.Y) > longestSlip * screen)
        return _pressed.reset();
    if (touch.Phase != TouchPhase::Ended) return;
    _pressed.reset();
    if (!_mapCamera.CanClickMapEntities()) return;
    if (IMapClickable* clicked = Find(touch.Position)) clicked->OnClicked();
}

IMapClickable* MapPointer::Find(const Vector2& point) const {
    const Ray ray = _mapCamera.MainCamera().ScreenPointToRay(point);
    for (const RaycastHit& hit : RaycastAll(Object().OwnScene(), ray))
        for (const SceneObject* object = &hit.Hit->Object(); object; object = object->Parent())
            if (auto* clickable = object->Find<IMapClickable>()) return clickable;
    return nullptr;
}

} // namespace Palvo
