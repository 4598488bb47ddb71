#include "modules/base/view/tests/BaseViewFakes.h"

#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/VisualSet.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/view/BaseViewCamera.h"
#include "modules/base/view/BaseViewStateMachine.h"
#include "modules/base/view/BaseViewer.h"
#include "modules/base/view/GridPointer.h"
#include "modules/base/view/tests/NoEditing.h"
#include "ui/contracts/ICountLerpController.h"
#include "ui/services/tests/FakeSettings.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct AtOnce : ICountLerpController {
    Promise<> CountTo(Owner*, std::function<void(int32_t)> set, int32_t, int32_t to, float) override {
        set(to);
        return Promise<>::Resolved();
    }
    Promise<> CountTo(Owner*, std::function<void(Decimal)> set, Decimal, Decimal to, float) override {
        set(to);
        return Promise<>::Resolved();
    }
};

struct BaseViewTest : testing::Test {
    Frames Loop;
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    PalvoTime Clock{Time};
    VisualSet Visuals;
    Scene World{Loop};
    FakeBaseProvider Provider;
    FakeBuildingTypes Types;
    FakeSettings Settings;
    BlockFactory Blocks;
    NoBuildMenu Menu;
    FakeModels Models;
    FakeInput Input;
    FakeUiHitTest Ui;
    AtOnce Counts;

    SceneObject& Ground = World.Add("Ground");
    SceneObject& Rig = World.Add("Rig");
    SceneObject& Eye = Rig.AddChild("Eye");
    Camera& Lens = Eye.Add<Camera>(Visuals);
    BaseViewer& Viewer = World.Add("Viewer").Add<BaseViewer>(Ground, Provider, Types, Settings,
                                                             Lazy<IBaseBuildingControllerFactory>(Blocks),
                                                             Lazy<IBuildMenu>(Menu), Models, Timers);
    BaseViewCamera& Camera_ =
        Rig.Add<BaseViewCamera>(Lens, Viewer, Time, Input, Ui, Counts, Provider, Models);

    BaseViewTest() {
        Blocks.Parent = &Ground.AddChild("BuildingParent");
        Eye.SetLocalPosition({0, 0, -107});
        Eye.SetLocalRotation(QQuaternion::fromEulerAngles(40, 0, 0));
        Provider.Info->IsPlayers = true;
        Camera_.ResetCamera();
    }
    ~BaseViewTest() override { World.Clear(); } // while all that its objects use is there
    Promise<> Show() {
        Viewer.Deinitialize();
        const Promise<> shown = Viewer.Initialize();
        Timers.Tick();
        return shown;
    }
    // One frame with these fingers.
    void Touch(std::vector<FrameTouch> fingers) {
        Input.Fingers = std::move(fingers);
        Time.Advance(0.02f);
        Loop.Advance(0.02f);
    }
    static FrameTouch Finger(Vector2 place, TouchPhase phase, Vector2 moved = {}, int id = 0) {
        return FakeInput::Finger(place, phase, moved, id);
    }
    Vector2 ScreenOf(GridPosition cell, float height = 0) {
        const Vector3 place = Viewer.WorldPosFromGridPos(cell);
        return Lens.WorldToScreenPoint({place.X, height, place.Z});
    }
};

TEST_F(BaseViewTest, ShowsABaseAndKnowsItsCells) {
    Provider.Add(ParcelBuildingTypeEnum::CenterTower, {4, 5}, 3);
    const Promise<> shown = Show();
    ASSERT_TRUE(shown.IsResolved());
    EXPECT_EQ(shown.CurrentProgress(), 1);
    ASSERT_EQ(Viewer.BaseBuildingControllers().size(), 1u);
    EXPECT_EQ(Viewer.TryGetBaseBuildingController({6, 7}), Viewer.BaseBuildingControllers()[0]);

    const std::pair<GridPosition, bool> usable[] = {{{-2, -2}, true}, {{0, 0}, true},   {{5, 6}, false},
                                                    {{-3, 0}, false}, {{0, 36}, false}, {{35, 35}, true}};
    for (const auto& [cell, isUsable] : usable)
        EXPECT_EQ(Viewer.IsGridPositionsUsable({cell}), isUsable) << cell.ToString();

    // The border takes part on other players' bases only.
    EXPECT_FALSE((*Viewer.GridOutlines()->Find({-1, 3}))->IsActive());
    Provider.Info->IsPlayers = false;
    Show();
    EXPECT_TRUE((*Viewer.GridOutlines()->Find({-1, 3}))->IsActive());
    EXPECT_EQ(Viewer.BaseBuildingControllers().size(), 1u);

    // Places go with the ground when the player turns it.
    Ground.SetRotation(QQuaternion::fromEulerAngles(0, 77, 0));
    Ground.SetPosition({12, 0, -3});
    EXPECT_EQ(Viewer.GridPosFromWorldPos(Viewer.WorldPosFromGridPos({7, 30})), GridPosition(7, 30));
}

