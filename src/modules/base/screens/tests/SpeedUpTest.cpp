#include "foundation/contracts/GameState.h"
#include "modules/base/screens/tests/ScreensFixture.h"
#include "screens/Navigator.h"
#include "screens/army/BarracksRecruitingQueueViewModel.h"
#include "screens/army/InstallArmy.h"
#include "screens/speed_up/ApplySpeedUpTimerViewModel.h"
#include "screens/speed_up/InstallSpeedUp.h"
#include "screens/speed_up/SpeedUpService.h"
#include "screens/tests/BindTravel.h"
#include "stores/army/IArmyProvider.h"
#include "ui/ErrorNotices.h"
#include "ui/toolkit/EventSoundHandler.h"

namespace Palvo {
namespace {

using Timer = InventoryItemTypeEnum;
using testing::HasSubstr;

struct SpeedUpTest : ScreensFixture, IScreenHost {
    Building House = Make(Type::House, "house", {1, 1});
    ISpeedUpService::Answer Answer;
    std::vector<ApplyInventoryItemArgs> Sent;

    SpeedUpTest() {
        InstallArmy(Services);
        InstallSpeedUp(Services);
        BindTravel(Services);
        Services.BindEach<Navigator, ErrorNotices, EventSoundHandler, MapEntryIntentSignal>();
        Services.Resolve<Navigator>().Add(*this);
        Stand(House);
        Viewer.AddBuilding(House);
        House->BuildingAvailableAt = In(600);
        Load();
        House->BuildingStartAt = In(-60);
        House->BuildingAvailableAt = In(540);
        Stock(1);
        dynamic_cast<SpeedUpService&>(Speeder()).Initialize();
        Services.Resolve<IArmyProvider>().Setup(std::make_shared<Army>());
        Services.Resolve<GameStateSignal>().SetCurrentState(GameState::BaseView);
        Api.Inventory.Post = [this](const ApplyInventoryItemArgs& args) {
            Sent.push_back(args);
            return Answer;
        };
    }
    GameState Module() const override { return GameState::BaseView; }
    bool Open(std::string_view screen) override {
        return StateSignal().Fire(*Parse<BaseViewState>(screen)), true;
    }
    void GoBack() override { States += "back "; }
    void GoHome() override { States += "home "; }
    std::string CurrentScreen() const override { return "ApplySpeedUpTimer"; }
    ISpeedUpService& Speeder() { return Services.Resolve<ISpeedUpService>(); }
    // Ten runes, and items of one and of fifteen minutes.
    void Stock(uint32_t rareTimers) {
        std::vector<Ref<InventoryItemStats>> stats;
        for (const auto& [type, minutes, runes] :
             {std::tuple(Timer::SpeedupTimerRare, 15, 50), {Timer::SpeedupTimerCommon, 1, 10}}) {
            const auto& item = stats.emplace_back(std::make_shared<InventoryItemStats>());
            item->ItemType = type;
            item->Duration = TimeSpan::FromMinutes(minutes);
            item->InventoryCategory = InventoryCategoryTypeEnum::SpeedupTimers;
            item->IsPurchasableForSingleUse = true;
            item->SingleUseCost = {{ResourceItemTypeEnum::Rune, runes}};
        }
        Own({{ResourceItemTypeEnum::Rune, 10, 1000}},
            {{Timer::SpeedupTimerRare, rareTimers}, {Timer::SpeedupTimerCommon, 2}}, stats);
    }
    double MinutesLeft() const { return (House->BuildingAvailableAt - Time.Utc).TotalMinutes(); }
    void Accept(AppliedInventoryItem applied = {}) {
        std::exchange(Answer, {}).Resolve(std::make_shared<AppliedInventoryItem>(std::move(applied)));
    }
};

TEST_F(SpeedUpTest, TakesTimeOffAtOnceAndBackWhenItIsRefused) {
    const auto first = Speeder().SpeedUpBuildingUpgrade(false, House, Timer::SpeedupTimerCommon);
    EXPECT_EQ(MinutesLeft(), 8);
    EXPECT_EQ(Sent.at(0).ParcelBuildingId, "house");
    EXPECT_TRUE(IsStillUnderWay(Speeder().SpeedUpRecruitment(false, Timer::SpeedupTimerCommon).Failure()));
    std::exchange(Answer, {}).Reject(Error("No"));
    EXPECT_EQ(MinutesLeft(), 9);
    EXPECT_EQ(Complaint(first), "No");

    // One that finishes it leads back to the base, once it is certain.
    Services.Resolve<ApplySpeedUpTimerViewModel>().SetupBuildingUpgradeSpeedup(House);
    const auto second = Speeder().SpeedUpBuildingUpgrade(false, House, Timer::SpeedupTimerRare);
    AppliedInventoryItem applied;
    applied.UpdatedParcelBuilding = Copy(House);
    States.clear();
    Pass(1);
    EXPECT_EQ(States, "");
    Accept(applied);
    EXPECT_TRUE(second.IsResolved());
    Pass(1);
    EXPECT_EQ(States, "home ");
    EXPECT_TRUE(Base().LoadedBase()->ParcelBuildings.At({1, 1})->IsDoneBuilding());
}

TEST_F(SpeedUpTest, GoesHomeWhenTheBuildingIsFinishedByItself) {
    auto& screen = Services.Resolve<ApplySpeedUpTimerViewModel>();
    for (const Type type : {Type::House, Type::CenterTower}) { // of which the latter is celebrated
        House->ParcelBuildingType = type;
        House->BuildingAvailableAt = In(60);
        screen.SetupBuildingUpgradeSpeedup(House);
        States.clear();
        Pass(59);
        EXPECT_EQ(States, "");
        Pass(2);
        EXPECT_EQ(States, type == Type::House ? "home " : "");
    }
}

TEST_F(SpeedUpTest, AsksTheBaseWhenNoAnswerComes) {
    Api.Inventory.Get = [] { return Promise<Ref<InventoryRetrieve>>(); };
    const Building known = Copy(House);
    ServerBase.ParcelBuildings = {{known->GridPos(), known}};
    const auto speedUp = [this] {
        Stock(1);
        Name("home");
        const auto answer = Speeder().SpeedUpBuildingUpgrade(false, House, Timer::SpeedupTimerCommon);
        Name("theirs", false); // the player is on the way to a visit
        Asked.clear();
        std::exchange(Answer, {}).Reject(HTTPErrorException(0, "No answer"));
        EXPECT_EQ(Asked, "base:home@5/7 ");
        return Complaint(answer);
    };
    EXPECT_EQ(speedUp(), "No answer");
    EXPECT_EQ(MinutesLeft(), 9);
    known->BuildingAvailableAt = In(480);
    EXPECT_EQ(speedUp(), "resolved");
    EXPECT_EQ(Base().LoadedBase()->ParcelBuildings.At({1, 1})->BuildingAvailableAt, In(480));
}

TEST_F(SpeedUpTest, OffersTheShopToWhoLacksRunes) {
    EXPECT_EQ(Complaint(Speeder().SpeedUpBuildingUpgrade(true, House, Timer::SpeedupTimerRare)),
              "Cannot afford item");
    EXPECT_EQ(Dialogs.LastTitle, "Not enough runes!");
    States.clear();
    Dialogs.Decided.Resolve(true);
    EXPECT_EQ(States, "InAppPurchaseShop ");
    EXPECT_EQ(Sent.size(), 0u);
    EXPECT_EQ(MinutesLeft(), 9);
    Speeder().SpeedUpBuildingUpgrade(true, House, Timer::SpeedupTimerCommon);
    EXPECT_TRUE(Sent.at(0).IsPurchasingSingleUse);
}

// The barracks of the tutorial show the recruits as soldiers before.
TEST_F(SpeedUpTest, FetchesTheArmyAfterAnyFailure) {
    int fetches = 0;
    Api.Inventory.Get = [&] {
        return ++fetches, Promise<Ref<InventoryRetrieve>>::Rejected(Error("offline"));
    };
    const auto answer = Speeder().SpeedUpRecruitment(true, Timer::SpeedupTimerRare);
    Pass(1);
    EXPECT_EQ(Complaint(answer), "Cannot afford item");
    EXPECT_EQ(fetches, 1);
}

TEST_F(SpeedUpTest, LetsWhoIsSentHomeLeaveBeforeTheOthersAreReady) {
    const Promise<Ref<Army>> left;
    Api.Army.Troops.Delete = [left](const std::string&) { return left; };
    Services.Resolve<IArmyProvider>().RemoveRecruitingBarrackUnit("axeman");
    const auto answer = Speeder().SpeedUpRecruitment(false, Timer::SpeedupTimerCommon);
    Pass(1);
    EXPECT_EQ(Sent.size(), 0u);
    const auto others = [this](double seconds) {
        const BarrackUnit archer{TroopTypeEnum::Archer, In(seconds), DateTime(), "archer"};
        return std::make_shared<Army>(Army{{}, {std::make_shared<BarrackUnit>(archer)}});
    };
    left.Resolve(others(600));
    Pass(1);
    EXPECT_EQ(Sent.size(), 1u);

    // The timer has served them, also if its answer is lost.
    Api.Inventory.Get = [&] {
        InventoryRetrieve inventory;
        inventory.Army = others(500);
        return Answered(inventory);
    };
    std::exchange(Answer, {}).Reject(HTTPErrorException(0, "No answer"));
    EXPECT_EQ(Complaint(answer), "resolved");
}

TEST_F(SpeedUpTest, ReturnsToTheBarracksWhenAllTroopsAreReady) {
    auto& recruits = Services.Resolve<BarracksRecruitingQueueViewModel>();
    Services.Resolve<ApplySpeedUpTimerViewModel>().SetupRecruitmentSpeedup();
    States.clear();
    Pass(1); // they are on their way to the page
    recruits.SetUnits({std::make_shared<BarrackUnit>(BarrackUnit{TroopTypeEnum::Axeman, In(600)})});
    Speeder().SpeedUpRecruitment(false, Timer::SpeedupTimerCommon);
    Pass(1);
    recruits.SetUnits({});
    Pass(1);
    EXPECT_EQ(States, ""); // the server may still refuse it
    Accept();
    Pass(1);
    EXPECT_EQ(States, "back ");
}

TEST_F(SpeedUpTest, ListsWhatThePlayerOwnsBeforeWhatIsForSale) {
    auto& screen = Services.Resolve<ApplySpeedUpTimerViewModel>();
    screen.SetupBuildingUpgradeSpeedup(House);
    const auto listed = [&screen] {
        std::string rows;
        for (const auto& row : screen.SpeedUpTimers()) {
            const auto* owned = dynamic_cast<SpeedUpTimerListItemViewModel*>(row.get());
            rows += row->GetTimeText().toStdString() +
                    (owned ? " x" + std::to_string(owned->GetOwnedAmount()) : "") + "; ";
        }
        return rows;
    };
    EXPECT_EQ(listed(), "1 minute x2; 15 minutes x1; 1 minute; 15 minutes; ");
    EXPECT_FLOAT_EQ(screen.GetSpeedUpTimerMeterSubViewModel()->GetPercentageComplete(), 0.1f);
    EXPECT_EQ(ViewFaults(screen), "");

    auto& last = dynamic_cast<SpeedUpTimerListItemViewModel&>(screen.SpeedUpTimers()[1]);
    last.OnUseButtonClicked();
    EXPECT_EQ(listed(), "1 minute x2; 15 minutes x0; 1 minute; 15 minutes; ");
    std::exchange(Answer, {}).Reject(HTTPErrorException(0, "No answer"));
    EXPECT_EQ(listed(), "1 minute x2; 15 minutes x1; 1 minute; 15 minutes; ");
    EXPECT_EQ(Dialogs.LastMessage, "This could not be saved. Please try again.");
    Stock(2); // the server tells of more than its answers did
    EXPECT_EQ(listed(), "1 minute x2; 15 minutes x2; 1 minute; 15 minutes; ");
    Stock(1);
    last.OnUseButtonClicked();
    Stock(0);
    Accept({.UpdatedParcelBuilding = House});
    EXPECT_EQ(listed(), "1 minute x2; 1 minute; 15 minutes; ");
    // Time taken off counts as time that has passed, also when the screen is opened again.
    screen.SetupBuildingUpgradeSpeedup(House);
    EXPECT_FLOAT_EQ(screen.GetSpeedUpTimerMeterSubViewModel()->GetPercentageComplete(), 1.6f);

    States.clear();
    screen.OnExitButtonPressed();
    EXPECT_EQ(States, "back ");
    screen.SetupRecruitmentSpeedup();
    EXPECT_EQ(ViewFaults(screen), "");
}

} // namespace
} // namespace Palvo
