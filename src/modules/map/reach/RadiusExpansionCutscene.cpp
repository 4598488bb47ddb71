#include "modules/map/reach/RadiusExpansionCutscene.h"

#include "core/Frames.h"
#include "core/ITime.h"
#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IVfxProvider.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/player/MapPetController.h"
#include "modules/map/player/MapPlayer.h"
#include "modules/map/reach/PlayableRadiusRing.h"
#include "modules/map/visitor/RiRazeController.h"
#include "screens/main/MainScreens.h"
#include "ui/contracts/ILoadingScreenService.h"
#include "world/HeldEffect.h"
#include "world/ParticleEffect.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float zoomSpeed = 60; // units a second
constexpr float usualEffectSeconds = 4;

} // namespace

void RadiusExpansionCutscene::Enter(MappingState) {
    _oldDistance = _needs.Camera.Distance;
    _needs.Main.RemoveAllViews();
    SetIsPortrait(true); // while the map still loads, so that nobody sees the companions go
    _needs.Frames.Run(&_visit, Play()).Then(&_visit, [this] {
        _needs.Signal.Fire(MappingState::UpgradedReachPopup);
    });
}

// Also when the player is led away before the end.
void RadiusExpansionCutscene::Exit(MappingState) {
    _visit.Renew();
    _needs.Camera.IsCutSceneOverride = false;
    _needs.Camera.Distance = _oldDistance;
    SetIsPortrait(false);
}

// Nothing stands between the camera and the avatar's face.
void RadiusExpansionCutscene::SetIsPortrait(bool isPortrait) {
    _needs.Camera.IsPortrait = isPortrait;
    _needs.Pet.Object().SetActive(!isPortrait);
    _needs.Visitor.Object().SetActive(!isPortrait);
}

Routine RadiusExpansionCutscene::Play() {
    auto loaded = _needs.Timers.While(&_visit, [this] { return _needs.Loading.IsActive(); });
    co_await loaded;
    _needs.Main.SetActiveViews({&_needs.Blocker});
    const QVector3D ahead = _needs.Player.Object().Forward();
    co_await Turn(-ahead, _needs.Camera.DistanceMin);
    _needs.Player.StartLevelUpEffect();
    const auto seconds = co_await PlayEffect();
    co_await Seconds{seconds};
    co_await Turn(ahead, _needs.Camera.DistanceMax);
    SetIsPortrait(false);
    co_await _needs.Ring.AnimatePlayerRadiusToNewSize();
    co_await Zoom(_oldDistance);
}

Routine RadiusExpansionCutscene::Turn(QVector3D direction, float distance) {
    _needs.Camera.SetupOrbitToFaceLookVector(direction);
    co_await Zoom(distance);
    while (_needs.Camera.IsCutSceneOverride) {
        co_await NextFrame{};
    }
}

Routine RadiusExpansionCutscene::Zoom(float distance) {
    float& now = _needs.Camera.Distance;
    while (now != distance) {
        const float step = _needs.Time.DeltaTime() * zoomSpeed;
        now += std::clamp(distance - now, -step, step);
        co_await NextFrame{};
    }
}

Promise<float> RadiusExpansionCutscene::PlayEffect() {
    return _needs.Vfx.ReachUpgradeEffect()
        .Then(&_visit,
              [this](const Ref<const Asset>& effect) {
                  return PlayOnce(_needs.Player.Object(), _needs.Objects, *effect, 1).Duration();
              })
        .Catch(&_visit, [](const std::exception&) { return usualEffectSeconds; });
}

} // namespace Palvo
