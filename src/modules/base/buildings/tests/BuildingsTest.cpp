#include "api/records/base/Pets.h"
#include "api/records/inventory/Inventory.h"
#include "engine/render/MeshRenderer.h"
#include "modules/base/buildings/BuildingUpgradableEffectController.h"
#include "modules/base/buildings/RadiusController.h"
#include "modules/base/buildings/fill/FillLevel.h"
#include "modules/base/buildings/tests/BuildingsFixture.h"
#include "modules/base/contracts/IBuildingCompanions.h"
#include "modules/base/contracts/IUpgradeProvider.h"
#include "modules/base/data/upgrades/PlannedUpgrade.h"
#include "modules/base/overlays/BuildingNewsViewModel.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "world/MaterialFloatProperty.h"
#include "world/ModelAnimator.h"

namespace Palvo {
namespace {

using BuildingsTest = BuildingsFixture;
using Cells = std::vector<GridPosition>;

TEST_F(BuildingsTest, StandOnTheirSquareOfCells) {
    Provider.Add(Type::House, {2, 6}, 3)->Rotation = 90;
    Provider.Add(Type::Barrack, {20, 20});
    Show();
    EXPECT_TRUE(At({2, 6}).IsSetup());
    const Cells covered = {{2, 6}, {2, 7}, {2, 8}, {3, 6}, {3, 7}, {3, 8}, {4, 6}, {4, 7}, {4, 8}};
    EXPECT_EQ(At({2, 6}).OccupiedGridPositions(), covered);
    const Vector3 middle = Viewer->WorldPosFromGridPos({3, 7});
    EXPECT_NEAR((At({2, 6}).SceneObject().Position() - QVector3D(middle.X, middle.Y, middle.Z)).length(), 0,
                1e-3);
    EXPECT_EQ(At({20, 20}).SceneObject().LocalPosition(),
              (*Viewer->GridOutlines()->Find({20, 20}))->LocalPosition());

    // Only the model turns.
    At({2, 6}).SetRotation(180);
    EXPECT_EQ(At({2, 6}).OccupiedGridPositions(), covered);
    EXPECT_EQ(At({2, 6}).ParcelBuilding()->Rotation, 180);
    EXPECT_NEAR(ModelAt({2, 6}).LocalRotation().toEulerAngles().y(), 0, 1e-3);
    EXPECT_TRUE(At({2, 6}).SceneObject().LocalRotation().isIdentity());
}

TEST_F(BuildingsTest, AKindWithoutAModelIsACube) {
    Provider.Add(Type::Bonfire, {1, 1}, 2);
    Show();
    EXPECT_TRUE(At({1, 1}).IsSetup());
    EXPECT_EQ(ModelAt({1, 1}).Name(), "Bonfire");
    EXPECT_TRUE(ModelAt({1, 1}).Find<MeshRenderer>());
}

TEST_F(BuildingsTest, GrowOutOfTheGround) {
    Texts.Texts = {{"House", "Cottage"}, {"BuildingComplete", "{0} is ready"}};
    Construct(Stand(Type::House, {1, 1}), 25, 75);
    Construct(Stand(Type::Barrack, {5, 5}, 3, 4), 50, 75);
    Show();
    EXPECT_NEAR(ModelAt({1, 1}).Position().y(), -6.75f, 0.02f);
    EXPECT_EQ(ModelAt({5, 5}).Name(), "Barrack_3_Default"); // an upgrade keeps the old look
    EXPECT_GT(ModelAt({5, 5}).Position().y(), 0);
    EXPECT_TRUE(Plays({1, 1}, "vfx_BuildingUpgradingGreen_v3"));

    Frame(75);
    EXPECT_EQ(ModelAt({1, 1}).LocalPosition().y(), 0.2f);
    EXPECT_EQ(ModelAt({5, 5}).Name(), "Barrack_4_Default");
    EXPECT_EQ(Settings.ShownAt, In(1));
    const auto newsOf = [this](GridPosition cell) {
        const auto* news = At(cell).SceneObject().FindBelow<BuildingNewsViewModel>();
        return news ? news->GetText().toStdString() : "";
    };
    EXPECT_EQ(newsOf({1, 1}), "Cottage is ready");
    EXPECT_FALSE(At({1, 1}).SceneObject().Child("LoadingBar")); // which would stand below it
    EXPECT_EQ(newsOf({5, 5}), "Building Complete!"); // nobody translated barracks
    EXPECT_EQ(SoundService.Played, std::vector<std::string>(2, "BuildingCompleteSound"));
    for (int i = 0; i < 20; ++i) Frame(0.1f);
    EXPECT_EQ(newsOf({1, 1}), "");
    EXPECT_FALSE(Plays({1, 1}, "vfx_BuildingUpgradingGreen_v3"));
}

TEST_F(BuildingsTest, AreSelectedAndMoved) {
    const Building house = Stand(Type::House, {1, 1});
    const Building plan = Stand(Type::Barrack, {9, 9}, 4, 0);
    Show();
    std::string bubbles;
    Services.Resolve<ToggleResourceBubbleSignal>().Subscribe(nullptr,
                                                             [&](bool isOn) { bubbles += isOn ? '+' : '-'; });
    IBaseBuildingController& controller = At({1, 1});
    controller.OnBuildingSelected();
    EXPECT_EQ(EditHandles.Shown, "arrows1");
    EXPECT_EQ(Services.Resolve<IUpgradeProvider>().BuildingToUpgrade(), house);
    EXPECT_EQ(ModelAt({1, 1}).Layer(), SceneLayer::AboveGround);
    const auto& pulse = *ModelAt({1, 1}).Find<MaterialFloatPropertyAnimationEvaluator>();
    EXPECT_TRUE(pulse.IsEnabled());
    const SceneObject& ground = *controller.SceneObject().Child("UnderBuilding");
    EXPECT_EQ(ground.Layer(), SceneLayer::Default) << "it covers no neighbour";

    controller.MoveBuilding({12, 3}, false);
    EXPECT_EQ(ground.Layer(), SceneLayer::AboveGround) << "nothing hides that there is no room";
    EXPECT_EQ(&At({13, 4}), &controller);
    EXPECT_EQ(house->LotId, 12u * 32 + 3);
    EXPECT_LT(ModelAt({12, 3}).Find<MeshRenderer>()->Tint().G, 0.5f); // red
    controller.OnBuildingUnselected();
    EXPECT_EQ(ModelAt({12, 3}).Find<MeshRenderer>()->Tint(), Color());
    EXPECT_EQ(ModelAt({12, 3}).Layer(), SceneLayer::Default);
    EXPECT_EQ(EditHandles.Shown, "");
    EXPECT_EQ(bubbles, "+-");

    At({9, 9}).OnBuildingSelected();
    EXPECT_EQ(EditHandles.Shown, "arrows2confirm");
    Services.Resolve<BaseViewStateSignal>().Fire(BaseViewState::EnemyBaseView);
    At({9, 9}).MoveBuilding({1, 1}, true);
    EXPECT_EQ(GridPosition(plan->GridPos()), GridPosition(9, 9)); // others' bases stay as they are
}

TEST_F(BuildingsTest, SeveralClassesHangBubblesOverThem) {
    struct Bubbles : IBuildingBubbles, IBuildingBubble {
        explicit Bubbles(Type kind) : Kind(kind) {}
        IBuildingBubble* Create(Type kind, SceneObject&) override { return kind == Kind ? this : nullptr; }
        void Setup(const Building& building) override { Over = building; }
        bool IsShown() const override { return false; }
        Type Kind;
        Building Over;
    } houses(Type::House), mills(Type::LumberMill);
    for (Bubbles* one : {&houses, &mills})
        Services.Bind<IBuildingBubbles>().ToInstance<IBuildingBubbles>(*one);
    const Building house = Stand(Type::House, {1, 1}), mill = Stand(Type::LumberMill, {5, 5});
    Stand(Type::Barrack, {9, 9});
    Show();
    EXPECT_EQ(houses.Over, house);
    EXPECT_EQ(mills.Over, mill);
}

TEST_F(BuildingsTest, ShowWhatHasBecomeOfThem) {
    const Building house = Stand(Type::House, {1, 1});
    const auto change = [this](const Building& building) { Provider.OnBuildingChanged.Raise(building); };
    change(house); // while the base is still on its way
    Show();
    EXPECT_EQ(Viewer->BaseBuildingControllers().size(), 1u);
    const auto upgraded = std::make_shared<ParcelBuilding>(*house);
    upgraded->BuildingLevel = 2;
    change(upgraded);
    EXPECT_EQ(At({1, 1}).ParcelBuilding(), upgraded);
    EXPECT_EQ(ModelAt({1, 1}).Name(), "House_2_Default");
    change(Stand(Type::Barrack, {9, 9})); // nobody has placed it here
    EXPECT_EQ(Viewer->BaseBuildingControllers().size(), 2u);
    // The player has placed these, and moved one on. The server has not answered yet.
    const Building first = Stand(Type::Turret, {20, 9}), second = Stand(Type::Turret, {20, 15});
    for (const Building& one : {first, second}) {
        const auto placed = std::make_shared<ParcelBuilding>(*one);
        placed->BuildingId.clear();
        Viewer->AddBuilding(placed);
        if (one == first) At({20, 9}).MoveBuilding({25, 9}, true);
    }
    for (const Building& one : {second, first}) change(one);
    EXPECT_EQ(Viewer->BaseBuildingControllers().size(), 4u);
    EXPECT_EQ(At({20, 9}).ParcelBuilding(), first);
    EXPECT_EQ(At({20, 15}).ParcelBuilding(), second);
}

TEST_F(BuildingsTest, LeaveNothingBehind) {
    for (int i = 0; i < 9; ++i) Stand(Type(i % 3 + 5), {3 * i, 3 * i});
    Construct(Stand(Type::House, {0, 20}), 1, 100);
    Show();
    const size_t seen = Visuals.Renderers().size(), waits = Timers.TimerCount();
    const size_t heard = Services.Resolve<BaseViewStateSignal>().ListenerCount();
    for (int i = 0; i < 5; ++i) Show();
    EXPECT_EQ(Visuals.Renderers().size(), seen);
    EXPECT_EQ(Timers.TimerCount(), waits);
    EXPECT_EQ(Services.Resolve<BaseViewStateSignal>().ListenerCount(), heard);
    Viewer->Deinitialize();
    Frame();
    EXPECT_EQ(Ground.Child("BuildingParent")->ChildCount(), 0u);
}

// Kinds of their own

TEST_F(BuildingsTest, ANewGreatHallLevelHasItsScreen) {
    BaseViewStateSignal& state = Services.Resolve<BaseViewStateSignal>();
    const Building hall = Stand(Type::CenterTower, {9, 9}, 3, 2);
    Construct(hall, 5, 5);
    Show();
    Frame(5);
    Frame();
    EXPECT_EQ(state.CurrentState(), BaseViewState::LevelUp);

    for (const auto& [first, level] : {std::pair(BaseViewState::EditingBase, 3u), // a new building
                                       {BaseViewState::CitizenCollection, 4u},
                                       {BaseViewState::ShowTaxCollectionAlert, 5u},
                                       {BaseViewState::PreviewSkin, 6u}}) {
        Screens.IsHolding = first == BaseViewState::EditingBase;
        state.Fire(first);
        hall->BuildingLevel = level;
        Construct(hall, 0, 5);
        At({9, 9}).SetParcelBuilding(hall);
        Frame(5);
        Frame();
        EXPECT_EQ(state.CurrentState(), first);
        Screens.IsHolding = false;
        state.Fire(BaseViewState::Inbox);
        Frame();
        EXPECT_EQ(state.CurrentState(), BaseViewState::LevelUp);
    }
}

TEST_F(BuildingsTest, TheTempleIsRepairedOnce) {
    const Building temple = Stand(Type::EagleTemple, {9, 9}, 3);
    temple->ActiveAt.reset();
    Show();
    EXPECT_EQ(ModelAt({9, 9}).Name(), "EagleTemple_1_Default");
    temple->ActiveAt = Time.Utc;
    Frame();
    At({9, 9}).UpdateModel();
    At({9, 9}).UpdateModel();
    EXPECT_EQ(ModelAt({9, 9}).Name(), "EagleTemple_2_Default");
    temple->ParcelBuildingSkin = BuildingSkinEnum::Jungle;
    At({9, 9}).UpdateModel();
    EXPECT_EQ(ModelAt({9, 9}).Name(), "EagleTemple_2_Jungle");
    EXPECT_EQ(SoundService.Played, std::vector<std::string>{"BuildingCompleteSound"});
    EXPECT_EQ(Dialogs.Count, 0);
}

TEST_F(BuildingsTest, BarracksAndLairShowWhatGoesOnInside) {
    Stand(Type::Barrack, {1, 1}, 3);
    Stand(Type::Lair, {9, 9});
    const auto unit = std::make_shared<BarrackUnit>();
    unit->AvailableAfter = In(60);
    Show();
    Services.Resolve<IArmyProvider>().OnRecruitingBarrackUnitsChanged.Raise({unit});
    const auto pet = std::make_shared<PetStatus>();
    pet->PetType = PetTypeEnum::PetAlpha;
    pet->ActiveAt = In(60);
    Services.Resolve<PetStatusUpdatedSignal>().Fire(Promise<Ref<PetStatus>>::Resolved(pet));
    Frame();
    EXPECT_TRUE(Plays({1, 1}, "vfx_ToopsRecruitingRedOrange_v1"));
    EXPECT_TRUE(Plays({9, 9}, "vfx_zZZZz_v1"));
    EXPECT_EQ(ModelAt({9, 9}).Child("PetSpawnMarker")->ChildCount(), 1u);
    Frame(61);
    EXPECT_FALSE(Plays({1, 1}, "vfx_ToopsRecruitingRedOrange_v1"));
    EXPECT_FALSE(Plays({9, 9}, "vfx_zZZZz_v1"));
}

TEST_F(BuildingsTest, ATurretLooksAroundUnlessItIsBuilt) {
    const Building turret = Stand(Type::Turret, {1, 1}, 2, 2);
    Show();
    SceneObject& head = *ModelAt({1, 1}).Child("YawRotationMarker");
    const auto turned = [&](float seconds) {
        const QQuaternion before = head.LocalRotation();
        Frame(seconds);
        return (before.conjugated() * head.LocalRotation()).toEulerAngles().y();
    };
    EXPECT_NEAR(turned(0.1f), 5, 0.01f);
    ModelAt({1, 1}).Find<ModelAnimator>()->SetSpeed(0); // a battle that is paused
    EXPECT_NEAR(turned(0.1f), 0, 0.01f);
    Construct(turret, 1, 100);
    At({1, 1}).UpdateModel();
    SceneObject& old = *ModelAt({1, 1}).Child("YawRotationMarker");
    const QQuaternion before = old.LocalRotation();
    Frame(0.1f);
    EXPECT_EQ(old.LocalRotation(), before);
}

TEST_F(BuildingsTest, RingsShowHowFarADefenceReaches) {
    struct Case {
        uint32_t Size;
        float Range, Scale; // 0: no ring
    };
    const Case cases[] = {{2, 63.5f, 21.5f}, {2, 100, 21.5f}, {2, 0.5f, 0}, {3, 4, 0}, {3, 63.5f, 20.75f}};
    for (const auto& [size, range, scale] : cases) {
        Provider.Base->ParcelBuildings.Clear();
        const Building turret = Stand(Type::Turret, {1, 1}, size, 0); // its plan has the figures of level 1
        turret->DefenseTargetRange.Set(1, range);
        Show();
        At({1, 1}).OnBuildingSelected();
        const auto* ring = At({1, 1}).SceneObject().FindBelow<RadiusController>();
        ASSERT_EQ(ring != nullptr, scale > 0) << size << " " << range;
        if (!ring) continue;
        Frame(0.25f);
        EXPECT_FLOAT_EQ(ring->Object().LocalScale().x(), scale);
        Services.Resolve<BaseViewStateSignal>().Fire(BaseViewState::SelectBuilding);
        Frame(0.25f);
        EXPECT_TRUE(ring->Object().IsActive());
        Services.Resolve<BaseViewStateSignal>().Fire(BaseViewState::PlayerBaseView);
        Frame(0.25f);
        EXPECT_FALSE(ring->Object().IsActive());
    }
}

// What they hold

struct FillLevelTest : BuildingsFixture {
    std::string ShownPiles() {
        std::string shown;
        for (const char* pile : {"A", "B", "C", "D"})
            if (const SceneObject* one = ModelAt({1, 1}).Child(pile); one && one->IsActive()) shown += pile;
        return shown;
    }
};

TEST_F(FillLevelTest, AStoreFollowsThePlayersStock) {
    Stand(Type::LumberYard, {1, 1});
    IPlayerInventory& inventory = Services.Resolve<IPlayerInventory>();
    Inventory known;
    known.Resources = {{ResourceItemTypeEnum::Wood, 0, 1000}};
    inventory.Setup(known);
    Show();
    const std::pair<int32_t, const char*> cases[] = {{0, ""},    {1, "A"},    {249, "A"},  {250, "B"},
                                                     {999, "D"}, {1000, "D"}, {1200, "D"}, {0, ""}};
    for (const auto& [amount, piles] : cases) {
        inventory.OnResourceItemsChanged.Raise({{ResourceItemTypeEnum::Wood, amount, 1000}});
        EXPECT_EQ(ShownPiles(), piles) << amount;
    }
}

TEST_F(FillLevelTest, AnEnemysStoreEmptiesAsItIsLooted) {
    Stand(Type::LumberYard, {1, 1});
    Provider.Base->IsPlayers = Provider.Info->IsPlayers = false;
    Show();
    Lootable.Available = {{ResourceItemTypeEnum::Wood, 600}};
    Frame();
    EXPECT_EQ(ShownPiles(), "D");
    Lootable.Available = {{ResourceItemTypeEnum::Wood, 150}};
    Lootable.OnAvailableResourcesChanged.Raise();
    EXPECT_EQ(ShownPiles(), "B");
}

TEST_F(FillLevelTest, AMillShowsWhatWaitsToBeCollected) {
    const Building mill = Stand(Type::LumberMill, {1, 1});
    mill->ResourceProduction.Set(1, {ResourceItemTypeEnum::Wood, 10, 200});
    Show();
    const std::pair<int32_t, const char*> cases[] = {{40, ""}, {50, "A"}, {199, "B"}, {200, "C"}};
    for (const auto& [reserve, piles] : cases) {
        mill->ResourceReserve = {ResourceItemTypeEnum::Wood, reserve};
        At({1, 1}).SetParcelBuilding(mill);
        EXPECT_EQ(ShownPiles(), piles) << reserve;
    }
}

// What can be upgraded

TEST_F(BuildingsTest, AnEffectTellsWhatCanBeUpgraded) {
    const Building barracks = Stand(Type::Barrack, {1, 1}, 3, 3);
    barracks->UpgradeGHLevelRequired.Set(4, 5);
    barracks->BuildCost.Set(4, {{ResourceItemTypeEnum::Gold, 60}, {ResourceItemTypeEnum::Gold, 40}});
    const UpgradeCost costs = CalculateBuildingCost({barracks});
    ASSERT_EQ(costs.Resources.size(), 1u);
    EXPECT_EQ(costs.Resources[0].ResourceValue, 100);

    Inventory known;
    known.Resources = {{ResourceItemTypeEnum::Gold, 100, 1000}};
    Services.Resolve<IPlayerInventory>().Setup(known);
    IGreatHallProvider& hall = Services.Resolve<IGreatHallProvider>();
    GreatHallInfo info;
    info.GreatHallLevel = 4;
    hall.Setup(info);
    Show();
    Frame();
    EXPECT_FALSE(Plays({1, 1}, "UpgradeVFX"));
    hall.SetGreatHallLevel(5, Time.Utc);
    Frame();
    EXPECT_TRUE(Plays({1, 1}, "UpgradeVFX"));
    struct : IBuildingBubble {
        void Setup(const Building&) override {}
        bool IsShown() const override { return Shown; }
        bool Shown = true;
    } bubble;
    At({1, 1}).SceneObject().Find<BuildingUpgradableEffectController>()->Setup(barracks, 1, &bubble);
    for (const bool isShown : {true, false}) {
        bubble.Shown = isShown;
        Frame();
        EXPECT_NE(Plays({1, 1}, "UpgradeVFX"), isShown) << "both stand on the roof";
    }
    known.Resources[0].ResourceValue = 99;
    Services.Resolve<IPlayerInventory>().Setup(known);
    EXPECT_FALSE(Plays({1, 1}, "UpgradeVFX"));
}

} // namespace
} // namespace Palvo
