#include "modules/map/camera/MapCamera.h"

#include "core/ITime.h"
#include "engine/contracts/IUiHitTest.h"
#include "engine/render/Camera.h"
#include "engine/render/Collider.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IInput.h"
#include "modules/map/ground/PlayerSight.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float degrees = 57.29578f;
constexpr float orbitSpeed = 1; // degrees for each degree of the finger
constexpr float pinchSpeed = 3;
constexpr float wheelSpeed = -25;
constexpr float yMinLimit = 20, yMaxLimit = 60; // the pitch at the nearest and the farthest zoom
constexpr float tiltUp = 8.8f; // degrees above the avatar, which stands two thirds down the picture
constexpr float glideSpeed = 4;
constexpr float turnSpeed = 60; // degrees a second, in the end of a turn
constexpr float mostTurn = 45;  // degrees that a glide has before it at a time

constexpr float traderSize = 2.4f; // so that the whole shop is in the picture

constexpr float landSeconds = 0.3f; // in which what hides it gives way

constexpr float skySeconds = 1.6f;
constexpr float skyHeight = 420;

// Steeper soon, so that little of the world is lost when the view opens, but not within a frame.
float ZoomCurve(float share) { return 1 - std::pow(1 - std::clamp(share, 0.f, 1.f), 2.4f); }

QQuaternion LookRotation(const QVector3D& direction) {
    return QQuaternion::fromDirection(direction, {0, 1, 0});
}

// Between two directions and lengths at once.
QVector3D Slerp(const QVector3D& from, const QVector3D& to, float share) {
    const float length = from.length() + (to.length() - from.length()) * share;
    const QQuaternion turn =
        QQuaternion::slerp({}, QQuaternion::rotationTo(from.normalized(), to.normalized()), share);
    return turn.rotatedVector(from.normalized()) * length;
}

float YawOf(const QVector3D& direction) { return std::atan2(direction.x(), direction.z()) * degrees; }

float AngleBetween(const QQuaternion& a, const QQuaternion& b) {
    return 2 * std::acos(std::min(1.f, std::abs(QQuaternion::dotProduct(a, b)))) * degrees;
}

// Its middle first, and then its sides: nothing is to stand before a shop.
std::vector<QVector3D> PlacesOf(const SceneObject& target) {
    const QVector3D middle = target.Position();
    const auto* body = target.FindBelow<Collider>();
    if (!body) return {middle};
    const float reach = 0.4f * body->Object().Scale().x() * (body->Bounds.High[0] - body->Bounds.Low[0]);
    const QVector3D aside = target.Rotation().rotatedVector({reach, 0, 0});
    return {middle, middle - aside, middle + aside};
}

} // namespace

MapCamera::MapCamera(Camera& camera, ITime& time, IInput& input, IUiHitTest& uiHitTest)
    : _cam(camera), _time(time), _input(input), _uiHitTest(uiHitTest) {
    UpdateSight();
}

void MapCamera::SetTarget(SceneObject& target) { _target = target; }

void MapCamera::SetViewTargetProperties(TileEntityTypeEnum mapBuildingType, bool isPlayers) {
    _targetType = mapBuildingType;
    _isPlayers = isPlayers;
}

void MapCamera::SetViewTarget(SceneObject& viewTarget) {
    _viewTarget = viewTarget;
    _cameraIsMoving = true;
}

void MapCamera::DismissViewTarget() {
    _viewTarget = {};
    _isPlayers = false;
    _targetType = TileEntityTypeEnum::None;
    _cameraIsMoving = true;
}

void MapCamera::SnapToOrbitPosition() {
    _cameraIsMoving = false;
    UpdateOrbit();
    _cameraIsMoving = true;
}

void MapCamera::SetupOrbitToFaceMapItem(SceneObject& mapItem) {
    _targetedMapItem = mapItem;
    _isOrbitingToFaceMapItem = true;
    _cameraIsMoving = true;
}

void MapCamera::SetupOrbitToFaceLookVector(const QVector3D& lookVector) {
    _lookVector = lookVector;
    IsCutSceneOverride = true;
}

void MapCamera::GlideToFace(const QVector3D& place) {
    _currentAngle = YawOf(place - TargetPosition());
    _cameraIsMoving = true;
}

