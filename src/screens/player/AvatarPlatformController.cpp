#include "screens/player/AvatarPlatformController.h"

#include "core/ITime.h"
#include "core/Log.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IVfxProvider.h"
#include "screens/player/AvatarSelectionViewModel.h"
#include "stores/player/IPlayerProfile.h"
#include "world/HeldEffect.h"
#include "world/IModels.h"
#include "world/Stage.h"
#include "world/WorldObjects.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float heightSeen = 62;
constexpr float middle = 4;    // the figure stands in the upper half, above the portraits
constexpr float aside = 55;    // where a platform cannot be seen
constexpr float slide = 0.2f;  // seconds, in which no other one can be chosen
const QVector3D lightOnFaces(38, 215, 0);
constexpr float restBeforeTurning = 1.5f;
constexpr float secondsPerRotation = 10;

// Fast at first, and slow in the end.
float Eased(float time) {
    const float share = std::clamp(time / slide, 0.f, 1.f);
    return share * (2 - share);
}

} // namespace

AvatarPlatformController::AvatarPlatformController(Camera& camera, const Needs& needs)
    : _camera(camera), _needs(needs) {
    needs.Selection.AvatarChangedEvent.Subscribe(this, &AvatarPlatformController::SetupAvatar);
}

void AvatarPlatformController::Enable() {
    if (!Object().IsActive()) {
        SetUpStage(Object(), _camera, _needs.Visuals, heightSeen, middle);
        WorldLook look = _camera.Look();
        look.LightAngles = lightOnFaces;
        _camera.SetLook(look);
    }
    Object().SetActive(true);
    _needs.Models.Load()
        .Then(this,
              [this] {
                  SetupPlatforms();
                  return _needs.Profile.GetProfilePic();
              })
        .Then(this, [this](const std::pair<int32_t, Sprite>& picture) { SetupAvatar(picture.first); })
        .Catch(this, [this](const std::exception& error) {
            Log::Exception(error, "AvatarPlatformController.SetupPlatforms");
            _needs.Selection.CanSelect = true;
        });
}

void AvatarPlatformController::Disable() {
    if (_isShifting) ShiftPlatformIn(slide);
    Object().SetActive(false);
}

void AvatarPlatformController::SetupPlatforms() {
    for (Platform& platform : _platforms) {
        if (platform.Root) continue;
        platform.Root = &Object().AddChild("AvatarPlatform");
        platform.Root->SetLocalPosition({aside, 0, 0});
        _needs.Objects.AddModel(*platform.Root, "AvatarPlatform");
    }
}

// A figure that is missing leaves its platform empty.
void AvatarPlatformController::SetupAvatar(int avatar) {
    if (_isShifting || avatar == _currentAvatar || !Other().Root) {
        _needs.Selection.CanSelect = !_isShifting;
        return;
    }
    _newAvatar = avatar;
    _isShifting = true;
    _shiftTime = 0;
    Platform& next = Other();
    next.Root->SetLocalRotation({});
    next.Avatar = _needs.Objects.AddModel(*next.Root, "Avatar" + std::to_string(avatar));
    if (!next.Avatar)
        Log::Exception("There is no figure for avatar " + std::to_string(avatar),
                       "AvatarPlatformController.SetupAvatar");
}

void AvatarPlatformController::Update() {
    const float seconds = _needs.Time.DeltaTime();
    _isShifting ? ShiftPlatformIn(seconds) : TurnPlatform(seconds);
}

void AvatarPlatformController::ShiftPlatformIn(float seconds) {
    _shiftTime += seconds;
    const float from = _newAvatar > _currentAvatar ? -aside : aside; // the camera looks the other way
    if (_currentAvatar >= 0) Centre().Root->SetLocalPosition({-from * Eased(_shiftTime), 0, 0});
    Other().Root->SetLocalPosition({from * (1 - Eased(_shiftTime)), 0, 0});
    if (_shiftTime < slide) return;
    if (Centre().Avatar) Centre().Avatar->DestroyNow();
    _isSecondAtCentre = !_isSecondAtCentre;
    _currentAvatar = _newAvatar;
    _isShifting = false;
    _restTime = 0;
    _needs.Selection.CanSelect = true;
    _needs.Vfx.AvatarPlatformDust().Then(WhileActive(), [this](const Ref<const Asset>& effect) {
        PlayOnce(Object(), _needs.Objects, *effect, 1);
    });
}

void AvatarPlatformController::TurnPlatform(float seconds) {
    _restTime += seconds;
    SceneObject* platform = Centre().Root ? &*Centre().Root : nullptr;
    if (!platform || _restTime < restBeforeTurning) return;
    const QQuaternion turn = QQuaternion::fromEulerAngles(0, seconds * 360 / secondsPerRotation, 0);
    platform->SetLocalRotation(platform->LocalRotation() * turn);
}

} // namespace Palvo
