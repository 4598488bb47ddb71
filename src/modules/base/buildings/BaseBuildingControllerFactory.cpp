#include "modules/base/buildings/BaseBuildingControllerFactory.h"

#include "engine/scene/Scene.h"
#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/buildings/kinds/BarracksBuildingController.h"
#include "modules/base/buildings/kinds/BuilderHutBuildingController.h"
#include "modules/base/buildings/kinds/EagleTempleBuildingController.h"
#include "modules/base/buildings/kinds/GreatHallController.h"
#include "modules/base/buildings/kinds/PetLairBuildingController.h"
#include "modules/base/buildings/kinds/ResourceBuildingController.h"
#include "modules/base/buildings/kinds/ScorchTowerBuildingController.h"
#include "modules/base/buildings/kinds/SentryPostBuildingController.h"
#include "modules/base/buildings/kinds/TrainingGroundBuildingController.h"
#include "modules/base/buildings/kinds/TurretBuildingController.h"
#include "modules/base/buildings/walls/WallController.h"
#include "modules/base/contracts/IBaseViewer.h"

namespace Palvo {
namespace {

template <class T>
IBaseBuildingController& AddTo(SceneObject& object, const Container& container,
                               const Ref<ParcelBuilding>& building) {
    return object.Add<T>(container, building);
}

using Adder = IBaseBuildingController& (*)(SceneObject&, const Container&, const Ref<ParcelBuilding>&);

Adder ControllerFor(ParcelBuildingTypeEnum kind) {
    using Kind = ParcelBuildingTypeEnum;
    switch (kind) {
    case Kind::CenterTower:
        return AddTo<GreatHallController>;
    case Kind::LumberYard:
    case Kind::StoneStorage:
    case Kind::Treasury:
        return AddTo<ResourceBuildingController>;
    case Kind::LumberMill:
    case Kind::StoneQuarry:
        return AddTo<ResourceProductionBuildingController>;
    case Kind::Barrack:
        return AddTo<BarracksBuildingController>;
    case Kind::Turret:
    case Kind::SniperCannon:
        return AddTo<TurretBuildingController>;
    case Kind::TrainingGround:
        return AddTo<TrainingGroundBuildingController>;
    case Kind::Lab:
        return AddTo<CharmoryBuildingController>;
    case Kind::SentryPost:
        return AddTo<SentryPostBuildingController>;
    case Kind::Wall:
        return AddTo<WallController>;
    case Kind::Mortar:
    case Kind::BarrelRocket:
        return AddTo<BuildingWithRadiusController>;
    case Kind::BuilderHut:
        return AddTo<BuilderHutBuildingController>;
    case Kind::EagleTemple:
        return AddTo<EagleTempleBuildingController>;
    case Kind::Bonfire:
        return AddTo<ScorchTowerBuildingController>;
    case Kind::Lair:
        return AddTo<PetLairBuildingController>;
    default:
        return AddTo<DefaultBaseBuildingController>;
    }
}

} // namespace

IBaseBuildingController& BaseBuildingControllerFactory::Create(const Ref<ParcelBuilding>& parcelBuilding) {
    SceneObject* parent = _baseViewer.Ground();
    if (parent && parent->Child("BuildingParent")) parent = parent->Child("BuildingParent");
    if (!parent) parent = &_scene.Add("BuildingParent");
    const ParcelBuildingTypeEnum kind = parcelBuilding->ParcelBuildingType;
    return ControllerFor(kind)(parent->AddChild(ToString(kind)), _container, parcelBuilding);
}

} // namespace Palvo
