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
    const FrameTouch touch = _input.TouchCount() == 1 ? _input.GetTouch(0) : FrameTouch();
    if (_input.TouchCount() != 1 || !touch.Rests || touch.Phase == TouchPhase::Canceled) return Release();
    if (touch.Phase == TouchPhase::Began) {
        Release();
        _touched = Find(touch.Position);
        if (_touched) _touched->OnBuildingHighlighted();
    } else if (touch.Phase == TouchPhase::Ended && _touched) {
        if (!_uiHitTest.IsOverUi(touch.Position)) _touched->OnBuildingPressed();
        Release();
    }
}

ImperialBuildingIdentifier* CityPointer::Find(const Vector2& point) const {
    for (const RaycastHit& hit : FindSeen(Object().OwnScene(), _camera.MainCamera().ScreenPointToRay(point)))
        for (const SceneObject* object = &hit.Hit->Object(); object; object = object->Parent())
            if (auto* building = object->Find<ImperialBuildingIdentifier>()) return building;
    return nullptr;
}

void CityPointer::Release() {
    if (_touched) std::exchange(_touched, nullptr)->OnBuildingUnHighlighted();
}

} // namespace Palvo