TEST_F(BaseViewTest, CompletesBeforeThePlayerWhatWasCompletedWithoutThem) {
    const Ref<ParcelBuilding> house = Provider.Add(ParcelBuildingTypeEnum::House, {1, 1});
    house->BuildingAvailableAt = Time.Utc - TimeSpan::FromMinutes(5);
    Provider.Info->EntryIntent = EntryIntentEnum::SkinPreview;
    Show();
    EXPECT_LT(house->BuildingAvailableAt, Time.Utc) << "They look at a skin";
    Provider.Info->EntryIntent = EntryIntentEnum::PlayerBaseView;
    Show();
    EXPECT_EQ(house->BuildingAvailableAt, Time.Utc + TimeSpan::FromSeconds(1));
}

TEST_F(BaseViewTest, TellsWhyABaseCannotBeShown) {
    Provider.IsBroken = true;
    EXPECT_TRUE(Show().IsRejected());
}

TEST_F(BaseViewTest, ABaseThatComesTooLateStaysOut) {
    Provider.Add(ParcelBuildingTypeEnum::House, {1, 1});
    Provider.Arrived = {};
    Show();
    Show();
    Provider.Arrived.Resolve();
    Timers.Tick();
    EXPECT_EQ(Viewer.BaseBuildingControllers().size(), 1u);
}

struct PointerTest : BaseViewTest {
    OnBaseNodeClicked Clicked;
    OnHoverOverNodeSignal Hovered;
    OnBaseNodePointerDownSignal Down;
    OnBaseNodePointerUpSignal Up;
    OnClickedOutsideOfGridSignal Outside;
    std::string Seen;

    PointerTest() {
        Clicked.Subscribe(nullptr,
                          [&](Vector2 cell) { Seen += "click " + GridPosition(cell).ToString() + "; "; });
        Down.Subscribe(nullptr, [&](GridPosition cell) { Seen += "down " + cell.ToString() + "; "; });
        Up.Subscribe(nullptr, [&](GridPosition) { Seen += "up; "; });
        Outside.Subscribe(nullptr, [&] { Seen += "outside; "; });
        World.Add("Pointer").Add<GridPointer>(
            GridPointer::Needs{Viewer, Camera_, Input, Clicked, Hovered, Down, Up, Outside});
    }
    std::string Tap(Vector2 place) {
        Seen.clear();
        Touch({Finger(place, TouchPhase::Began)});
        for (int i = 0; i < 4; ++i) Touch({Finger(place, TouchPhase::Stationary)});
        Touch({Finger(place, TouchPhase::Ended)});
        Touch({});
        return Seen;
    }
};

