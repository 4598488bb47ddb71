#include "screens/matchmaking/MatchmakingCutsceneController.h"

#include "core/Background.h"
#include "core/Errors.h"
#include "core/ITime.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"
#include "foundation/content/AssetBundleExtensions.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "screens/matchmaking/MatchmakingOpponentViewModel.h"
#include "world/IModels.h"
#include "world/WorldObjects.h"

#include <cmath>

namespace Palvo {
namespace {

constexpr float globeTurnSpeed = 20; // degrees a second
constexpr float facingSeconds = 0.25f,
                restSeconds = 0.625f;                  // until the arrow shows, and until the camera flies
constexpr float enlargement = 10;                      // of the globe, so that no camera cuts into it
constexpr float globeHeightSeen = 25.5f * enlargement; // at first
constexpr float globeAboveMiddle = 0.05f;              // of that: the player's army stands below
constexpr float globeHeightInTheEnd = 7 * enlargement;
constexpr float globeFarAway = 2000, globeBelowGround = -400; // with perspective: there, nothing fades
const QQuaternion globeView = QQuaternion::fromEulerAngles(12, 0, 0);

// What goes so far in each of thirty frames a second.
float Eased(float share, float seconds) { return 1 - std::pow(1 - share, 30 * seconds); }

QQuaternion LookTowards(const QVector3D& direction) {
    return QQuaternion::fromDirection(direction, {0, 1, 0});
}

} // namespace

QVector3D MatchmakingCutsceneController::GetPositionOnPlanet(float latitude, float longitude) {
    return Globe::PositionOf(latitude, longitude);
}

Promise<> MatchmakingCutsceneController::SetupGlobe() {
    _idle.Renew();
    if (_phase != Phase::Away) return _setup;
    _phase = Phase::Turning;
    return _setup = LoadGlobe().Then(&_visit, [this](const Globe::Meshes& meshes) { Show(meshes); });
}

// It is made once, also if the player leaves meanwhile.
Promise<Globe::Meshes> MatchmakingCutsceneController::LoadGlobe() {
    if (!_loading || _loading->IsRejected())
        _loading = _needs.Models.Load()
                       .Then(this, [this] { return _needs.Bundles.Models(); })
                       .Then(this, [this](const Ref<const Bundle>& bundle) {
                           const auto map =
                               AssetBundleExtensions::FetchAsset(bundle, AssetType::Text, "Earth");
                           return InBackground(_worker, _needs.Timers, this,
                                               Globe::Prepare(map->Data, _needs.Models));
                       });
    return *_loading;
}

SceneObject& MatchmakingCutsceneController::Add(const char* name, const std::shared_ptr<const Mesh>& mesh) {
    SceneObject& part = Object().AddChild(name);
    part.SetLocalScale({enlargement, enlargement, enlargement});
    part.Add<MeshRenderer>(mesh, _needs.Visuals).SetCastsShadow(false);
    return part;
}

void MatchmakingCutsceneController::Show(const Globe::Meshes& meshes) {
    const Camera* world = _needs.Visuals.MainCamera();
    if (!world) throw Error("Nobody would see the globe");
    const bool hasPerspective = world->FieldOfView() > 0;
    Object().SetPosition({globeFarAway, hasPerspective ? globeBelowGround : 0, 0});
    _globe = Add("Earth", meshes.Earth);
    _clouds = Add("Clouds", meshes.Clouds);
    _heaven = Add("Stars", meshes.Stars);
    _globe->SetLocalRotation(LookTowards({0, 0, -1}) * LookTowards(GetPositionOnPlanet(20, 0)).conjugated());

    _camera.SetView(world->View());
    _camera.SetFieldOfView(hasPerspective ? 30 : 0);
    WorldLook look;
    look.Sky = look.Fog = _needs.Models.ColorOf("space");
    look.Light = {1, 0.95f, 0.86f};
    look.Ambient = {0.62f, 0.6f, 0.68f};
    look.LightAngles = {38, 40, 0};
    _camera.SetLook(look);
    _flown = 0;
    PlaceCamera();
    Object().SetActive(true);
    if (_phase == Phase::Facing) Face();
}

void MatchmakingCutsceneController::Destroy() {
    _visit.Renew();
    _phase = Phase::Away;
    Object().SetActive(false);
    for (SceneRef<SceneObject>* part : {&_globe, &_clouds, &_heaven, &_arrow})
        if (*part) (*part)->DestroyNow();
    // Whoever searches again soon need not wait for it.
    _idle.Renew();
    _needs.Timers.Wait(&_idle, 60).Then(&_idle, [this] { _loading.reset(); });
}

void MatchmakingCutsceneController::SetArrowTargetPositionAndCenterPoint(float latitude, float longitude) {
    if (_phase == Phase::Away) return;
    _target = GetPositionOnPlanet(latitude, longitude);
    const QVector3D toCamera = globeView.rotatedVector({0, 0, -1});
    _targetRotation = LookTowards(toCamera) * LookTowards(_target).conjugated();
    _phase = Phase::Facing;
    _scale = 1;
    if (_globe) Face(); // else as soon as it is there
}

void MatchmakingCutsceneController::Face() {
    _needs.Timers.Wait(&_visit, facingSeconds)
        .Then(&_visit,
              [this] {
                  PointArrow();
                  return _needs.Timers.Wait(&_visit, restSeconds);
              })
        .Then(&_visit, [this] { _phase = Phase::Flying; });
}

void MatchmakingCutsceneController::PointArrow() {
    _phase = Phase::Pointing;
    _globe->SetLocalRotation(_targetRotation);
    SceneObject* arrow = _needs.Objects.AddModel(Object(), "MatchmakingArrow");
    if (!arrow) return;
    // It stands upright on the screen, and points down at the place.
    arrow->SetPosition(PlaceInScene(_target * 1.05f));
    arrow->SetLocalRotation(globeView);
    arrow->SetLocalScale({1.1f, 1.1f, 1.1f});
    _arrow = arrow;
}

QVector3D MatchmakingCutsceneController::PlaceInScene(const QVector3D& onGlobe) const {
    return Object().Position() + _targetRotation.rotatedVector(onGlobe) * enlargement;
}

void MatchmakingCutsceneController::Update() {
    if (!_globe) return;
    const float seconds = _needs.Time.DeltaTime();
    const auto turn = [seconds](SceneObject& part, float speed) {
        part.SetLocalRotation(QQuaternion::fromEulerAngles(0, speed * seconds, 0) * part.LocalRotation());
    };
    turn(*_clouds, 0.3f * globeTurnSpeed);
    turn(*_heaven, 0.1f * globeTurnSpeed);
    if (_phase == Phase::Turning)
        turn(*_globe, globeTurnSpeed);
    else if (_phase == Phase::Facing)
        _globe->SetLocalRotation(
            QQuaternion::nlerp(_globe->LocalRotation(), _targetRotation, Eased(0.25f, seconds)));
    if (_phase != Phase::Flying) return;
    _flown += (1 - _flown) * Eased(0.15f, seconds);
    _scale += 1.5f * seconds;
    _needs.Opponent.SetScaleValue(_scale);
    const float above = enlargement * (1 + 1.2f * _flown); // it flies through the clouds
    _clouds->SetLocalScale({above, above, above});
    PlaceCamera();
}

void MatchmakingCutsceneController::PlaceCamera() {
    const float height = globeHeightSeen + (globeHeightInTheEnd - globeHeightSeen) * _flown;
    const QVector3D middle =
        Object().Position() - globeView.rotatedVector({0, globeAboveMiddle * globeHeightSeen, 0});
    const QVector3D seen = _flown > 0 ? middle + (PlaceInScene(_target) - middle) * _flown : middle;
    const float distance =
        _camera.FieldOfView() > 0 ? height / 2 / std::tan(_camera.FieldOfView() / 114.59f) : 200;
    _camera.SetOrthographicSize(height / 2);
    _camera.Object().SetPosition(seen - globeView.rotatedVector({0, 0, distance}));
    _camera.Object().SetRotation(globeView);
}

} // namespace Palvo
