/*
 * Makes up a small enemy camp in memory: one center tower and one turret, both in the barbarian
 * skin at level 1. InitializeBase takes the figures from the sample buildings of the building
 * types where these are filled in, and from built-in numbers otherwise. It then stores the camp
 * and tells the listeners of OnBaseLoaded. Adding a building and applying runes are refused
 * through rejected promises.
 */
#include "modules/base/data/TutorialBarbarianBaseProvider.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Errors.h"
#include "stores/Lists.h"
#include "stores/base/IBuildingTypeProvider.h"

namespace Palvo {
namespace {

// The figures of a kind, if the server has sent them.
Ref<ParcelBuilding> SampleOf(const IBuildingTypeProvider::Entries& kinds, ParcelBuildingTypeEnum type) {
    const auto* kind = FindBy(kinds, &ParcelBuildingTypeEntry::ParcelBuildingType, type);
    // A sample without hit points counts as not sent, so callers test for null alone and then take
    // all figures from the sample.
    return kind && !(*kind)->SampleBuilding->BuildingHp.IsEmpty() ? (*kind)->SampleBuilding : nullptr;
}

// Takes the building by value, so the type, skin and level set here never reach a sample. The cell
// is written twice, into the building and as its key in the camp, and the two must agree.
void Place(IBase& camp, ParcelBuildingTypeEnum type, Vector2 cell, ParcelBuilding building) {
    building.ParcelBuildingType = type;
    building.ParcelBuildingSkin = BuildingSkinEnum::Barbarian;
    building.BuildingLevel = 1;
    building.SetGridPos(cell);
    camp.ParcelBuildings.Add(cell, std::make_shared<ParcelBuilding>(std::move(building)));
}

} // namespace

Ref<BaseInfo> TutorialBarbarianBaseProvider::LoadedBaseInfo() {
    // Each call makes a new object, so a change that one caller makes to it is not seen by the
    // next.
    const auto info = std::make_shared<BaseInfo>();
    info->TileX = 1;
    info->TileY = 2;
    info->ParcelID = 3;
    info->BaseID = "barbarian";
    info->EntryIntent = EntryIntentEnum::EnemyBaseView;
    return info;
}

Promise<Ref<IBase>> TutorialBarbarianBaseProvider::InitializeBase() {
    const IBuildingTypeProvider::Entries& kinds = _buildingTypeProvider.BuildingTypes();
    const auto camp = std::make_shared<ParcelBase>();
    camp->ParcelBuildingTypeEntries = kinds;

    const Ref<ParcelBuilding> hallSample = SampleOf(kinds, ParcelBuildingTypeEnum::CenterTower);
    ParcelBuilding hall;
    hall.BuildingSize = hallSample ? hallSample->BuildingSize : 4;
    // One row is enough for the built-in tables, because Place sets the building to level 1: a
    // lookup there finds 433 hit points.
    hall.BuildingHp = hallSample ? hallSample->BuildingHp : ByLevel<uint32_t>{{1, 433}};
    const std::vector<Resource> loot = {
        {ResourceItemTypeEnum::Gold}, {ResourceItemTypeEnum::Wood}, {ResourceItemTypeEnum::Stone}};
    hall.StorageItems = hallSample ? hallSample->StorageItems : ByLevel<std::vector<Resource>>{{1, loot}};

    const Ref<ParcelBuilding> turretSample = SampleOf(kinds, ParcelBuildingTypeEnum::Turret);
    ParcelBuilding turret;
    // Without a hall sample the turret's storage stays as constructed; the built-in loot goes to
    // the hall alone.
    if (hallSample) turret.StorageItems = hallSample->StorageItems; // it holds loot as well
    // The turret's size, hit points and defense figures come from one source, either all from the
    // sample or all built in.
    if (turretSample) {
        turret.BuildingSize = turretSample->BuildingSize;
        turret.BuildingHp = turretSample->BuildingHp;
        turret.DefenseDamageDelay = turretSample->DefenseDamageDelay;
        turret.DefenseDamageFrequency = turretSample->DefenseDamageFrequency;
        turret.DefenseDamageValue = turretSample->DefenseDamageValue;
        turret.DefenseTargetRange = turretSample->DefenseTargetRange;
    } else {
        turret.BuildingSize = 2;
        turret.BuildingHp = {{1, 400}};
        turret.DefenseDamageDelay = {{1, 1.f}};
        turret.DefenseDamageFrequency = {{1, TimeSpan::FromSeconds(1)}};
        turret.DefenseDamageValue = {{1, 10}};
        turret.DefenseTargetRange = {{1, 5.f}};
    }
    Place(*camp, ParcelBuildingTypeEnum::CenterTower, {14, 14}, std::move(hall));
    Place(*camp, ParcelBuildingTypeEnum::Turret, {12, 15}, std::move(turret));
    // Must be stored before the event is raised, since a listener may ask for LoadedBase() at
    // once, as the recount in ConstructionService does.
    _loadedBase = camp;
    OnBaseLoaded.Raise();
    return Camp();
}

Promise<Ref<IBase>> TutorialBarbarianBaseProvider::AddNewBuilding(const Ref<ParcelBuilding>&) {
    return Promise<Ref<IBase>>::Rejected(
        Error("Attempting to add new building to a tutorial barbarian base"));
}

Promise<Ref<ParcelBuilding>> TutorialBarbarianBaseProvider::ApplyRunes(const Ref<ParcelBuilding>&) {
    return Promise<Ref<ParcelBuilding>>::Rejected(
        Error("Attempting to apply runes to a tutorial barbarian base"));
}

Promise<Ref<ParcelBuilding>>
TutorialBarbarianBaseProvider::UpdateBuildingInfo(const ParcelBuildingUpdateInfo& info) {
    // Hands back the building it was given; the stored camp is not changed.
    return Promise<Ref<ParcelBuilding>>::Resolved(info.UpdatedParcelBuilding);
}

} // namespace Palvo
