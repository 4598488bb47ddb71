#include "modules/map/camera/MapCamera.h"
#include "core/tests/FakeTime.h"
#include "engine/render/Camera.h"
#include "engine/render/Collider.h"
#include "engine/render/InstanceRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"
#include "foundation/tests/FakeInput.h"
#include "modules/map/IMapClickable.h"
#include "modules/map/camera/MapPointer.h"
#include "modules/map/ground/PlayerSight.h"
#include "modules/map/player/MapCompanion.h"

#include <gtest/gtest.h>

#include <cmath>

namespace Palvo {
namespace {

struct Chest final : Component, IMapClickable {
    int Clicks = 0;
    void OnClicked() override { ++Clicks; }
};

struct MapCameraTest : testing::Test {
    Frames Loop;
    FakeTime Time;
    VisualSet Visuals;
    FakeInput Input;
    FakeUiHitTest Ui;
    Scene World{Loop};
    SceneObject& Avatar = World.Add("Avatar");
    SceneObject& Eye = World.Add("Eye");
    Camera& Lens = Eye.Add<Camera>(Visuals);
    MapCamera& View = Eye.Add<MapCamera>(Lens, Time, Input, Ui);

    MapCameraTest() {
        Avatar.SetPosition({100, 0, -40});
        View.SetTarget(Avatar);
        Frame({});
    }
    ~MapCameraTest() override { World.Clear(); }

