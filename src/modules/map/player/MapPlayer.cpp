#include "modules/map/player/MapPlayer.h"

#include "core/ITime.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IVfxProvider.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/location/ISlowDownService.h"
#include "modules/map/view/Footprints.h"
#include "modules/map/view/RoundShadow.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/contracts/ILoadingScreenService.h"
#include "world/HeldEffect.h"
#include "world/IModels.h"
#include "world/ModelAnimator.h"
#include "world/WorldObjects.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float avatarScale = 0.4f;
// A little longer than from one fix to the next, so that whoever keeps walking never stops in between.
constexpr float walkSeconds = 1.1f;
constexpr float sidestepSpeed = 5;
constexpr float farJumpSeconds = walkSeconds + 0.75f;
const std::string farJumpTask = "FarLocationChange";

} // namespace

MapPlayer::MapPlayer(const Needs& needs) : _needs(needs) {}

bool MapPlayer::IsShown() const { return Object().IsActiveInHierarchy(); }

void MapPlayer::Awake() {
    _needs.LocationManager.OnOriginSet.Subscribe(this, [this](const Vector2&) { OnOriginSet(); });
    _needs.LocationManager.OnLocationChanged.Subscribe(this, &MapPlayer::OnLocationChanged);
    _needs.SlowDownService.OnSlowDownUpdated.Subscribe(this, &MapPlayer::ShouldPlayDragAnimation);
}

void MapPlayer::OnEnable() {
    if (!std::exchange(_firstEnable, false)) OnLocationChanged(_needs.LocationManager.PlayerCoordinates());
}

void MapPlayer::Start() {
    const auto replace = [this](const std::pair<int32_t, Sprite>& picture) {
        ReplaceAvatarModel(picture.first);
    };
    _needs.PlayerProfile.OnProfilePicChanged.Subscribe(this, replace);
    _needs.PlayerProfile.GetProfilePic().Then(this, replace).Catch(this, [](const std::exception_ptr& error) {
        Log::Exception(error, "MapPlayer.Start");
    });
}

void MapPlayer::ReplaceAvatarModel(int picture) {
    Log::Event("Player.Avatar.(" + std::to_string(picture) + ")", "Analytics");
    _picture = picture;
    if (std::exchange(_isReplacingAvatar, true)) return; // the one that loads becomes the latest
    _needs.Models.Load()
        .Then(this, [this] { AddAvatarModel(); })
        .Catch(this,
               [](const std::exception_ptr& error) { Log::Exception(error, "MapPlayer.ReplaceAvatarModel"); })
        .Then(this, [this] { _isReplacingAvatar = false; });
}

void MapPlayer::AddAvatarModel() {
    _avatarAnimator = nullptr;
    if (_avatar) _avatar->DestroyNow();
    SceneObject* avatar = _needs.WorldObjects.AddModel(Object(), "Avatar" + std::to_string(_picture));
    if (!avatar)
        avatar = _needs.WorldObjects.AddModel(Object(), "Avatar"); // a picture newer than the content
    if (!avatar) throw Error("There is no avatar " + std::to_string(_picture));
    avatar->SetLocalScale({avatarScale, avatarScale, avatarScale});
    avatar->SetLayerOfAll(Object().Layer());
    AddRoundShadow(*avatar, 5, _needs.Visuals);
    _avatar = avatar;
    _avatarAnimator = avatar->Find<ModelAnimator>();
    ShouldPlayDragAnimation();
}

void MapPlayer::OnLocationChanged(const GeoPoint& coordinates) {
    if (!IsShown()) return;
    QVector3D target = _needs.LocationManager.ConvertCoordinateToVector(coordinates, 0);
    if (_place.distanceToPoint(target) >= FarJump) ShowLoadingScreen();
    MoveAvatar(target);
}

void MapPlayer::ShowLoadingScreen() {
    _needs.LoadingScreenService.Create(farJumpTask);
    _needs.Timers.Until(this, [this, start = _needs.Time.Time()] {
        const float share = (_needs.Time.Time() - start) / farJumpSeconds;
        _needs.LoadingScreenService.ReportProgress(farJumpTask, std::min(share, 1.f));
        return share >= 1;
    });
}

void MapPlayer::MoveAvatar(const QVector3D& destination) {
    _destination = destination;
    _startingPos = _place;
    _elapsedTime = 0;
    _isTraveling = true;
}

void MapPlayer::OnOriginSet() {
    OnLocationChanged(_needs.LocationManager.PlayerCoordinates());
    if (!_isTraveling) return;
    _place = _destination;
    StandAside(1);
    _isTraveling = false;
}

void MapPlayer::Update() {
    if (_isTraveling) Walk();
    StandAside(std::min(1.f, _needs.Time.DeltaTime() * sidestepSpeed));
}

void MapPlayer::Walk() {
    _elapsedTime += _needs.Time.DeltaTime();
    const float distance = _place.distanceToPoint(_destination);
    const QVector3D way = _destination - _startingPos;
    _place = _startingPos + way * std::min(_elapsedTime / walkSeconds, 1.f);
    if (_avatarAnimator) _avatarAnimator->SetBool("IsWalking", distance > 0.05f);
    if (way.x() != 0 || way.z() != 0)
        Object().SetRotation(
            QQuaternion::slerp(Object().Rotation(), QQuaternion::fromDirection(way, {0, 1, 0}), 0.3f));
}

void MapPlayer::StandAside(float share) {
    const QVector3D left = _needs.Footprints.Beside(_place) - _place - _aside;
    _aside += left.length() < 0.05f ? left : left * share;
    Object().SetPosition(_place + _aside);
}

void MapPlayer::ShouldPlayDragAnimation() {
    if (_avatarAnimator) _avatarAnimator->SetBool("GoingTooFast", _needs.SlowDownService.ShouldSlowDown());
}

void MapPlayer::StartLevelUpEffect() {
    if (!_avatar) return;
    _needs.VfxProvider.BuildingUpgradeComplete().Then(this, [this](const Ref<const Asset>& effect) {
        PlayOnce(Object(), _needs.WorldObjects, *effect, 1);
    });
}

} // namespace Palvo
