#pragma once

#include "engine/scene/SceneRef.h"

namespace Palvo {

class MaterialFloatPropertyAnimationEvaluator;
class MaterialFloatPropertySetter;
class SceneObject;
struct BuildingServices;

// How a building looks while the player has chosen it: its model glows, and the patch of ground below it
// tells whether it may stand there.
class BuildingSelection final {
public:
    BuildingSelection(SceneObject& building, BuildingServices& services)
        : _building(building), _services(services) {}

    bool IsOn() const { return _isOn; }
    void Begin() { _isOn = true; } // also before there is a model
    void Show(SceneObject& model, uint32_t size, bool glows);
    void SetValidPosition(SceneObject& model, uint32_t size, bool isValidPosition);
    void End();

    MaterialFloatPropertyAnimationEvaluator* Pulse() const { return _pulse.Get(); }

private:
    void FindMaterials(SceneObject& model, uint32_t size);

    SceneObject& _building;
    BuildingServices& _services;
    SceneRef<MaterialFloatPropertyAnimationEvaluator> _pulse;
    SceneRef<MaterialFloatPropertySetter> _underBuilding;
    bool _isOn = false;
};

} // namespace Palvo