TEST_F(PointerTest, ATapMeansTheBuildingAndNotWhatLiesBehindIt) {
    Provider.Add(ParcelBuildingTypeEnum::House, {10, 10});
    Provider.Add(ParcelBuildingTypeEnum::House, {11, 11});
    Provider.Add(ParcelBuildingTypeEnum::CenterTower, {20, 20}, 4);
    Show();
    EXPECT_EQ(Tap(ScreenOf({3, 4})), "down 3,4; up; click 3,4; ");
    EXPECT_EQ(Tap(ScreenOf({10, 10}, 1.9f * CellSize)), "down 10,10; up; click 10,10; ");
    EXPECT_EQ(Tap(ScreenOf({-2, 33})), "outside; ");
    // Of a large one, what lies below the finger.
    EXPECT_EQ(Tap(ScreenOf({22, 21}, 2 * CellSize)), "down 22,21; up; click 22,21; ");

    // It can be seen beside the dome of the one in front, though the box around that covers it.
    const auto roof = std::make_shared<Mesh>();
    for (const auto& [x, y] : {std::pair{-9.f, 0.f}, {9.f, 0.f}, {0.f, 40.f}})
        roof->Vertices.push_back({{x, y, 0}, {}, {}});
    roof->Indices = {0, 1, 2};
    Viewer.TryGetBaseBuildingController({11, 11})->SceneObject().Add<MeshRenderer>(roof, Visuals);
    EXPECT_EQ(Tap(ScreenOf({10, 10}, 1.9f * CellSize)), "down 11,11; up; click 11,11; ");
}

TEST_F(PointerTest, AFingerThatRestsStaysWhereItCameDownWhileTheViewMovesByItself) {
    Show();
    for (const GridPosition cell : {GridPosition(3, 4), {9, 12}}) {
        Camera_.MoveTo(Rig.Position() + QVector3D(30, 0, 20), 0.2f);
        Camera_.ShakeCamera();
        const QVector3D before = Rig.Position();
        const std::string name = cell.ToString();
        EXPECT_EQ(Tap(ScreenOf(cell)), "down " + name + "; up; click " + name + "; ");
        EXPECT_GT((Rig.Position() - before).length(), 20) << "it goes on";
    }
}

TEST_F(PointerTest, AFingerThatMovesSomethingElseLeavesTheViewAlone) {
    Show();
    const Vector2 start = ScreenOf({3, 4}), end = start + Vector2{150, 60};
    const QVector3D before = Rig.Position();
    Touch({Finger(start, TouchPhase::Began)});
    Camera_.CanMove = false;
    Up.Subscribe(nullptr, [this](GridPosition) { Camera_.CanMove = true; }); // as soon as it is lifted
    Touch({Finger(end, TouchPhase::Moved)});
    Touch({Finger(end, TouchPhase::Ended)});
    for (int i = 0; i < 3; ++i) Touch({});
    EXPECT_EQ(Rig.Position(), before);
    EXPECT_EQ(Seen, "down 3,4; up; ") << "and it was no tap";
}

TEST_F(BaseViewTest, TheGroundStaysUnderTheFingerThatDragsIt) {
    Show();
    const Vector2 start{270, 480}, end{330, 420};
    const QVector3D held = Lens.ScreenPointToGround(start);
    Touch({Finger(start, TouchPhase::Began)});
    Touch({Finger(end, TouchPhase::Moved, end - start)});
    EXPECT_TRUE(Camera_.IsPanning);
    Touch({Finger(end, TouchPhase::Stationary)});
    EXPECT_LT((Lens.ScreenPointToGround(end) - held).length(), 0.5f);
    Touch({});
    EXPECT_FALSE(Camera_.IsPanning);

    // The view drifts on, but not into the next visit.
    const QVector3D released = Rig.Position();
    Touch({});
    EXPECT_NE(Rig.Position(), released);
    Camera_.ResetCamera();
    Touch({});
    EXPECT_EQ(Rig.Position(), QVector3D(0, 90, 0));

    // At the ground's edge a drag is one still.
    Touch({Finger({270, 100}, TouchPhase::Began)});
    for (float y = 200; y < 5000; y += 100) {
        Touch({Finger({270, y}, TouchPhase::Moved, {0, 100})});
        EXPECT_TRUE(Camera_.IsPanning);
    }
}

TEST_F(BaseViewTest, AFramedViewHoldsTheNearPlaceAndTheFarOne) {
    Show();
    for (const float depth : {40.f, 90.f, 110.f, 200.f}) {
        const QVector3D near(-20, 0, -70), top(30, 20, depth - 70);
        Camera_.Frame(near, top, 0);
        Touch({});
        Touch({});
        const Vector2 foot = Lens.WorldToScreenPoint(near), tip = Lens.WorldToScreenPoint(top);
        if (depth < 200) EXPECT_NEAR(foot.Y, 0.2f * 960, 2) << depth; // above what lies over the lower edge
        EXPECT_LT(tip.Y, 960 - 170) << depth;                         // below names and stars
        EXPECT_NEAR((foot.X + tip.X) / 2, 270, 2) << depth;
        if (depth < 110) EXPECT_LT(tip.Y, 0.72f * 960) << depth;
        EXPECT_GE(Camera_.CurrentZoom(), 80);
        EXPECT_LE(Camera_.CurrentZoom(), 96);
    }
}

