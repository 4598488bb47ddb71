#include "modules/base/buildings/BaseBuildingControllerFactory.h"

#include "api/records/base/ParcelBuilding.h"
#include "engine/scene/Scene.h"
#include "modules/base/BuildingKinds.h"
#include "modules/base/contracts/IBaseViewer.h"

namespace Palvo {

IBaseBuildingController& BaseBuildingControllerFactory::Create(const Ref<ParcelBuilding>& parcelBuilding) {
    SceneObject* parent = _baseViewer.Ground();
    if (parent && parent->Child("BuildingParent")) parent = parent->Child("BuildingParent");
    if (!parent) parent = &_scene.Add("BuildingParent");
    const ParcelBuildingTypeEnum kind = parcelBuilding->ParcelBuildingType;
    return KindOf(kind).AddController(parent->AddChild(ToString(kind)), _container, parcelBuilding);
}

} // namespace Palvo
