#include "modules/base/buildings/kinds/BuildingWithRadiusController.h"

#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/buildings/RadiusController.h"
#include "world/WorldObjects.h"

#include <algorithm>

namespace Palvo {
namespace {

// While one of these is shown, the player still looks at the selected building.
constexpr BaseViewState statesWithRings[] = {BaseViewState::EditingBase,
                                             BaseViewState::TutorialEditingBase,
                                             BaseViewState::TutorialStandby,
                                             BaseViewState::TutorialBlank,
                                             BaseViewState::TutorialMortarBuildModeArrows,
                                             BaseViewState::SelectBuilding};

} // namespace

// Ranges are in cells of the battle, rings in those of the base.
float BuildingWithRadiusController::ScaleRange(const Ring& ring) const {
    const Poco::ParcelBuilding& building = Record();
    const float* range = (building.*ring.Range).Find(std::max<uint32_t>(building.BuildingLevel, 1));
    if (!range || *range < 1) return 0;
    const bool isOdd = building.BuildingSize % 2 == 1;
    const float smallest = isOdd ? 1 : 1.75f, largest = isOdd ? 20.75f : 21.5f;
    return smallest + (largest - smallest) * std::min(*range / 63.5f, 1.f);
}

void BuildingWithRadiusController::OnBuildingSelected() {
    DefaultBaseBuildingController::OnBuildingSelected();
    if (!ParcelBuilding()) return;
    for (Ring& ring : _rings) {
        const float scale = ScaleRange(ring);
        if (!ring.Shown && scale > float(Record().BuildingSize))
            if (Palvo::SceneObject* object = _services.Objects.AddModel(Object(), ring.Template))
                ring.Shown = object->Add<RadiusController>(scale, _services.CountLerp);
        if (ring.Shown) ring.Shown->Show();
    }
}

void BuildingWithRadiusController::OnBuildingUnselected() {
    DefaultBaseBuildingController::OnBuildingUnselected();
    HideRadiusRings();
}

void BuildingWithRadiusController::HideRadiusRings() {
    for (Ring& ring : _rings)
        if (ring.Shown) ring.Shown->Hide();
}

void BuildingWithRadiusController::UpdateModel() {
    DefaultBaseBuildingController::UpdateModel();
    if (!ParcelBuilding()) return;
    for (Ring& ring : _rings)
        if (const float scale = ScaleRange(ring); ring.Shown && scale > float(Record().BuildingSize))
            ring.Shown->MaxSize = scale;
}

void BuildingWithRadiusController::OnBaseViewState(BaseViewState state) {
    DefaultBaseBuildingController::OnBaseViewState(state);
    if (std::find(std::begin(statesWithRings), std::end(statesWithRings), state) == std::end(statesWithRings))
        HideRadiusRings();
}

} // namespace Palvo
