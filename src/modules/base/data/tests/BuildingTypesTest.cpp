/*
 * Checks the store of building types and services around it: joining the server's entries with the
 * drawn models, listing what a great hall level brings, deciding on the crystal hammer's
 * explanation and building the tutorial camp. Tests that need types hand them to the store first
 * and then ask a service from the same container, so setup has to come before the question.
 */
#include "api/records/inbox/Alerts.h"
#include "modules/base/contracts/BuildingModel.h"
#include "modules/base/contracts/IUpgradeProvider.h"
#include "modules/base/contracts/IUpgradedBuildingsProvider.h"
#include "modules/base/data/TutorialBarbarianBaseProvider.h"
#include "modules/base/data/tests/BaseFixture.h"
#include "modules/base/data/upgrades/CrystalHammerRequiredChecker.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {
namespace {

using testing::ElementsAre;

struct BuildingTypesTest : BaseFixture {
    using Entry = Ref<ParcelBuildingTypeEntry>;
    IBuildingTypeProvider& Kinds() { return Services.Resolve<IBuildingTypeProvider>(); }

    // Makes an entry as the server would send it. greatHallLevels maps a building level to the
    // hall level it needs, and most maps a hall level to the number of such buildings allowed. The
    // hit points are 10, 20 and 30 for levels 1 to 3.
    static Entry Kind(Type type, OrderedMap<uint32_t, uint32_t> greatHallLevels = {},
                      OrderedMap<uint32_t, uint32_t> most = {}) {
        const auto entry = std::make_shared<ParcelBuildingTypeEntry>();
        entry->ParcelBuildingType = type;
        entry->BuildingListEntry = ParcelBuildingListEntryEnum::Defense;
        entry->SampleBuilding->UpgradeGHLevelRequired = std::move(greatHallLevels);
        entry->SampleBuilding->BuildingHp = {{1, 10}, {2, 20}, {3, 30}};
        entry->MaxBuildingCount = std::move(most);
        return entry;
    }
};

TEST_F(BuildingTypesTest, JoinsRulesAndModels) {
    // The document names the palettes and the models that are drawn. Tree is drawn too, yet yields
    // no entry in the result.
    Bundles.Bundles["Models"] = FakeBundles::Loaded(
        "models",
        {{AssetType::Document, "buildings", "json",
          R"({"palettes": {"Default": {}, "Jungle": {}}, "models": {"Turret": {}, "Tree": {}, "Lab": {}}})"}});
    const Entry lair = Kind(Type::Lair), turret = Kind(Type::Turret);
    // The lair is passed twice and must come back once. The result holds the drawn types Turret
    // and Lab, then the lair, which has no model.
    const auto kinds = Kinds().InitializeBuildingTypes(nullptr, {lair, turret, lair}).Value();
    ASSERT_EQ(kinds.size(), 3u);
    EXPECT_EQ(kinds, Kinds().BuildingTypes());
    EXPECT_EQ(kinds[0]->SampleBuilding, turret->SampleBuilding);
    EXPECT_EQ(kinds[0]->RetrieveBuildingModel(2, BuildingSkinEnum::Jungle)->Name(), "Turret_2_Jungle");
    // Alpha is not among the palettes, so the name falls back to Default, while level 9 is kept
    // although the sample has hit points only up to 3.
    EXPECT_EQ(kinds[0]->RetrieveBuildingModel(9, BuildingSkinEnum::Alpha)->Name(), "Turret_9_Default");
    EXPECT_EQ(kinds[1]->ParcelBuildingType, Type::Lab); // of which the server has said nothing
    EXPECT_EQ(kinds[1]->RetrieveBuildingModel(4, BuildingSkinEnum::Default)->Name(), "Lab_4_Default");
    EXPECT_EQ(kinds[1]->BuildingListEntry, ParcelBuildingListEntryEnum::None);
    EXPECT_EQ(kinds[2], lair); // which nobody has drawn
    EXPECT_EQ(lair->RetrieveBuildingModel(3, BuildingSkinEnum::Jungle)->Name(), "Cube");

    // A bundle without the document makes the call fail, and the three types of the earlier call
    // must survive that.
    Bundles.Bundles["Models"] = FakeBundles::Loaded("models", {});
    EXPECT_TRUE(Kinds().InitializeBuildingTypes(nullptr, {}).IsRejected());
    EXPECT_EQ(Kinds().BuildingTypes().size(), 3u);
}

TEST_F(BuildingTypesTest, TellsWhatTheGreatHallBrings) {
    const Building hall = Make(Type::CenterTower, "hall", {14, 14}, 3, 5);
    for (uint32_t level = 1; level <= 5; ++level) hall->BuildWaitTime.Set(level, {});
    Stand(hall);
    Load();
    // The hall stands at level 5, and the maps differ between 5 and 6. Mortar needs hall 6 for its
    // first level, Turret may grow from 2 to 3, House has no entry before 6, and Wall stays at 9.
    Kinds().SetBuildingTypes({Kind(Type::Mortar, {{1, 6}}, {{5, 0}, {6, 1}}),
                              Kind(Type::Turret, {{2, 5}, {3, 6}}, {{5, 2}, {6, 3}}),
                              Kind(Type::House, {}, {{6, 4}}), Kind(Type::Wall, {{1, 1}}, {{5, 9}, {6, 9}})});
    const auto unlocked = [this](int32_t ahead) {
        std::string all;
        for (const UnlockedUpgradeBuilding& each :
             Services.Resolve<IUpgradedBuildingsProvider>().SetUnlockedBuildings(ahead))
            all += ToString(each.BuildingType->ParcelBuildingType) +
                   (each.IsNewBuilding       ? " is new, "
                    : each.IsBuildingUpgrade ? " to level " + std::to_string(each.BuildingLevel) + ", "
                                             : " +" + std::to_string(each.AdditionalBuildings) + ", ");
        return all;
    };
    // One level ahead, Turret reaches level 3 and goes from 2 to 3 allowed, hence +1. House goes
    // from no entry to 4, hence +4. Wall has 9 before and after, so it is left out.
    EXPECT_EQ(unlocked(1), "Mortar is new, Turret to level 3, Turret +1, House +4, ");
    EXPECT_EQ(unlocked(2), unlocked(1)); // the hall ends at 5
    // With nothing ahead, the hall's own level 5 is compared with level 4. The maps have no entry
    // for 4, which counts as zero, so Turret gets +2 and Wall +9.
    EXPECT_EQ(unlocked(0), "Turret to level 2, Turret +2, Wall +9, ");
}

TEST_F(BuildingTypesTest, ExplainsTheCrystalHammerOnce) {
    auto& checker = Services.Resolve<CrystalHammerRequiredChecker>();
    // No building has been chosen yet, which is rejected with a different message from a chosen
    // building that needs no hammer.
    EXPECT_THAT(Complaint(checker.CheckMiniTutorialAlert()), testing::HasSubstr("null"));
    const Building lab = Make(Type::Lab, "lab", {1, 1});
    Services.Resolve<IUpgradeProvider>().SetBuildingToUpgrade(lab);
    EXPECT_THAT(Complaint(checker.CheckMiniTutorialAlert()), testing::HasSubstr("try get failed"));
    InventoryItem hammer;
    hammer.ItemType = InventoryItemTypeEnum::CrystalHammer;
    // The lab is at level 1, and requirements are looked up under the next level, so the hammer
    // has to stand under 2.
    lab->RequiredItems = {{2, {hammer}}};
    // With no alerts the count is 0, so the check now resolves to false instead of being rejected.
    Services.Resolve<IAlertIconService>().Setup({});
    EXPECT_FALSE(checker.CheckMiniTutorialAlert().Value());
}

TEST_F(BuildingTypesTest, BuildsACampForTheTutorial) {
    auto& camp = Services.Resolve<TutorialBarbarianBaseProvider>();
    int loads = 0;
    camp.OnBaseLoaded.Subscribe(nullptr, [&] { ++loads; });
    Ref<IBase> base = camp.InitializeBase().Value();
    // No types are known at this point, so the camp has to bring its own numbers, such as the 433
    // hit points of its hall.
    ASSERT_EQ(base->ParcelBuildings.Count(), 2u);
    EXPECT_EQ(base->ParcelBuildings.At({14, 14})->BuildingHp.At(1), 433u);
    EXPECT_EQ(base->ParcelBuildings.At({12, 15})->BuildingSize, 2u);

    const Entry hall = Kind(Type::CenterTower);
    hall->SampleBuilding->StorageItems = {{1, {{ResourceItemTypeEnum::Gold, 5}}}};
    Kinds().SetBuildingTypes({hall});
    base = camp.InitializeBase().Value();
    // Once the hall's type is known, its sample replaces the camp's number: 10 hit points at level
    // 1 instead of 433. The building at {12, 15} takes over the storage of the hall but has 400
    // hit points of its own.
    EXPECT_EQ(base->ParcelBuildings.At({14, 14})->BuildingHp.At(1), 10u);
    EXPECT_EQ(base->ParcelBuildings.At({12, 15})->StorageItems.Count(), 1u); // those of the hall
    EXPECT_EQ(base->ParcelBuildings.At({12, 15})->BuildingHp.At(1), 400u);
    EXPECT_EQ(loads, 2);
    // Upgrading answers with the base that is already there, even for null, whereas adding a
    // building is refused.
    EXPECT_EQ(camp.UpgradeBuilding(nullptr).Value(), base);
    EXPECT_TRUE(camp.AddNewBuilding(nullptr).IsRejected());
}

} // namespace
} // namespace Palvo
