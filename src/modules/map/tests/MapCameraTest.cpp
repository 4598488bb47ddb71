#include "modules/map/camera/MapCamera.h"
#include "core/tests/FakeTime.h"
#include "engine/render/Camera.h"
#include "engine/render/Collider.h"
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
    EXPECT_TRUE(View.CanClickMapEntities());
    Circle(187);
    EXPECT_NEAR(Yaw(), 8, 0.01);
    EXPECT_FALSE(View.CanClickMapEntities()); // it is no tap any more

    Circle(187, TouchPhase::Stationary);
    Circle(90); // begins anew after a rest
    EXPECT_NEAR(Yaw(), 8, 0.01);
    Frame({});
    EXPECT_TRUE(View.CanClickMapEntities());

    Ui.IsOver = true;
    Circle(10);
    Circle(40);
    EXPECT_NEAR(Yaw(), 8, 0.01);
}

TEST_F(MapCameraTest, ZoomsWithinItsLimitsAndLooksSteeperFromAfar) {
    const auto pinch = [&](float apart) {
        Frame({FakeInput::Finger({100, 100}, TouchPhase::Stationary),
               FakeInput::Finger({100 + apart, 100}, TouchPhase::Moved, {}, 1)});
    };
    const float pitch = -Eye.Forward().y();
    for (int i = 0; i < 100; ++i) pinch(500 - float(i));
    EXPECT_EQ(View.Distance, View.DistanceMax);
    EXPECT_GT(-Eye.Forward().y(), pitch);
    pinch(500);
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

TEST_F(MapCameraTest, TurnsByItselfUntilItLooksTheWantedWay) {
    View.SetupOrbitToFaceLookVector({1, 0, 1});
    int frames = 0;
    for (; View.IsCutSceneOverride && frames < 500; ++frames) Frame({}, 0.1f);
    EXPECT_LT(frames, 500);
    for (int i = 0; i < 100; ++i) Frame({}, 0.1f);
    EXPECT_NEAR(Yaw(), 45, 12);
}

TEST_F(MapCameraTest, TellsWhatWasTappedButNotWhatAGestureBeganOn) {
    SceneObject& object = World.Add("Chest");
    object.SetPosition(Avatar.Position());
    object.Add<Collider>(MeshBounds{{-3, 0, -3}, {3, 6, 3}});
    Chest& chest = object.Add<Chest>();
    World.Add("Pointer").Add<MapPointer>(View, Input);
    const Vector2 place = Lens.WorldToScreenPoint(Avatar.Position() + QVector3D(0, 2, 0));

    Frame({FakeInput::Finger(place, TouchPhase::Began)});
    Frame({FakeInput::Finger(place, TouchPhase::Ended)});
    EXPECT_EQ(chest.Clicks, 1);

    Frame({FakeInput::Finger(place, TouchPhase::Began)});
    Frame({FakeInput::Finger({place.X + 200, place.Y}, TouchPhase::Moved)});
    Frame({FakeInput::Finger(place, TouchPhase::Ended)});
    EXPECT_EQ(chest.Clicks, 1);
}

} // namespace
} // namespace Palvo
