#include "world/Stage.h"

#include "engine/render/Camera.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"

namespace Palvo {
namespace {

constexpr float farAway = 2000;     // from whatever the player saw before
constexpr float belowGround = -300; // where the map does not fade what stands in the way

} // namespace

void SetUpStage(SceneObject& stage, Camera& camera, const VisualSet& visuals, float heightSeen,
                float middle) {
    bool hasPerspective = false;
    QVector3D before;
    if (const Camera* world = visuals.MainCamera()) {
        before = world->Object().Position();
        hasPerspective = world->FieldOfView() > 0;
        camera.SetView(world->View());
        camera.SetLook(world->Look());
    }
    stage.SetPosition({before.x() + farAway, hasPerspective ? belowGround : 0, before.z()});
    camera.SetFieldOfView(hasPerspective ? 30 : 0);
    camera.SetOrthographicSize(heightSeen / 2);
    const QQuaternion look = QQuaternion::fromEulerAngles(24, 180, 0); // at its front
    const float distance = hasPerspective ? heightSeen / 2 / 0.268f : 60;
    camera.Object().SetPosition(stage.Position() + QVector3D(0, middle, 0) -
                                look.rotatedVector({0, 0, distance}));
    camera.Object().SetRotation(look);
}

} // namespace Palvo
