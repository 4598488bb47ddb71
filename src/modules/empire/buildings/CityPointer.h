#pragma once

#include "core/Vector2.h"
#include "engine/scene/Component.h"

namespace Palvo {

class EmpireCityViewCamera;
class IInput;
class IUiHitTest;
class ImperialBuildingIdentifier;

// Tells the buildings of the city when a finger goes down on them and when it has tapped them.
class CityPointer final : public Component {
public:
    CityPointer(EmpireCityViewCamera& camera, IInput& input, IUiHitTest& uiHitTest)
        : _camera(camera), _input(input), _uiHitTest(uiHitTest) {}

protected:
    void Update() override;
    void OnDisable() override { Release(); }

private:
    ImperialBuildingIdentifier* Find(const Vector2& point) const; // or none
    void Release();

    EmpireCityViewCamera& _camera;
    IInput& _input;
    IUiHitTest& _uiHitTest;
    ImperialBuildingIdentifier* _touched = nullptr; // the city keeps its buildings
};

} // namespace Palvo