    void Frame(std::vector<FrameTouch> fingers, float seconds = 0.02f) {
        Input.Fingers = std::move(fingers);
        Time.Advance(seconds);
        Loop.Advance(seconds);
    }
    // A finger at an angle around the avatar.
    void Circle(float degrees, TouchPhase phase = TouchPhase::Moved) {
        const Vector2 middle = Lens.WorldToScreenPoint(Avatar.Position());
        const float angle = degrees / 57.29578f;
        Frame(
            {FakeInput::Finger({middle.X + 100 * std::cos(angle), middle.Y + 100 * std::sin(angle)}, phase)});
    }
    float Yaw() const {
        const QVector3D forward = Eye.Forward();
        return std::atan2(forward.x(), forward.z()) * 57.29578f;
    }
};

TEST_F(MapCameraTest, LooksAtTheAvatarAndGoesAlong) {
    EXPECT_NEAR((Eye.Position() - Avatar.Position()).length(), MapCamera::StartDistance, 0.01);
    const Vector2 before = Lens.WorldToScreenPoint(Avatar.Position());
    Avatar.SetPosition({130, 0, 10});
    Frame({});
    const Vector2 after = Lens.WorldToScreenPoint(Avatar.Position());
    EXPECT_NEAR(before.X, after.X, 0.1);
    EXPECT_NEAR(before.Y, after.Y, 0.1);
}

TEST_F(MapCameraTest, NothingHidesThoseWhoGoAlong) {
    Lens.SetFieldOfView(50);
    EXPECT_NEAR(Lens.WorldToScreenPoint(Avatar.Position()).Y, 960 / 3., 15) << "two thirds down";
    SceneObject& pet = World.Add("Pet");
    pet.SetPosition(Avatar.Position() + QVector3D(20, 0, 10));
    const QVector3D house = pet.Position() - QVector3D(0, 0, 3);
    const auto fading = [&] { return View.Sight()->Fading(house, {3, 0}, {0, 2}, 7, 1); };
    EXPECT_EQ(fading(), 0);
    View.KeepInSight(pet);
    Frame({});
    EXPECT_EQ(fading(), 1);
    EXPECT_EQ(View.Sight()->Fading(house, {3, 0}, {0, 2}, 7, 1, false), 0) << "a castle stays";
    pet.SetActive(false);
    Frame({});
    EXPECT_EQ(fading(), 0);
}

TEST_F(MapCameraTest, NothingHidesAShopThatItFrames) {
    SceneObject& shop = World.Add("Shop");
    shop.SetPosition(Avatar.Position() + QVector3D(0, 0, 20));
    shop.Add<Collider>(MeshBounds{{-5, 0, -3}, {5, 12, 3}});
    View.SetViewTarget(shop);
    for (int i = 0; i < 500; ++i) Frame({});
    const QVector3D towardsEye = (Eye.Position() - shop.Position()) * 0.4f;
    for (const float aside : {-4.f, 0.f, 4.f, 14.f}) {
        const QVector3D tree = shop.Position() + QVector3D(aside + towardsEye.x(), 0, towardsEye.z());
        EXPECT_EQ(View.Sight()->Fading(tree, {1, 0}, {0, 1}, 8, 1) > 0.5f, aside < 14) << aside;
    }
}

TEST_F(MapCameraTest, WhoGoesAlongGivesWayToThePlayer) {
    SceneObject& guest = World.Add("Guest");
    guest.Add<Collider>(MeshBounds{{-1, 0, -1}, {1, 8, 1}});
    const auto& body = guest.Add<MeshRenderer>(std::make_shared<const Mesh>(), Visuals);
    View.Distance = View.DistanceMin;
    Frame({});
    for (const bool isBefore : {true, false}) {
        guest.SetPosition(Avatar.Position() + QVector3D(0, 0, isBefore ? -14 : 14));
        MapCompanion::GiveWay(guest, *View.Sight());
        EXPECT_EQ(body.Opacity() < 0.3f, isBefore);
    }
}

TEST_F(MapCameraTest, TurnsWithAFingerThatCirclesTheAvatar) {
    Circle(179);
    Circle(181); // over the line where angles begin anew
    EXPECT_NEAR(Yaw(), 2, 0.01);
    Circle(181, TouchPhase::Stationary); // a slow finger moves in some frames only
    Circle(187);
    EXPECT_NEAR(Yaw(), 8, 0.01);
    Frame({});
    Circle(90); // elsewhere
    EXPECT_NEAR(Yaw(), 8, 0.01);
}

TEST_F(MapCameraTest, ZoomsWithinItsLimitsAndLooksSteeperFromAfar) {
    const auto pinch = [&](float wider) {
        Frame({FakeInput::Finger({100, 100}, TouchPhase::Stationary),
               FakeInput::Finger({300, 100}, TouchPhase::Moved, {wider, 0}, 1)});
    };
    const float pitch = -Eye.Forward().y();
    pinch(0);
    EXPECT_EQ(View.Distance, View.StartDistance);
    for (int i = 0; i < 100; ++i) pinch(-1);
    EXPECT_EQ(View.Distance, View.DistanceMax);
    EXPECT_GT(-Eye.Forward().y(), pitch);
    pinch(50);
    EXPECT_EQ(View.Distance, View.DistanceMax - 3); // at most so much in a frame
    Input.Wheel = 100;
    Frame({});
    EXPECT_EQ(View.Distance, View.DistanceMin);
}

TEST_F(MapCameraTest, GlidesToWhatItFramesAndBackToAPlayerWhoWalks) {
    SceneObject& castle = World.Add("Castle");
    castle.SetPosition({300, 0, 300});
    View.SetViewTarget(castle);
    EXPECT_FALSE(View.IsViewingPlayer());
    for (int i = 0; i < 200; ++i) Frame({});
    EXPECT_LT(Eye.Position().distanceToPoint({309.6f, 12, 319.2f}), 0.5);

    View.DismissViewTarget();
    for (int i = 0; i < 400; ++i) {
        Avatar.SetPosition(Avatar.Position() + QVector3D(0.2f, 0, 0));
        Frame({});
    }
    const float yaw = Yaw();
    Circle(10);
    Circle(14);
    EXPECT_NEAR(Yaw(), yaw + 4, 0.01); // it has arrived: fingers turn it again
}

TEST_F(MapCameraTest, KeepsTheAvatarInItsPlaceWhileItTurnsToWhatLiesBehind) {
    Lens.SetFieldOfView(50);
    const Vector2 place = Lens.WorldToScreenPoint(Avatar.Position());
    View.GlideToFace(Avatar.Position() - QVector3D(1, 0, 100));
    for (int i = 0; i < 300; ++i) {
        Frame({});
        const Vector2 now = Lens.WorldToScreenPoint(Avatar.Position()) - place;
        EXPECT_LT(std::hypot(now.X, now.Y), 5);
    }
    EXPECT_NEAR(Yaw(), -179.4f, 0.5f);
}

TEST_F(MapCameraTest, KeepsATraderInSightOnTheWayToTheirFace) {
    Lens.SetFieldOfView(50);
    SceneObject& trader = World.Add("Trader"); // who looks away
    trader.SetPosition(Avatar.Position() + QVector3D(-20, 0, 10));
    View.SetViewTarget(trader);
    for (int i = 0; i < 200; ++i) {
        Frame({});
        const Vector2 face = Lens.WorldToScreenPoint(trader.Position() + QVector3D(0, 8, 0));
        EXPECT_TRUE(face.X > 0 && face.X < Lens.PixelSize().width() && face.Y > 0 &&
                    face.Y < Lens.PixelSize().height())
            << i << ": " << face.X << " " << face.Y;
    }
}

// However many frames a second the phone shows.
TEST_F(MapCameraTest, TurnsByItselfUntilItLooksTheWantedWay) {
    for (const float frame : {0.01f, 0.016f, 0.1f, 0.3f}) {
        View.SetupOrbitToFaceLookVector({1, 0, 1});
        float seconds = 0;
        for (; View.IsCutSceneOverride && seconds < 5; seconds += frame) Frame({}, frame);
        EXPECT_LT(seconds, 1.5);
        EXPECT_NEAR(Yaw(), 45, 0.01);

        SceneObject& chest = World.Add("Chest");
        chest.SetPosition(Avatar.Position() + QVector3D(-30, 0, -30));
        View.SetupOrbitToFaceMapItem(chest);
        for (seconds = 0; seconds < 3; seconds += frame) Frame({}, frame);
        EXPECT_NEAR(Yaw(), -135, 0.5);
    }
}

TEST_F(MapCameraTest, ATapMeansWhatIsSeenThere) {
    // A chest stands behind a castle with a tower, whose box covers it.
    const auto wall = [](float left, float right, float top) {
        Mesh mesh;
        for (const auto& [x, y] : {std::pair{left, 0.f}, {right, 0.f}, {right, top}, {left, top}})
            mesh.Vertices.push_back({{x, y, 0}, {}, {}});
        mesh.Indices = {0, 1, 2, 0, 2, 3};
        return std::make_shared<const Mesh>(std::move(mesh));
    };
    const auto stand = [&](QVector3D place, float width, const std::shared_ptr<const Mesh>& limb) -> Chest& {
        SceneObject& object = World.Add("Thing");
        object.SetPosition(Avatar.Position() + place);
        object.Add<Collider>(MeshBounds{{-width, 0, -width}, {width, 20, width}});
        object.Add<InstanceRenderer>(Visuals).Instances = {{limb, {{5, 0, 0}, {}}, {}}};
        return object.Add<Chest>();
    };
    Chest &castle = stand({0, 0, 0}, 10, wall(-4, 4, 20)), &chest = stand({-10, 0, 20}, 6, wall(-5, 5, 5));
    World.Add("Pointer").Add<MapPointer>(View, Input);
    const auto tap = [&](QVector3D seen, QVector3D gone = {}, float slide = 0) {
        castle.Clicks = chest.Clicks = 0;
        const Vector2 place = Lens.WorldToScreenPoint(Avatar.Position() + seen);
        Frame({FakeInput::Finger(place, TouchPhase::Began)});
        Avatar.SetPosition(Avatar.Position() + gone); // and the view goes along
        if (slide) Frame({FakeInput::Finger({place.X + slide, place.Y}, TouchPhase::Moved)});
        Frame({FakeInput::Finger(place, TouchPhase::Ended)});
        Avatar.SetPosition(Avatar.Position() - gone);
        Frame({});
        return std::pair(castle.Clicks, chest.Clicks);
    };
    const QVector3D tower(5, 10, 0), lid(-5, 2, 20), besideTheTower(-5, 10, 0);
    EXPECT_EQ(tap(tower), std::pair(1, 0));
    EXPECT_EQ(tap(lid), std::pair(0, 1));
    EXPECT_EQ(tap(besideTheTower), std::pair(1, 0)) << "small things have room for large fingers";
    EXPECT_EQ(tap(lid, {40, 0, 0}), std::pair(0, 1)) << "it was there when the finger came down";
    EXPECT_EQ(tap(tower, {}, 200), std::pair(0, 0));
}

} // namespace
} // namespace Palvo
