#include "engine/render/Sight.h"
#include "core/Frames.h"
#include "engine/render/Camera.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(Sight, SeesWhatStandsInThePicture) {
    Frames frames;
    VisualSet visuals;
    Scene scene(frames); // its camera is one of them
    SceneObject& eye = scene.Add("Eye");
    eye.SetLocalPosition({0, 0, -10});
    Camera& camera = eye.Add<Camera>(visuals);
    camera.SetPixelSize({100, 200});
    const auto sees = [&](const QVector3D& place, float reach = 0) {
        const MeshBounds cube{{-1, -1, -1}, {1, 1, 1}};
        return Sight(camera).Sees(StandingBox(cube, place, {}, {1, 1, 1}), reach);
    };
    camera.SetFieldOfView(90); // at a distance of 10 it sees 5 to the sides and 10 up and down
    EXPECT_TRUE(sees({0, 0, 0}));
    EXPECT_TRUE(sees({5.5f, 0, 0}));
    EXPECT_FALSE(sees({7.5f, 0, 0}));
    EXPECT_TRUE(sees({7.5f, 0, 20})) << "it sees more further away";
    EXPECT_FALSE(sees({0, -13, 0}));
    EXPECT_TRUE(sees({0, -13, 0}, 3)) << "what it throws around it";
    EXPECT_FALSE(sees({0, 0, -20})) << "it lies behind";
    EXPECT_FALSE(sees({0, 0, Camera::Reach})) << "it is not drawn so far away";
    eye.SetLocalRotation(QQuaternion::fromEulerAngles(0, 180, 0));
    EXPECT_TRUE(sees({0, 0, -20}));
    camera.SetFieldOfView(0);
    camera.SetOrthographicSize(10);
    EXPECT_TRUE(sees({5.5f, 10.5f, 50})) << "without perspective it looks from far away";
    EXPECT_FALSE(sees({7.5f, 0, 50}));
}

} // namespace
} // namespace Palvo
