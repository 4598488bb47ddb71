#include "api/records/army/Army.h"
#include "api/records/player/Player.h"
#include "foundation/contracts/ISettings.h"
#include "modules/base/contracts/IUpgradeProvider.h"
#include "modules/base/screens/level_up/GreatHallLevelUpScreenViewModel.h"
#include "modules/base/screens/tests/ScreensFixture.h"
#include "modules/base/screens/upgrade/CrystalHammerNeededTutorialViewModel.h"
#include "modules/base/screens/upgrade/UpgradeViewModel.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/ILabResearchService.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

using testing::ElementsAre;

struct UpgradeTest : ScreensFixture {
    UpgradeViewModel& Screen = Services.Resolve<UpgradeViewModel>();
    IUpgradeProvider& Provider = Services.Resolve<IUpgradeProvider>();
    Building Turret = Grown(Type::Turret, "turret", {1, 1}, 3);
    std::vector<Building> Walls{Grown(Type::Wall, "w0", {10, 10}, 2), Grown(Type::Wall, "w1", {10, 11}, 2),
                                Grown(Type::Wall, "w2", {10, 12}, 2)};
    Promise<Update> Answer; // to an upgrade
    int Requests = 0;

    UpgradeTest() {
        Stand(Turret);
        for (const Building& wall : Walls) Stand(wall);
        for (const auto& [cell, building] : ServerBase.ParcelBuildings) Viewer.AddBuilding(building);
        Own({Wood(10000)}, {Hammers(3)});
        SetGreatHall(9);
        Api.Base.Put.Of<0>() = [this](const std::string&, const ParcelBuildingUpdateProtoRequest&) {
            return ++Requests, Answer;
        };
        Load();
        for (auto& [cell, building] : ServerBase.ParcelBuildings) building = Copy(building);
    }
    static InventoryItem Hammers(uint32_t count) { return {InventoryItemTypeEnum::CrystalHammer, count}; }
    // Ten levels; each costs a hundred wood and a hammer.
    static Building Grown(Type type, const std::string& id, GridPosition cell, uint32_t level) {
        const Building building = Make(type, id, cell, 1, level);
        for (uint32_t i = 1; i <= 10; ++i) {
            building->BuildingHp.Add(i, i == 10 ? 1500 : 100 * i);
            building->BuildCost.Add(i, {Wood(100)});
            building->RequiredItems.Add(i, {Hammers(1)});
            building->BuildWaitTime.Add(i, TimeSpan::FromMinutes(i));
            building->UpgradeGHLevelRequired.Add(i, i);
            building->DefenseTargetRange.Add(i, 7.9f);
            building->DefenseDamageValue.Add(i, 5000 * i);
        }
        return building;
    }
    void Choose(const Building& building, bool isUpgrading = true) {
        Screen.SetIsUpgrading(isUpgrading);
        Provider.SetBuildingToUpgrade(building);
        Provider.Setup();
    }
    // Refusals and questions, or the state that follows an upgrade.
    std::string Press() {
        States.clear();
        Dialogs.LastMessage.clear();
        Screen.OnUpgradePressed();
        return Dialogs.LastMessage + States;
    }
    std::vector<std::string> Stats() {
        std::vector<std::string> stats;
        for (const auto& row : Screen.UpgradeStatsList()) stats.push_back(row->GetStatString().toStdString());
        return stats;
    }
    // "type:required" of each row
    std::string Price() {
        std::string price;
        for (const auto& row : Screen.UpgradeRequirementsList())
            price += std::to_string(row->GetResourceType()) + ":" + std::to_string(row->GetRequiredAmount()) +
                     (row->GetMeetsRequirement() ? " " : "! ");
        return price;
    }
};

TEST_F(UpgradeTest, ShowsWhatTheNextLevelBrings) {
    Choose(Turret, false);
    EXPECT_THAT(Stats(), ElementsAre("Hit Points: 300", "Damage: 15k"));
    EXPECT_EQ(Screen.GetTimeToBuild(), 180);
    EXPECT_EQ(Screen.GetLevelToShow(), 3);
    Choose(Turret);
    EXPECT_THAT(Stats(), ElementsAre("Hit Points: 300+100", "Damage: 15k+5,000"));
    EXPECT_EQ(Screen.GetTimeToBuild(), 240);
    EXPECT_EQ(Screen.GetNextLevelText(), "UPGRADE TO <color=#F4BD27>LEVEL 4</color>");
    EXPECT_FLOAT_EQ(Screen.UpgradeStatsList()[0].GetNextStatPercentFull(), 400 / 1500.f);
    EXPECT_EQ(Screen.DefenseDetailsList()[0].GetTileRange(), "1 tiles");
    EXPECT_EQ(ViewFaults(Screen), "");

    const Building built = Grown(Type::House, "house", {5, 5}, 4);
    built->BuildingAvailableAt = In(60); // on its way to level 4
    Choose(built, false);
    EXPECT_THAT(Stats(), ElementsAre("Hit Points: 300"));
    EXPECT_FALSE(Screen.GetCanPressUpgradeButton());
    Pass(61);
    EXPECT_THAT(Stats(), ElementsAre("Hit Points: 400"));
    EXPECT_EQ(Screen.GetLevelToShow(), 4);
}