TEST_F(BaseViewTest, TwoTapsOneAfterTheOtherAreNoDrag) {
    Show();
    const QVector3D before = Rig.Position();
    for (const Vector2 place : {Vector2{270, 850}, Vector2{90, 200}}) {
        Touch({Finger(place, TouchPhase::Began)});
        Touch({Finger(place, TouchPhase::Ended)});
    }
    for (int i = 0; i < 3; ++i) Touch({});
    EXPECT_EQ(Rig.Position(), before);
}

TEST_F(BaseViewTest, TwoFingersZoomWithinBoundsAndTheViewNeverLeavesTheGround) {
    Show();
    const float before = Camera_.CurrentZoom();
    const auto pinch = [&](float apart) {
        Touch({Finger({270 - apart, 480}, TouchPhase::Moved, {-20, 0}),
               Finger({270 + apart, 480}, TouchPhase::Moved, {20, 0}, 1)});
    };
    pinch(100);
    EXPECT_LT(Camera_.CurrentZoom(), before);
    for (int i = 0; i < 100; ++i) pinch(100);
    EXPECT_GE(Camera_.CurrentZoom(), 10);

    // The finger that stays takes hold of the ground where it is.
    Camera_.ResetCamera();
    Touch({});
    Touch({Finger({110, 420}, TouchPhase::Began)});
    Touch({Finger({170, 480}, TouchPhase::Moved, {60, 60})});
    for (int i = 0; i < 9; ++i) pinch(100);
    const QVector3D zoomed = Rig.Position();
    Touch({Finger({170, 480}, TouchPhase::Stationary)});
    Touch({Finger({170, 480}, TouchPhase::Stationary)});
    EXPECT_EQ(Rig.Position(), zoomed);
    for (int i = 0; i < 3; ++i) Touch({});
    EXPECT_EQ(Rig.Position(), zoomed) << "nor does it drift, though it has dragged before";

    Touch({});
    Rig.SetPosition({5000, 90, -5000});
    for (int i = 0; i < 5; ++i) Touch({});
    EXPECT_LT(Lens.ScreenPointToGround({270, 480}).length(), 200);
}

TEST_F(BaseViewTest, SlowFingersZoomAndTurnAsFarAsQuickOnes) {
    Show();
    const auto move = [this](int frames, float wider, float turn) {
        Camera_.ResetCamera();
        Touch({});
        const auto placeAt = [&](int frame, float side) {
            const float share = float(frame) / float(frames), angle = turn * share;
            const float reach = side * (50 + wider * share);
            return Vector2{270 + reach * std::cos(angle), 480 + reach * std::sin(angle)};
        };
        const auto finger = [&](int frame, float side, int id) {
            const Vector2 place = placeAt(frame, side);
            return Finger(place, TouchPhase::Moved, place - placeAt(frame - 1, side), id);
        };
        for (int frame = 1; frame <= frames; ++frame) Touch({finger(frame, -1, 0), finger(frame, 1, 1)});
        const QVector3D ahead = Viewer.Ground()->Rotation().rotatedVector({0, 0, 1});
        return std::pair(Camera_.CurrentZoom(), std::atan2(ahead.x(), ahead.z()));
    };
    const auto [start, straight] = move(1, 0, 0);
    for (const int frames : {8, 200}) {
        const auto [near, unturned] = move(frames, 50, 0);
        EXPECT_NEAR(near, start - 15, 2);
        EXPECT_EQ(unturned, straight);
        const auto [same, turned] = move(frames, 0, 1);
        EXPECT_EQ(same, start);
        EXPECT_NEAR(std::abs(turned - straight), 1.57f, 0.2);
    }
}

} // namespace
} // namespace Palvo
