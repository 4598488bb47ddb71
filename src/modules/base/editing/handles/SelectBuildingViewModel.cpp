#include "modules/base/editing/handles/SelectBuildingViewModel.h"

#include "engine/scene/SceneObject.h"

namespace Palvo {

void SelectBuildingViewModel::ShowOver(SceneObject& building, ParcelBuildingTypeEnum type, int level) {
    Object().SetPosition(building.Position() + QVector3D(0, 20, 0));
    SetBuildingName(type);
    SetBuildingLevel(level);
    SetIsActive(true);
}

} // namespace Palvo

#include "moc_SelectBuildingViewModel.cpp"
