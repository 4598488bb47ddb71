#include "modules/base/buildings/BuildingSelection.h"

#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/buildings/BuildingServices.h"
#include "world/MaterialFloatProperty.h"
#include "world/WorldObjects.h"

namespace Palvo {

void BuildingSelection::FindMaterials(SceneObject& model, uint32_t size) {
    if (!_pulse) {
        _pulse = model.Find<MaterialFloatPropertyAnimationEvaluator>();
        if (!_pulse) _pulse = model.Add<MaterialFloatPropertyAnimationEvaluator>();
    }
    if (_underBuilding) return;
    if (SceneObject* patch = _services.Objects.AddModel(_building, "UnderBuilding")) {
        const float width = float(size) + 0.5f;
        patch->SetLocalScale({width, 1, width});
        _services.Objects.AddModel(*patch, "UnderBuildingEdge");
        if (auto* renderer = patch->Find<MeshRenderer>()) renderer->SetCastsShadow(false);
        _underBuilding =
            patch->Add<MaterialFloatPropertySetter>(Color{0.44f, 0.84f, 0.42f}, Color{0.9f, 0.27f, 0.22f});
    }
}

void BuildingSelection::SetValidPosition(SceneObject& model, uint32_t size, bool isValidPosition) {
    FindMaterials(model, size);
    if (_underBuilding) {
        _underBuilding->SetMaterialValue(isValidPosition ? 0 : 1);
        // It lies below what stands around it, but nothing hides that there is no room.
        _underBuilding->Object().SetLayerOfAll(isValidPosition ? SceneLayer::Default
                                                               : SceneLayer::AboveGround);
    }
    _pulse->SetColorValidPosition(isValidPosition);
}

void BuildingSelection::Show(SceneObject& model, uint32_t size, bool glows) {
    SetValidPosition(model, size, true);
    if (_underBuilding) _underBuilding->Object().SetActive(true);
    if (glows)
        _pulse->Animate();
    else
        _pulse->ResetColor();
}

void BuildingSelection::End() {
    _isOn = false;
    if (_underBuilding) _underBuilding->Object().SetActive(false);
    if (!_pulse) return;
    _pulse->SetColorValidPosition(true);
    _pulse->StopAnimation();
}

} // namespace Palvo
