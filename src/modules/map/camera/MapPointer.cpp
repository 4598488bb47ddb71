#include "modules/map/camera/MapPointer.h"

#include "engine/render/Collider.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IInput.h"
#include "modules/map/IMapClickable.h"
#include "modules/map/camera/MapCamera.h"

namespace Palvo {

void MapPointer::Update() {
    const FrameTouch touch = _input.TouchCount() == 1 ? _input.GetTouch(0) : FrameTouch();
    if (_input.TouchCount() != 1 || !touch.Rests) return _pressed.reset();
    if (touch.Phase == TouchPhase::Began) _pressed = _mapCamera.MainCamera().ScreenPointToRay(touch.Position);
    if (touch.Phase != TouchPhase::Ended || !_pressed) return;
    _tap = *std::exchange(_pressed, std::nullopt);
    if (IMapClickable* clicked = Find(_tap)) clicked->OnClicked();
}

IMapClickable* MapPointer::Find(const Vector2& point) const {
    return Find(_mapCamera.MainCamera().ScreenPointToRay(point));
}

IMapClickable* MapPointer::Find(const Ray& ray) const {
    for (const RaycastHit& hit : FindSeen(Object().OwnScene(), ray))
        for (const SceneObject* object = &hit.Hit->Object(); object; object = object->Parent())
            if (auto* clickable = object->Find<IMapClickable>()) return clickable;
    return nullptr;
}

} // namespace Palvo
