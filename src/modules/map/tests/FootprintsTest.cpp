#include "modules/map/view/Footprints.h"
#include "core/Frames.h"
#include "engine/scene/Scene.h"
#include "modules/map/player/MapCompanion.h"

#include <gtest/gtest.h>

#include <cmath>

namespace Palvo {
namespace {

TEST(FootprintsTest, NobodyStandsInWhatIsBuilt) {
    Frames frames;
    Scene scene(frames);
    SceneObject& castle = scene.Add("Castle");
    castle.SetPosition({100, 0, 50});
    Footprints footprints;
    footprints.Set(castle, 4);
    footprints.Set(castle, 6); // it has grown
    const auto beside = [&](float east, float north) {
        return footprints.Beside(castle.Position() + QVector3D(east, 0, north)) - castle.Position();
    };
    const std::pair<QVector3D, QVector3D> cases[] = {
        {{0, 0, 0}, {0, 0, -6}},                              // before the door
        {{0, 0, -2}, {0, 0, -6}},  {{5.9f, 0, 0}, {6, 0, 0}}, // to the side where they are
        {{0, 0, 5.9f}, {0, 0, 6}}, {{-7, 0, 1}, {-7, 0, 1}},
    };
    for (const auto& [place, wanted] : cases)
        EXPECT_NEAR((beside(place.x(), place.z()) - wanted).length(), 0, 0.15f)
            << place.x() << ", " << place.z();
    // Who goes along keeps off the avatar, too, which stands before the door.
    SceneObject& friendly = scene.Add("Friend");
    MapCompanion companion(-6, 0.1f);
    const QVector3D avatar = castle.Position() + QVector3D(0, 0, -6);
    companion.Start(friendly, avatar + QVector3D(0, 0, 1));
    for (int i = 0; i < 100; ++i) // the last step is tiny
        companion.Follow(friendly, i ? avatar + QVector3D(8e-6f, 0, 0) : avatar, {0, 90, 0}, footprints,
                         0.05f);
    EXPECT_GT(friendly.Position().distanceToPoint(avatar), 3);
    castle.DestroyNow();
    EXPECT_EQ(footprints.Beside({100, 0, 50}), QVector3D(100, 0, 50));
}

TEST(FootprintsTest, WhoGoesAlongGoesRoundTheAvatarAndLeavesItInSight) {
    Frames frames;
    Scene scene(frames);
    SceneObject& pet = scene.Add("Pet");
    MapCompanion companion(11, 0.8f);
    QVector3D avatar;
    companion.Start(pet, avatar);
    for (const float step : {0.1f, -0.1f, 0.1f, -0.1f}) { // north, and back towards the camera
        for (int i = 0; i < 300; ++i) {
            avatar.setZ(avatar.z() + step);
            companion.Follow(pet, avatar, avatar + QVector3D(0, 60, -60), {}, 0.02f);
            EXPECT_GT(pet.Position().distanceToPoint(avatar), 5);
        }
        if (step < 0) EXPECT_GT(std::abs(pet.Position().x()), 5);
        EXPECT_GT(pet.Forward().z() * step, 0.09f) << "it walks tail first";
    }
    for (const float step : {0.1f, -0.1f, 0.1f, -0.1f}) // east and west
        for (int i = 0; i < 300; ++i) {
            avatar.setX(avatar.x() + step);
            companion.Follow(pet, avatar, avatar + QVector3D(-10, 25, -40), {}, 0.02f);
            const QVector3D way = pet.Position() - avatar;
            EXPECT_FALSE(way.z() < 0 && std::abs(way.x()) < 4) << "it runs past the camera";
        }
}

} // namespace
} // namespace Palvo
