#include "modules/base/BuildingKinds.h"

#include "modules/base/army/TrainingGroundUpgradeBubbleViewModel.h"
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
#include "modules/base/overlays/bubbles/CharmoryResearchBubbleViewModel.h"
#include "modules/base/overlays/bubbles/CitizenResourceCollectionBubbleViewModel.h"
#include "modules/base/overlays/bubbles/ResourceCollectionBubbleViewModel.h"

#include <algorithm>

namespace Palvo {
namespace {

template <class T>
IBaseBuildingController& Controller(SceneObject& object, const Container& container,
                                    const Ref<ParcelBuilding>& building) {
    return object.Add<T>(container, building);
}
template <class T> IBuildingBubble& Bubble(SceneObject& place, Container& services) {
    return place.Add<T>(services);
}

using Type = ParcelBuildingTypeEnum;
using Plain = DefaultBaseBuildingController;
using Production = ResourceProductionBuildingController;
using Collection = ResourceCollectionBubbleViewModel;

// clang-format off
const BuildingKind kinds[] = {
    {Type::CenterTower, Controller<GreatHallController>, Bubble<Collection>, "Hall", BaseViewState::TownHall},
    {Type::House, Controller<Plain>, Bubble<CitizenResourceCollectionBubbleViewModel>},
    {Type::Barrack, Controller<BarracksBuildingController>, nullptr, "Recruit", BaseViewState::Barracks},
    {Type::TrainingGround, Controller<TrainingGroundBuildingController>, Bubble<TrainingGroundUpgradeBubbleViewModel>,
        "Train", BaseViewState::TrainingGround},
    {Type::BuilderHut, Controller<BuilderHutBuildingController>},
    {Type::University, Controller<Plain>, nullptr, "Learn"},
    {Type::Lab, Controller<CharmoryBuildingController>, Bubble<CharmoryResearchBubbleViewModel>,
        "", BaseViewState::Charmory},
    {.Type = Type::EagleTemple, .AddController = Controller<EagleTempleBuildingController>, .Function = "Gift",
        .Screen = BaseViewState::EagleTemple, .TellsOfUpgrades = false},
    {Type::Lair, Controller<PetLairBuildingController>, nullptr, "Pet", BaseViewState::PetAvailable, "Recharge"},
    {Type::LumberYard, Controller<ResourceBuildingController>},
    {Type::StoneStorage, Controller<ResourceBuildingController>},
    {Type::Treasury, Controller<ResourceBuildingController>},
    {Type::LumberMill, Controller<Production>, Bubble<Collection>},
    {Type::StoneQuarry, Controller<Production>, Bubble<Collection>},
    {Type::Wall, Controller<WallController>, nullptr, "Select Row"},
    {.Type = Type::Turret, .AddController = Controller<TurretBuildingController>, .Shoots = true},
    {.Type = Type::SniperCannon, .AddController = Controller<TurretBuildingController>, .Shoots = true},
    {.Type = Type::Mortar, .AddController = Controller<BuildingWithRadiusController>, .Shoots = true},
    {.Type = Type::BarrelRocket, .AddController = Controller<BuildingWithRadiusController>, .Shoots = true},
    {Type::SentryPost, Controller<SentryPostBuildingController>},
    {Type::Bonfire, Controller<ScorchTowerBuildingController>, nullptr, "", BaseViewState::ScorchTower},
};
// clang-format on

} // namespace

const BuildingKind& KindOf(ParcelBuildingTypeEnum type) {
    static const BuildingKind plain{Type::None, Controller<Plain>};
    const auto* kind = std::ranges::find(kinds, type, &BuildingKind::Type);
    return kind == std::end(kinds) ? plain : *kind;
}

} // namespace Palvo
