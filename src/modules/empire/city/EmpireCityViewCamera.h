#pragma once

#include "engine/scene/Component.h"
#include "world/GroundDrag.h"

namespace Palvo {

class Camera;
class IInput;
class ITime;
class IUiHitTest;

// The eye over the empire's city. One finger drags the city, two zoom, and no edge of the screen looks past
// the city's bounds. Each visit begins with all that can be seen of it at once. The component's object is the
// rig, which moves in x and z alone.
class EmpireCityViewCamera final : public Component, public GroundDrag {
public:
    EmpireCityViewCamera(Camera& mainCamera, ITime& time, IInput& input, IUiHitTest& uiHitTest);

    bool CanMove = true; // by one finger
    bool IsZooming = false;
    Camera& MainCamera() const { return _mainCamera; }

protected:
    void OnEnable() override;
    void Update() override;
    void LateUpdate() override;

private:
    void HandleTouches();
    float FarthestZoom() const;
    void Zoom(float change);
    void KeepInBounds();

    Camera& _mainCamera;
    ITime& _time;
    IInput& _input;
    IUiHitTest& _uiHitTest;
    float _pinched = 0; // since both fingers are there
};

} // namespace Palvo
