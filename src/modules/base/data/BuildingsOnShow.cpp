#include "modules/base/data/BuildingsOnShow.h"

#include "api/records/base/ParcelBuilding.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"

namespace Palvo {

IBaseBuildingController* BuildingsOnShow::ControllerOf(const ParcelBuilding& building) const {
    IBaseBuildingController* controller = _baseViewer->TryGetBaseBuildingController(building.GridPos());
    const Ref<ParcelBuilding> shown = controller ? controller->ParcelBuilding() : nullptr;
    return shown && shown->BuildingId == building.BuildingId ? controller : nullptr;
}

Ref<ParcelBuilding> BuildingsOnShow::Find(const ParcelBuilding& building) {
    IBaseBuildingController* controller = ControllerOf(building);
    return controller ? controller->ParcelBuilding() : nullptr;
}

void BuildingsOnShow::Show(const Ref<ParcelBuilding>& building) {
    if (IBaseBuildingController* controller = ControllerOf(*building))
        controller->SetParcelBuilding(building);
}

} // namespace Palvo
