#include "world/Stage.h"

#include "engine/render/Camera.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"
#include "world/FestiveLook.h"

namespace Palvo {
namespace {

constexpr float farAway = 2000;     // from whatever the player saw before
constexpr float belowGround = -300; // where the map does not fade what stands in the way

} // namespace

void SetUpStage(SceneObject& stage, Camera& camera, const VisualSet& visuals, float heightSeen,
                float middle) {
    const Camera* world = visuals.MainCamera();
    const QVector3D before = world ? world->Object().Position() : QVector3D();
    stage.SetPosition({before.x() + farAway, belowGround, before.z()});
    camera.SetView("MapSceneView"); // which has the light that it is told
    camera.SetLook(FestiveLook(180));
    camera.SetFieldOfView(30);
    const QQuaternion look = QQuaternion::fromEulerAngles(24, 180, 0); // at its front
    const float distance = heightSeen / 2 / 0.268f;
    camera.Object().SetPosition(stage.Position() + QVector3D(0, middle, 0) -
                                look.rotatedVector({0, 0, distance}));
    camera.Object().SetRotation(look);
}

} // namespace Palvo