bool MapCamera::StepBack() {
    if (Distance >= StartDistance) return false;
    Distance = StartDistance;
    return _cameraIsMoving = true;
}

void MapCamera::HandleZoomFromSkyAnimation() { _secondsFromSky = 0.f; }

void MapCamera::KeepInSight(SceneObject& companion) { _companions.emplace_back(companion); }

void MapCamera::KeepInSight(std::shared_ptr<const FreeLand> land) {
    _isLandChosen = land != nullptr;
    if (land) _land = std::move(land);
}

void MapCamera::UpdateLand() {
    const float step = _time.DeltaTime() / landSeconds;
    _shareOfLand = std::clamp(_shareOfLand + (_isLandChosen ? step : -step), 0.f, 1.f);
    if (_shareOfLand == 0) _land = nullptr;
}

void MapCamera::UpdateSight() {
    std::vector<QVector3D> people;
    if (_viewTarget) {
        people = PlacesOf(*_viewTarget);
    } else {
        people.push_back(TargetPosition());
        for (const SceneRef<SceneObject>& companion : _companions)
            if (companion && companion->IsActiveInHierarchy()) people.push_back(companion->Position());
    }
    const PlayerSight sight(_cam, std::move(people), _land, _shareOfLand, IsPortrait);
    if (!_sight || sight != *_sight) _sight = std::make_shared<const PlayerSight>(sight);
}

void MapCamera::Start() {
    if (_target) UpdateOrbit();
}

void MapCamera::LateUpdate() {
    if (IsCutSceneOverride)
        OrbitToFaceLookVector();
    else if (_isOrbitingToFaceMapItem)
        OrbitToFaceMapItem();
    else if (_viewTarget)
        LookAtViewTarget();
    else if (_target)
        UpdateOrbit();
    if (_secondsFromSky) ComeDownFromSky();
    UpdateLand();
    UpdateSight();
}

QVector3D MapCamera::TargetPosition() const { return _target ? _target->Position() : QVector3D(); }

float MapCamera::EvaluateCurrentHeight(float distance) const {
    return yMinLimit +
           ZoomCurve((distance - DistanceMin) / (DistanceMax - DistanceMin)) * (yMaxLimit - yMinLimit);
}

void MapCamera::UpdateOrbit() {
    TurnByFinger();
    Zoom();
    Place();
}

void MapCamera::TurnByFinger() {
    const FrameTouch finger = _input.TouchCount() > 0 ? _input.GetTouch(0) : FrameTouch();
    if (finger.Rests || finger.Phase == TouchPhase::Ended || _cameraIsMoving) return _prevAngle.reset();
    const Vector2 around = _cam.WorldToScreenPoint(TargetPosition());
    const float angle = std::atan2(finger.Position.Y - around.Y, finger.Position.X - around.X) * degrees;
    _currentAngle += std::remainder(angle - _prevAngle.value_or(angle), 360.f) * orbitSpeed;
    _prevAngle = angle;
}

void MapCamera::Zoom() {
    float change = 0;
    const float wheel = _input.GetAxis("Mouse ScrollWheel");
    if (wheel != 0 && !_uiHitTest.IsOverUi(_input.MousePosition())) change = wheel * wheelSpeed;
    if (_input.TouchCount() > 1) {
        const FrameTouch first = _input.GetTouch(0), second = _input.GetTouch(1);
        const Vector2 apart = first.Position - second.Position;
        const Vector2 before = apart - first.DeltaPosition + second.DeltaPosition;
        const float closer = std::hypot(before.X, before.Y) - std::hypot(apart.X, apart.Y);
        change += std::clamp(closer, -1.f, 1.f) * pinchSpeed;
    }
    Distance = std::clamp(Distance + change, DistanceMin, DistanceMax);
}

MapCamera::Pose MapCamera::OrbitPose(float angle) const {
    const QQuaternion rotation = QQuaternion::fromEulerAngles(EvaluateCurrentHeight(Distance), angle, 0);
    return {TargetPosition() + rotation.rotatedVector({0, 0, -Distance}),
            rotation * QQuaternion::fromEulerAngles(-tiltUp, 0, 0)};
}