TEST_F(UpgradeTest, TellsWhyNothingWasBuilt) {
    Declare<ErrorNotices>();
    Texts.Texts = {{"ErrorTypeEnum.5010", "All builders are busy!"}};
    Choose(Turret);
    Press();
    Answer.Reject(ApiResponseException(ErrorTypeEnum(5010)));
    EXPECT_EQ(Dialogs.LastMessage, "All builders are busy!");
}

TEST_F(UpgradeTest, OpensTheButtonWhenThePlayerCanPay) {
    Own({Wood(99)}, {Hammers(3)});
    Choose(Turret);
    EXPECT_EQ(Price(), "2:100! 51:1 ");
    EXPECT_EQ(Press(), "Not enough resources to upgrade!");
    Own({Wood(100)}, {Hammers(3)});
    EXPECT_EQ(Price(), "2:100 51:1 ");
    EXPECT_TRUE(Screen.GetCanPressUpgradeButton());

    Choose(Grown(Type::House, "tall", {5, 5}, 9));
    EXPECT_EQ(Press(), "Upgrade your Great Hall to level 10!");
    Choose(Grown(Type::House, "top", {5, 5}, 10));
    EXPECT_TRUE(Screen.GetIsMaxLevel());
    EXPECT_FALSE(Screen.GetCanPressUpgradeButton());
}

TEST_F(UpgradeTest, StartsOneUpgradeAtATime) {
    const Building upgraded = Copy(Turret);
    upgraded->BuildingLevel = 4;
    upgraded->BuildingAvailableAt = In(2);
    Choose(Turret);
    EXPECT_EQ(Press(), "PlayerBaseView ");
    EXPECT_TRUE(Turret->IsUpgrading()); // before the answer
    EXPECT_EQ(Press(), "The builders are still at work here!");
    EXPECT_EQ(Requests, 1);
    Answer.Resolve(Updated(upgraded));
    EXPECT_EQ(Provider.BuildingToUpgrade()->BuildingLevel, 4u);
    EXPECT_THAT(SoundService.Played, ElementsAre("ConstructionSounds"));
    Pass(2.1f);
    EXPECT_TRUE(Screen.GetCanPressUpgradeButton());
    EXPECT_EQ(Screen.GetCurrentLevel(), 4); // at the price of the next one
}

TEST_F(UpgradeTest, DoesNotDisturbABuildingAtWork) {
    const auto recruit = std::make_shared<BarrackUnit>();
    recruit->AvailableAfter = In(60);
    Army army;
    army.TrainingTroopUnits = {recruit};
    Services.Resolve<IArmyProvider>().Setup(std::make_shared<Army>(army));
    PlayerResearchInfo research;
    research.CurrentResearchStat = std::make_shared<ResearchStat>();
    research.CurrentResearchStat->AvailableAt = In(60);
    Services.Resolve<ILabResearchService>().Setup(research);

    const std::pair<Type, const char*> refusals[] = {
        {Type::Barrack, "Cannot upgrade barracks while recruiting troops!"},
        {Type::Lab, "Research in progress! You must wait for the Charmorist to finish researching before "
                    "upgrading the Charmory."},
        {Type::Lair, "Cannot Upgrade Lair until Pet has been summoned!"}};
    for (const auto& [type, refusal] : refusals) {
        Choose(Grown(type, "busy", {5, 5}, 2));
        EXPECT_EQ(Press(), refusal);
    }

    const Building tower = Grown(Type::Bonfire, "tower", {5, 5}, 2);
    tower->SpecialDefenseEndAt = In(121);
    Choose(tower);
    Press();
    EXPECT_EQ(Dialogs.LastTitle, "Flame Active!");
    EXPECT_EQ(States, "");
    Dialogs.Decided.Resolve(true);
    EXPECT_EQ(States, "PlayerBaseView ");
}

TEST_F(UpgradeTest, UpgradesARowOfWallsForOnePrice) {
    BulkWallUpdateProtoRequest sent;
    Promise<Ref<BulkWallUpdate>> answer;
    Api.Base.Walls.Put = [&](const BulkWallUpdateProtoRequest& request) { return sent = request, answer; };
    Provider.Setup(Walls);
    Screen.SetIsUpgrading(true);
    Provider.Setup(); // as the state does
    EXPECT_EQ(Price(), "2:300 51:3 ");
    EXPECT_THAT(Stats(), ElementsAre("Hit Points: 200+100"));
    EXPECT_EQ(Press(), "PlayerBaseView ");
    ASSERT_EQ(sent.ExpectedTotalCost.size(), 2u);
    EXPECT_EQ(sent.ExpectedTotalCost[1].ResourceValue, 3);
    BulkWallUpdate update;
    for (const Building& wall : Walls) {
        update.ParcelBuildings.push_back(Copy(wall));
        update.ParcelBuildings.back()->BuildingLevel = 3;
    }
    answer.Resolve(std::make_shared<BulkWallUpdate>(update));
    EXPECT_EQ(Screen.GetCurrentLevel(), 3);

    // One of them is as high as the great hall allows.
    Walls[1]->BuildingLevel = 9;
    Provider.Setup(Walls);
    EXPECT_EQ(Price(), "2:200 51:2 ");
    SetGreatHall(10);
    Provider.Setup(Walls);
    EXPECT_TRUE(Screen.GetIsUpgradingAssortedMultiSelectedWalls());
    EXPECT_THAT(Stats(), ElementsAre());
    EXPECT_EQ(Complaint(Provider.Setup(std::vector<Building>())), "No buildings provider");
}

