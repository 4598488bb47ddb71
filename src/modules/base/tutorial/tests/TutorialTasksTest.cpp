#include "modules/base/tutorial/TutorialTasks.h"

#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "modules/base/screens/tests/ScreensFixture.h"
#include "screens/Navigator.h"
#include "screens/army/InstallArmy.h"
#include "screens/speed_up/InstallSpeedUp.h"
#include "screens/speed_up/SpeedUpService.h"
#include "screens/tests/BindTravel.h"
#include "ui/toolkit/EventSoundHandler.h"

namespace Palvo {
namespace {

using Timer = InventoryItemTypeEnum;

// A newcomer with 100 wood, 1,000 gold, a speed-up of five minutes, a free builder, and a great hall that
// costs 1,000.
struct TutorialTasksTest : ScreensFixture {
    Building Hall = Make(Type::CenterTower, "hall", {14, 14}),
             Lumber = Make(Type::LumberYard, "lumber", {4, 4});

    TutorialTasksTest() {
        InstallArmy(Services);
        InstallSpeedUp(Services);
        BindTravel(Services);
        Services.BindEach<Navigator, EventSoundHandler, MapEntryIntentSignal, TutorialTasks>();
        Tutorial.IsRunning = true;
        Offer(Type::Turret, ParcelBuildingListEntryEnum::Defense, 100, {1, 2});
        Offer(Type::Mortar, ParcelBuildingListEntryEnum::Defense, 50, {0, 0, 1});
        Hall->BuildingHp = {{1, 100}, {2, 200}, {3, 300}};
        Hall->BuildCost = {{2, {Gold(1000)}}, {3, {Gold(1000)}}};
        for (const Building& building : {Hall, Lumber}) Stand(building);
        Have(100, 1000, 1);
        Load();
        Services.Resolve<BuildMenuViewModel>().SetupPossibleEntries();
        dynamic_cast<SpeedUpService&>(Services.Resolve<ISpeedUpService>()).Initialize();
    }
    static Resource Gold(int32_t amount) { return {ResourceItemTypeEnum::Gold, amount, 10000}; }
    void Have(int32_t wood, int32_t gold, uint32_t timers) {
        const auto timer = std::make_shared<InventoryItemStats>();
        timer->ItemType = Timer::SpeedupTimerUncommon;
        timer->InventoryCategory = InventoryCategoryTypeEnum::SpeedupTimers;
        timer->IsPurchasableForSingleUse = true;
        timer->Duration = TimeSpan::FromMinutes(5);
        Own({Wood(wood), Gold(gold)}, {{Timer::SpeedupTimerUncommon, timers}}, {timer});
    }
    // A building is being built or upgraded for so many seconds; 0 if it is done.
    void Work(Type type, float seconds) {
        for (const auto& [cell, building] : Base().LoadedBase()->ParcelBuildings)
            if (building->ParcelBuildingType == type) building->BuildingAvailableAt = In(seconds);
    }
    // What the player can do, each by a letter.
    std::string Possible() {
        auto& tasks = Services.Resolve<TutorialTasks>();
        const std::pair<char, Promise<bool>> answers[] = {
            {'t', tasks.CanBuildFirst(Type::Turret)}, {'m', tasks.CanBuildFirst(Type::Mortar)},
            {'u', tasks.CanUpgradeGreatHall()},       {'w', tasks.CanWaitFor(Type::LumberYard)},
            {'f', tasks.CanFinish(Type::LumberYard)}, {'r', tasks.CanFinishTraining(In(240))},
            {'W', tasks.CanWaitFor(Type::Barrack)},   {'F', tasks.CanFinish(Type::Barrack)},
        };
        std::string letters;
        for (const auto& [letter, answer] : answers)
            if (answer.Value()) letters += letter;
        return letters;
    }
};

TEST_F(TutorialTasksTest, NeedWhatTheyCostAndABuilder) {
    EXPECT_EQ(Possible(), "tuwfr");
    Have(99, 999, 0);
    EXPECT_EQ(Possible(), "wf");
    Have(100, 1000, 1);
    const std::pair<float, const char*> works[] = {{50, "tuwfr"}, {240, "fr"}, {7200, "r"}};
    for (const auto& [seconds, possible] : works) {
        Work(Type::LumberYard, seconds);
        EXPECT_EQ(Possible(), possible) << seconds;
    }
}

TEST_F(TutorialTasksTest, AreNotAskedForTwice) {
    Base().LoadedBase()->ParcelBuildings.Add({20, 20}, Make(Type::Turret, "turret", {20, 20}));
    Base().LoadedBase()->ParcelBuildings.At({14, 14})->BuildingLevel = 2;
    EXPECT_EQ(Possible(), "wfr");
}

} // namespace
} // namespace Palvo
