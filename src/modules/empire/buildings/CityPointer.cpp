#include "modules/empire/buildings/CityPointer.h"

#include "engine/contracts/IUiHitTest.h"
#include "engine/render/Collider.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IInput.h"
#include "modules/empire/buildings/ImperialBuildingIdentifier.h"
#include "modules/empire/city/EmpireCityViewCamera.h"

namespace Palvo {

void CityPointer::Update() {
    // A finger that drags the city taps nothing.
    if (_input.TouchCount() != 1 || _camera.IsPanning || _camera.IsZooming) return Release();
    const FrameTouch touch = _input.GetTouch(0);
    if (touch.Phase == TouchPhase::Began) {
        Release();
        if (touch.IsOnView) return;
        _touched = FindTouched();
        if (_touched) _touched->OnBuildingHighlighted();
    } else if (touch.Phase == TouchPhase::Ended && _touched) {
        if (FindTouched() == _touched && !_uiHitTest.IsOverUi(touch.Position)) _touched->OnBuildingPressed();
        Release();
    } else if (touch.Phase == TouchPhase::Canceled) {
        Release();
    }
}

ImperialBuildingIdentifier* CityPointer::FindTouched() const {
    const Ray ray = _camera.MainCamera().ScreenPointToRay(_input.GetTouch(0).Position);
    for (const RaycastHit& hit : RaycastAll(Object().OwnScene(), ray))
        for (const SceneObject* object = &hit.Hit->Object(); object; object = object->Parent())
            if (auto* building = object->Find<ImperialBuildingIdentifier>()) return building;
    return nullptr;
}

void CityPointer::Release() {
    if (_touched) std::exchange(_touched, nullptr)->OnBuildingUnHighlighted();
}

} // namespace Palvo
