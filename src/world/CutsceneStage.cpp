#include "world/CutsceneStage.h"

#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "world/IModels.h"

namespace Palvo {
namespace {

constexpr QVector3D FarAway{2000, 0, 0};
constexpr float Distance = 107; // of the eye
constexpr float AngleOfEye = 14;

} // namespace

CutsceneStage::CutsceneStage(Scene& scene, VisualSet& visuals, float cellsSeen, const Color& sky)
    : _place(scene.Add("Cutscene")) {
    _place->SetPosition(FarAway);
    SceneObject& eye = _place->AddChild("Eye");
    const QQuaternion rotation = QQuaternion::fromEulerAngles(AngleOfEye, 0, 0);
    eye.SetLocalRotation(rotation);
    eye.SetLocalPosition(rotation.rotatedVector({0, 0, -Distance}));
    Camera& camera = eye.Add<Camera>(visuals);
    camera.SetOrthographicSize(cellsSeen * CellSize / 2);
    camera.SetSky(sky);
}

CutsceneStage::~CutsceneStage() {
    if (_place) _place->DestroyNow();
}

} // namespace Palvo