void MapCamera::Place() {
    const Pose goal = OrbitPose(_currentAngle);
    if (_cameraIsMoving) {
        // In the frame of the avatar: else a glide would never arrive while the player walks.
        Object().SetPosition(Object().Position() + TargetPosition() - _lastTargetPosition);
        const float left = GlideRound(TargetPosition(), _currentAngle - YawOf(Object().Forward()));
        Glide(TargetPosition(), OrbitPose(_currentAngle - left));
        if (AngleBetween(Object().Rotation(), goal.Rotation) < 0.1f &&
            Object().Position().distanceToPoint(goal.Position) < 1)
            _cameraIsMoving = false;
    } else {
        Object().SetPosition(goal.Position);
        Object().SetRotation(goal.Rotation);
    }
    _lastTargetPosition = TargetPosition();
}

// The straight way to the other side of what it looks at leads over the top, and loses it. Tells how many of the
// wanted degrees are left.
float MapCamera::GlideRound(const QVector3D& middle, float wanted) {
    const float left = std::remainder(wanted, 360.f);
    const float step = std::clamp(left, -mostTurn, mostTurn) * GlideShare();
    const QQuaternion turn = QQuaternion::fromAxisAndAngle(0, 1, 0, step);
    Object().SetPosition(middle + turn.rotatedVector(Object().Position() - middle));
    Object().SetRotation(turn * Object().Rotation());
    return left - step;
}

float MapCamera::GlideShare() const { return std::min(1.f, _time.DeltaTime() * glideSpeed); }

void MapCamera::Glide(const QVector3D& around, const Pose& goal) {
    const float share = GlideShare();
    Object().SetPosition(around + Slerp(Object().Position() - around, goal.Position - around, share));
    Object().SetRotation(QQuaternion::slerp(Object().Rotation(), goal.Rotation, share));
}

void MapCamera::LookAtViewTarget() {
    const bool isOutpost = _targetType == TileEntityTypeEnum::LumberMillOutpost ||
                           _targetType == TileEntityTypeEnum::StoneQuarryOutpost;
    const QVector3D target = _viewTarget->Position();
    QVector3D from = _viewTarget->Rotation().rotatedVector(!isOutpost   ? QVector3D(4, 5, 8) * traderSize
                                                           : _isPlayers ? QVector3D(4, 23, 20)
                                                                        : QVector3D(4, 6, 20));
    if (_targetType == TileEntityTypeEnum::Base) { // from where the player has found it
        const QVector3D way = Object().Position() - target;
        from = QVector3D(way.x(), 0, way.z()).normalized() * 50 + QVector3D(0, 20, 0);
    }
    const float left = GlideRound(target, YawOf(from) - YawOf(Object().Position() - target));
    from = QQuaternion::fromAxisAndAngle(0, 1, 0, -left).rotatedVector(from);
    const QVector3D look = target - Object().Position() + QVector3D(0, isOutpost ? 8 : 4 * traderSize, 0);
    Glide(target, {target + from, LookRotation(look)});
    _lastTargetPosition = TargetPosition();
}

// Quickly while it looks away. Tells whether it is there.
bool MapCamera::TurnTo(const QVector3D& direction) {
    const float left = std::remainder(YawOf(direction) - _currentAngle, 360.f);
    const float haste = 2 - std::cos(left / degrees);
    const float step = haste * haste * turnSpeed * _time.DeltaTime();
    _currentAngle += std::clamp(left, -step, step);
    Place();
    return std::abs(left) <= step;
}

void MapCamera::OrbitToFaceMapItem() {
    if (_targetedMapItem && !TurnTo(_targetedMapItem->Position() - TargetPosition())) return;
    _isOrbitingToFaceMapItem = false;
    _targetedMapItem = {};
}

void MapCamera::OrbitToFaceLookVector() { IsCutSceneOverride = !TurnTo(_lookVector); }

void MapCamera::ComeDownFromSky() {
    *_secondsFromSky += _time.DeltaTime();
    const float left = 1 - *_secondsFromSky / skySeconds;
    if (left <= 0) return _secondsFromSky.reset();
    const float share = left * left * left;
    const QVector3D above = Object().Position() + QVector3D(0, skyHeight * share, 0);
    const QQuaternion down = LookRotation(TargetPosition() - above);
    Object().SetPosition(above);
    Object().SetRotation(QQuaternion::slerp(Object().Rotation(), down, std::min(1.f, share * 8)));
}

} // namespace Palvo
