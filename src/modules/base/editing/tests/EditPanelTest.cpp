#include "modules/base/editing/tests/EditingFixture.h"

#include "api/records/events/Achievements.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/shop/Ads.h"
#include "api/records/shop/Shop.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/base/editing/handles/EditCancelConfirmViewModel.h"
#include "modules/base/editing/handles/SelectBuildingViewModel.h"
#include "modules/base/editing/panel/AdBoostConfirmationViewModel.h"
#include "modules/base/editing/panel/EditBuilderPassSubscriptionButtonViewModel.h"
#include "modules/base/editing/panel/EditBuildingButtonsViewModel.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "modules/base/editing/panel/ProductionAdBoost.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ResourceProductionInfo.h"
#include "stores/events/IDailyRewardProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IAdProvider.h"
#include "stores/shop/ISubscriptionProvider.h"

#include <QVariant>

namespace Palvo {
namespace {

using State = BaseViewState;

struct EditPanelTest : EditingFixture {
    FakeTutorial Tutorial;
    EditBuildingViewModel& Panel = BindTutorial().Resolve<EditBuildingViewModel>();

    Container& BindTutorial() {
        Services.Bind<ITutorialService>().ToInstance(Tutorial);
        return Services;
    }
    std::string Buttons() {
        if (Panel.GetEditBuildingButtons().isEmpty()) return "none";
        const auto& shown =
            static_cast<const EditBuildingButtonsViewModel&>(*Panel.GetEditBuildingButtons()[0]);
        std::string names;
        for (const char* name : {"Fun", "SecondaryFun", "Upgrade", "Info", "Rotate", "SpeedUp", "Activate",
                                 "AdBoost", "BuilderPassSubscription"})
            if (shown.property((name + std::string("ButtonActive")).c_str()).toBool())
                names += std::string(name) + ' ';
        return names;
    }
    std::string Select(GridPosition cell) {
        Editing().EndEditing();
        Editing().EditBuilding(cell);
        return Buttons();
    }
    void Own(int32_t wood) {
        Inventory inventory;
        inventory.Resources = {{ResourceItemTypeEnum::Wood, wood, 10000}};
        Services.Resolve<IPlayerInventory>().Setup(inventory);
    }
};

TEST_F(EditPanelTest, OffersWhatTheStateOfTheBuildingAllows) {
    const auto stand = [this](Type type, GridPosition cell) {
        const Building building = Stand(type, cell);
        building->ActiveAt = In(-10);
        building->BuildingHp = {{1, 100}, {2, 200}};
        return building;
    };
    stand(Type::Barrack, {1, 1});
    stand(Type::House, {5, 1})->BuildingLevel = 2;
    const Building tower = stand(Type::CenterTower, {9, 1});
    Construct(tower, 5, 60);
    tower->BuildingLevel = 2;
    const Building temple = stand(Type::EagleTemple, {13, 1});
    temple->ActiveAt.reset();
    temple->ActivationCost = {{1, {{ResourceItemTypeEnum::Wood, 700}}}};
    Open();
    EXPECT_EQ(Select({1, 1}), "Fun Upgrade Info ");
    EXPECT_EQ(Select({5, 1}), "Info "); // it cannot grow further
    EXPECT_EQ(Select({13, 1}), "Activate ");
    EXPECT_EQ(Panel.GetActivationCost(), 700);
    EXPECT_EQ(Select({9, 1}), "Info SpeedUp AdBoost ");
    EXPECT_EQ(Panel.GetBuildingLevel(), 1);       // the second is being built
    for (const bool isLearning : {true, false}) { // newcomers finish it by a timer
        Tutorial.IsRunning = isLearning;
        Panel.Tick();
        EXPECT_EQ(Panel.GetRuneCost() == 0, isLearning);
    }
    Frame(61);
    EXPECT_EQ(Buttons(), "Fun Info AdBoost ");
    EXPECT_EQ(Panel.GetBuildingLevel(), 2);
    Panel.Tick();
    EXPECT_EQ(Panel.GetRuneCost(), 0);
    EXPECT_EQ(ViewFaults(Panel), "");
}

TEST_F(EditPanelTest, OffersToSpeedUpWhatAServerWithAClockAheadHasJustBegun) {
    const Building house = Stand(Type::House, {4, 4});
    house->BuildingHp = {{1, 100}};
    house->BuildingAvailableAt = DateTime::MaxValue();
    Open();
    EXPECT_EQ(Select({4, 4}), "Info ");
    Construct(house, 0, 60);
    house->ActiveAt = In(1);
    Frame();
    Frame(2);
    EXPECT_EQ(Buttons(), "Info SpeedUp ");
}

TEST_F(EditPanelTest, OnAForeignBaseThereIsOnlyALabel) {
    Provider.Base->IsPlayers = Provider.Info->IsPlayers = false;
    Stand(Type::House, {4, 4});
    Open();
    Tap({4, 4});
    EXPECT_EQ(States.back(), State::SelectBuilding);
    EXPECT_EQ(Buttons(), "none");
    auto& label = Services.Resolve<SelectBuildingViewModel>();
    EXPECT_TRUE(label.GetIsActive());
    EXPECT_EQ(ViewFaults(label), "");
    Drag({4, 4}, {8, 8}); // moves the camera
    Tap({20, 20});
    EXPECT_EQ(States.back(), State::EnemyBaseView);
    EXPECT_FALSE(label.GetIsActive());
    EXPECT_EQ(Sent(0), "nothing");
}

TEST_F(EditPanelTest, WakesABuildingForItsPrice) {
    const Building temple = Stand(Type::EagleTemple, {4, 4});
    temple->ActiveAt.reset();
    temple->ActivationCost = {{1, {{ResourceItemTypeEnum::Wood, 700}}}};
    Open();
    Own(100);
    Select({4, 4});
    Panel.OnActivateButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Cannot afford!");
    Own(700);
    Panel.OnActivateButtonPressed();
    EXPECT_EQ(Sent(0), "activate 4,4");
    EXPECT_TRUE(temple->ActiveAt);
    Refuse(0);
    EXPECT_FALSE(temple->ActiveAt);
}

TEST_F(EditPanelTest, OpensWhatTheBuildingIsFor) {
    Stand(Type::Barrack, {1, 1});
    Stand(Type::University, {5, 1});
    Open();
    Select({1, 1});
    Panel.OnFunButtonPressed();
    EXPECT_EQ(States.back(), State::Barracks);
    Select({5, 1});
    Panel.OnFunButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Feature coming soon!");
    Panel.OnSpeedUpButtonPressed();
    EXPECT_EQ(States.back(), State::ApplySpeedUpTimer);
}

TEST_F(EditPanelTest, WallFollowsWallWhileThePlayerCanPay) {
    const auto& wall = Entry(Type::Wall);
    wall->SampleBuilding->BuildCost = {{1, {{ResourceItemTypeEnum::Wood, 50}}}};
    wall->MaxBuildingCount = {{3, 3}};
    Services.Resolve<IGreatHallProvider>().Setup({.GreatHallLevel = 3});
    Own(1000);
    Open();
    auto& buttons = Services.Resolve<EditCancelConfirmViewModel>();
    const Promise<> first = Editing().EditNewBuilding(wall, {10, 10});
    WaitFor([&] { return !first.IsPending(); });
    EXPECT_EQ(ViewFaults(buttons), "");
    buttons.OnConfirmButtonPressed();
    WaitFor([&] { return Editing().IsEditingBuilding(); });
    EXPECT_EQ(Viewer->BaseBuildingControllers().size(), 2u);
    Accept(0);
    Own(99);
    buttons.OnConfirmButtonPressed(); // a third could not be paid
    EXPECT_EQ(States.back(), State::PlayerBaseView);
    EXPECT_FALSE(Editing().IsEditingBuilding());
}

TEST_F(EditPanelTest, ANewBuildingIsGivenUpForTheMenu) {
    Open();
    const Promise<> placed = Editing().EditNewBuilding(Entry(Type::Wall), {10, 10});
    WaitFor([&] { return !placed.IsPending(); });
    Panel.OnBackButtonPressed();
    Services.Resolve<EditCancelConfirmViewModel>().OnCancelButtonPressed();
    EXPECT_EQ(States, (std::vector{State::BuildMenu, State::BuildMenu}));
}

TEST_F(EditPanelTest, TheFirstBuilderHutCannotBeGivenUp) {
    Know(Type::BuilderHut);
    Entry(Type::BuilderHut)->SampleBuilding->BuildCost = {{1, {{ResourceItemTypeEnum::Wood, 50}}},
                                                          {2, {{ResourceItemTypeEnum::Wood, 90}}}};
    Open();
    const Promise<> placed = Editing().EditNewBuilding(Entry(Type::BuilderHut), {10, 10});
    WaitFor([&] { return !placed.IsPending(); });
    auto& buttons = Services.Resolve<EditCancelConfirmViewModel>();
    EXPECT_TRUE(buttons.GetDisableCancelButton());
    EXPECT_EQ(Panel.GetNewBuildingPrices().at(0).toMap()["amount"], 90); // of the second builder's home
    buttons.OnConfirmButtonPressed();
    EXPECT_TRUE(States.empty()); // until the server has agreed
    Accept(0);
    EXPECT_EQ(States.back(), State::PlayerBaseView);
}

TEST_F(EditPanelTest, ShowsAnAdForMoreProduction) {
    struct Ads : IAdProvider {
        bool IsReady = false;
        Promise<bool> HasAdReady() override { return Promise<bool>::Resolved(IsReady); }
        Promise<> Watched;
        Promise<> ShowAd(const std::string&, const PlayerPlace&) override { return Watched; }
        Promise<AdBonusTypeStats> GetAdBonusTypeStats(AdTypeEnum) override { return {}; }
        Promise<> Setup() override { return {}; }
        void Setup(const OrderedMap<AdTypeEnum, AdBonusTypeStats>&) override {}
        Promise<Ref<AdInstance>> GetAdBoost(AdTypeEnum type) override {
            return Answered(AdInstance{.UpdatedActiveBoosts = {Boost(ResourceItemTypeEnum::Stone,
                                                                     AdTypeEnum::BoostStoneProduction, 3),
                                                               Boost(ResourceItemTypeEnum::Wood, type, 2)}});
        }
        static Ref<ResourceBoostItem> Boost(ResourceItemTypeEnum resource, AdTypeEnum ad, int day) {
            return std::make_shared<ResourceBoostItem>(ResourceBoostItem{resource, DateTime(2026, 1, day), 2,
                                                                         BuffOperatorEnum::Multiplier,
                                                                         ItemTypeEnum(int32_t(ad))});
        }
    } ads;
    Services.Bind<IAdProvider>().ToInstance<IAdProvider>(ads);
    auto& production = Services.Resolve<IPlayerProduction>();
    production.Setup({.ActiveResourceBoosts = {Ads::Boost(ResourceItemTypeEnum::Stone,
                                                          AdTypeEnum::BoostStoneProduction, 2)},
                      .StoneProductionRate = 100});
    Services.Resolve<ProductionAdBoost>();
    auto& question = Services.Resolve<AdBoostConfirmationViewModel>();
    const auto confirm = [&question] {
        question.SetAdBoostResource(ResourceItemTypeEnum::Wood);
        question.OnClickConfirmation();
    };
    EXPECT_EQ(ViewFaults(question), "");
    Stand(Type::LumberMill, {4, 4})->ActiveAt = In(-1);
    Open();
    Select({4, 4});
    confirm();
    EXPECT_EQ(Dialogs.LastMessage, "Ad not ready!");
    ads.IsReady = true;
    confirm();
    const auto page = Services.Create<AdBoostConfirmationViewModel>(); // which comes later
    EXPECT_TRUE(page->GetIsWatching());
    ads.Watched.Resolve();
    EXPECT_FALSE(page->GetIsWatching());
    EXPECT_EQ(States.back(), State::PlayerBaseView);
    EXPECT_EQ(Panel.GetAdBoostEndsAt(), DateTime(2026, 1, 2));
    // What was boosted before is so only once.
    EXPECT_EQ(production.GetProductionInfo(ResourceItemTypeEnum::Stone).Value()->BoostedRate(), 200);
    confirm();
    EXPECT_EQ(Dialogs.LastMessage, "Production Already Boosted!");
}

TEST_F(EditPanelTest, TheBuilderPassGivesOneRewardADay) {
    auto& rewards = Services.Resolve<IDailyRewardProvider>();
    rewards.Setup(std::make_shared<PlayerAchievements>());
    const auto collectableIn = [&](double seconds) {
        DailyRewardData reward;
        reward.RewardType = RewardTypeEnum::BuilderPass;
        reward.CanCollectAt = In(seconds);
        rewards.UpdateDailyRewards({std::make_shared<DailyRewardData>(reward)});
    };
    collectableIn(-5);
    std::vector<Promise<Ref<CollectedReward>>> collections;
    Api.Rewards.Put = [&](RewardTypeEnum, RewardSourceTypeEnum) { return collections.emplace_back(); };
    auto& subscriptions = Services.Resolve<ISubscriptionProvider>();
    subscriptions.Setup(std::vector<Ref<SubscriptionItem>>());
    // The panel of the fixture has a button of its own.
    const auto button = Services.Create<EditBuilderPassSubscriptionButtonViewModel>();
    button->OnButtonPressed();
    EXPECT_EQ(States.back(), State::BuilderPassInfo);

    const auto pass = std::make_shared<SubscriptionItem>();
    pass->SubscriptionType = SubscriptionTypeEnum::BuilderPass;
    pass->ExpiresAt = In(1000);
    subscriptions.UpdateSubscriptions({pass});
    button->OnButtonPressed();
    button->OnButtonPressed();
    ASSERT_EQ(collections.size(), 1u);
    collectableIn(100);
    collections[0].Resolve(std::make_shared<CollectedReward>());
    button->OnButtonPressed();
    EXPECT_EQ(collections.size(), 1u);
    Pass(2000);
    button->OnButtonPressed();
    EXPECT_FALSE(button->GetIsOwned()); // it has ended
}

} // namespace
} // namespace Palvo