TEST_F(UpgradeTest, ComesBackFromTheSpeedUpScreen) {
    const auto keepBuilderBusy = [this] {
        const Building wall = Copy(FindBuilding(*Base().LoadedBase(), "w0"));
        wall->BuildingLevel = wall->BuildingLevel + 1;
        wall->BuildingAvailableAt = In(60);
        Base().UpdateBuildingInfo(*Updated(wall));
    };
    keepBuilderBusy();
    Choose(Turret);
    Provider.SetupBuildingToUpgrade();
    EXPECT_EQ(Provider.BuildingToUpgrade()->BuildingId, "w0");
    Provider.StartUpgradeOnPreviousBuilding(); // the player left without finishing it
    EXPECT_EQ(Requests, 0);
    Provider.Setup();
    EXPECT_EQ(Provider.BuildingToUpgrade(), Turret);

    Provider.SetupBuildingToUpgrade();
    Pass(61);
    Provider.StartUpgradeOnPreviousBuilding();
    EXPECT_EQ(Requests, 1);
    EXPECT_EQ(Provider.BuildingToUpgrade(), Turret);

    // When it has been upgraded meanwhile, nobody has chosen the level after that.
    keepBuilderBusy();
    Provider.SetupBuildingToUpgrade();
    Turret = Copy(Turret);
    Turret->BuildingLevel = 4;
    Answer.Resolve(Updated(Turret));
    Pass(61);
    Provider.StartUpgradeOnPreviousBuilding();
    EXPECT_EQ(Requests, 1);

    // So does a row of walls.
    int rows = 0;
    Api.Base.Walls.Put = [&](const BulkWallUpdateProtoRequest&) {
        return ++rows, Promise<Ref<BulkWallUpdate>>();
    };
    Screen.SetIsUpgrading(true);
    keepBuilderBusy();
    Provider.Setup(Walls);
    Provider.SetupBuildingToUpgrade();
    EXPECT_EQ(Provider.BuildingToUpgrade()->BuildingId, "w0");
    Pass(61);
    Provider.StartUpgradeOnPreviousBuilding();
    EXPECT_EQ(rows, 1);
    EXPECT_EQ(Requests, 1);
    EXPECT_EQ(Provider.BuildingToUpgrade(), nullptr);
}

TEST_F(UpgradeTest, CelebratesTheGreatHall) {
    struct : IStorage {
        int32_t Level = 0;
        int32_t GreatHallLevel() override { return Level; }
        void SetGreatHallLevel(int32_t value) override { Level = value; }
    } storage;
    Services.Bind<IStorage>().ToInstance(storage);
    Stand(Make(Type::CenterTower, "hall", {20, 20}, 3, 4));
    GreatHallLevelFanfare fanfare;
    fanfare.Level = 4;
    fanfare.TroopsUnlocked = {TroopTypeEnum::Dragon};
    fanfare.BuildingsUnlocked = {Type::Mortar};
    fanfare.BuildingUpgradesUnlocked = {Type::Turret};
    fanfare.BuildingCountsAdded = {{Type::Wall, 10}};
    ServerBase.GreatHallLevelUpFanfares = {{4, fanfare}};
    Load();
    auto& screen = Services.Resolve<GreatHallLevelUpScreenViewModel>();
    screen.Setup(BaseViewState::BuildMenu);
    EXPECT_EQ(screen.GetGreatHallLevel(), 4);
    EXPECT_EQ(storage.Level, 4);
    EXPECT_EQ(screen.UnlockedTroopList().Count(), 1u);
    ASSERT_EQ(screen.UnlockedBuildingList().Count(), 2u);
    EXPECT_EQ(screen.UnlockedBuildingList()[0].GetBuildingLevel(), 1);
    EXPECT_EQ(screen.UnlockedBuildingList()[1].GetBuildingLevel(), 4);
    EXPECT_EQ(screen.BuildingCountsAddedList()[0].GetCount(), 10);
    EXPECT_EQ(ViewFaults(screen), "");
    States.clear();
    screen.OnContinueButtonClicked();
    EXPECT_EQ(States, "BuildMenu ");
    EXPECT_EQ(ViewFaults(Services.Resolve<CrystalHammerNeededTutorialViewModel>()), "");
}

} // namespace
} // namespace Palvo
