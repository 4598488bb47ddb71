#include "modules/base/view/BaseViewCamera.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/ITime.h"
#include "engine/contracts/IUiHitTest.h"
#include "engine/render/Camera.h"
#include "foundation/contracts/IInput.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/view/PerlinNoise.h"
#include "protocol/enumerations/Buildings.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "ui/contracts/ICountLerpController.h"
#include "world/DetectTouchMovement.h"
#include "world/IModels.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float rigHeight = 90;
constexpr float zoomSpeed = 1;
// How far two fingers go until they mean it.
constexpr float zoomThreshold = 10;  // pixels
constexpr float rotateThreshold = 8; // degrees
constexpr float half = 120;          // of the ground's side, as far as the edge of the screen may go
// Of a framed view: how high the near place stands in it at least, and half the height that it shows.
constexpr float lowestFoot = 0.2f;
constexpr float roomAbove = 172; // pixels that names and stars cover
constexpr float behindArmy = 55; // where the way begins that is too long for that
constexpr float nearestFrame = 80, farthestFrame = 96;
constexpr float lowScreen = 740; // below it, little room is left between them: the view steps back further

} // namespace

BaseViewCamera::BaseViewCamera(Camera& mainCamera, IBaseViewer& baseViewer, ITime& time, IInput& input,
                               IUiHitTest& uiHitTest, ICountLerpController& countLerpController,
                               IBaseProvider& baseProvider, IModels& models)
    : _mainCamera(mainCamera), _baseViewer(baseViewer), _time(time), _input(input), _uiHitTest(uiHitTest),
      _countLerpController(countLerpController), _baseProvider(baseProvider), _models(models) {
    baseProvider.OnBaseLoaded.Subscribe(this, &BaseViewCamera::SetupBackgroundImage);
}

void BaseViewCamera::SetZoom(float zoom) {
    ++_zoomTo;
    ShowZoom(zoom);
}

void BaseViewCamera::ShowZoom(float zoom) {
    _currentZoom = zoom;
    _mainCamera.SetOrthographicSize(zoom);
}

Promise<> BaseViewCamera::ZoomTo(float from, float to, float seconds) {
    const auto show = [this, zoomTo = ++_zoomTo](Decimal zoom) {
        if (zoomTo == _zoomTo) ShowZoom(float(zoom.ToDouble()));
    };
    return _countLerpController.CountTo(this, show, Decimal(from), Decimal(to), seconds);
}

Promise<> BaseViewCamera::EntryZoom() {
    SetZoom(150);
    return ZoomTo(150, DefaultZoom, 1.5f);
}

void BaseViewCamera::MoveTo(const QVector3D& position, float seconds) {
    StopDrift(); // it would pull the view back
    _move = Move{position, seconds};
}

void BaseViewCamera::SlowMoveTo() {
    if (_move) MoveTo(_move->Position, 4.5f);
}

void BaseViewCamera::Frame(const QVector3D& nearGround, const QVector3D& farTop, float seconds) {
    const QQuaternion view = _mainCamera.Object().Rotation();
    const QVector3D right = view.rotatedVector({1, 0, 0}), up = view.rotatedVector({0, 1, 0});
    const QVector3D way = farTop - nearGround;
    const float height = float(_mainCamera.PixelSize().height());
    const float top = 1 - roomAbove / height;
    const float farthest = std::min(farthestFrame * std::max(lowScreen / height, 1.f), MaxZoom);
    const float length = QVector3D::dotProduct(way, up) / 2;
    const float zoom = std::clamp(length / (top - lowestFoot), nearestFrame, farthest);
    const float foot = std::clamp(top - length / zoom, behindArmy / height, lowestFoot);
    const QVector3D ahead = QVector3D(up.x(), 0, up.z()).normalized();
    const float toMiddle = (0.5f - foot) * 2 * zoom / QVector3D::dotProduct(up, ahead);
    MoveTo(nearGround + ahead * toMiddle + right * (QVector3D::dotProduct(way, right) / 2), seconds);
    ZoomTo(_currentZoom, zoom, seconds);
}

void BaseViewCamera::ResetCamera() {
    StopDrift();
    StopMoveTo(); // it would go on in another base
    Object().SetPosition({0, rigHeight, 0});
    SceneObject& ground = *_baseViewer.Ground();
    ground.SetPosition({});
    ground.SetRotation(QQuaternion::fromEulerAngles(0, -45, 0));
    SetZoom(DefaultZoom);
}

Ref<ParcelBuilding> BaseViewCamera::GreatHall() const {
    const Ref<IBase> base = _baseProvider.LoadedBase();
    return base ? FindBuilding(*base, ParcelBuildingTypeEnum::CenterTower) : nullptr;
}

void BaseViewCamera::ResetCameraToGreatHall() {
    ResetCamera();
    const Ref<ParcelBuilding> hall = GreatHall();
    if (!hall) return;
    const auto at = [&](int offset) {
        const Vector3 cell =
            _baseViewer.WorldPosFromGridPos(GridPosition(hall->GridPos()) + GridPosition(offset, offset));
        return QVector3D(cell.X, cell.Y, cell.Z);
    };
    MoveTo((at(1) + at(2)) / 2, 0.5f);
}

void BaseViewCamera::ShakeCamera() { _shakeSecondsLeft = 0.5f; }

void BaseViewCamera::SetupBackgroundImage() {
    const Ref<ParcelBuilding> hall = GreatHall();
    const BuildingSkinEnum skin = hall ? hall->ParcelBuildingSkin : BuildingSkinEnum::Default;
    _models.Load().Then(this, [this, skin] { _mainCamera.SetSky(_models.ColorOf("sky", skin)); });
}

void BaseViewCamera::Update() {
    if (_shakeSecondsLeft > 0) Shake();
    if (IsDrifting()) Object().SetPosition(Drift(Object().Position(), _time.DeltaTime()));
    if (_move) StepMove();
}

void BaseViewCamera::LateUpdate() { CameraControl(); }

void BaseViewCamera::CameraControl() {
    const int touches = _input.TouchCount();
    const float wheel = _input.MouseScrollDelta().Y;
    if (touches > 1 || _input.GetAxis("Horizontal") != 0) {
        const DetectTouchMovement movement = DetectTouchMovement::Calculate(_input);
        LetGo(); // the ground moves under the finger that stays
        StopDrift();
        _pinched += movement.PinchDistanceDelta;
        _turned += movement.TurnAngleDelta;
        HandleZoom(movement);
        HandleRotation(movement);
    } else if (touches == 1) {
        EndGesture();
        if (IsDrifting()) StopDrift();
        if (CanMove)
            HandleMovement(_input.GetTouch(0));
        else
            LetGo(); // the finger moves something else
    }
    if (wheel != 0 && !_uiHitTest.IsOverUi(_input.MousePosition()))
        SetZoom(std::clamp(_currentZoom * (1 - 0.08f * wheel), MinZoom, MaxZoom));
    if (touches == 0) {
        EndGesture();
        if (IsPanning) DriftFrom(Object().Position());
        LetGo();
    }
    KeepInBounds();
}

void BaseViewCamera::EndGesture() {
    IsZooming = IsRotating = false;
    _pinched = _turned = 0;
}

void BaseViewCamera::HandleMovement(const FrameTouch& finger) {
    const QVector3D touched = _mainCamera.ScreenPointToGround(finger.Position);
    const QVector3D step = Follow(finger, touched, _time.RealtimeSinceStartup());
    if (!IsPanning) return;
    StopMoveTo();
    Translate(step.x(), step.z());
}

void BaseViewCamera::HandleZoom(const DetectTouchMovement& movement) {
    if (IsRotating || !(std::abs(_pinched) > zoomThreshold || IsZooming)) return;
    IsZooming = true;
    SetZoom(std::clamp(_currentZoom + zoomSpeed * -0.15f * movement.PinchDistanceDelta, MinZoom, MaxZoom));
}

void BaseViewCamera::HandleRotation(const DetectTouchMovement& movement) {
    const float axis = _input.GetAxis("Horizontal");
    if (IsZooming || !(std::abs(_turned) > rotateThreshold || axis != 0 || IsRotating)) return;
    if (!IsRotating) _rotateAroundPoint = ScreenCentreOnGround();
    IsRotating = true;
    const float turned =
        movement.TurnAngleDelta != 0 ? -movement.TurnAngleDelta : axis * 90 * _time.DeltaTime();
    const QQuaternion turn = QQuaternion::fromEulerAngles(0, turned, 0);
    SceneObject& ground = *_baseViewer.Ground();
    ground.SetPosition(_rotateAroundPoint + turn.rotatedVector(ground.Position() - _rotateAroundPoint));
    ground.SetRotation(turn * ground.Rotation());
}

void BaseViewCamera::StepMove() {
    const QVector3D position = Object().Position();
    const QVector3D target(_move->Position.x(), position.y(), _move->Position.z());
    if (_move->Elapsed > _move->Seconds) {
        Object().SetPosition(target);
        _move.reset();
        return;
    }
    // Each step starts from where the rig is, so the movement eases out.
    const float share = _move->Seconds > 0 ? std::min(1.f, _move->Elapsed / _move->Seconds) : 1;
    Object().SetPosition(position + (target - position) * share);
    _move->Elapsed += _time.DeltaTime();
}

void BaseViewCamera::Shake() {
    _shakeSecondsLeft -= _time.DeltaTime();
    const float a = _time.Time() * 10;
    const float x = (std::clamp(PerlinNoise(a, 0), 0.f, 1.f) - 0.5f) * 1.5f;
    const float y = (std::clamp(PerlinNoise(0, a), 0.f, 1.f) - 0.5f) * 1.5f;
    Object().SetLocalPosition(Object().LocalPosition() + QVector3D(x, y, 0));
}

void BaseViewCamera::Translate(float x, float z) {
    Object().SetPosition(Object().Position() + QVector3D(x, 0, z));
}

QVector3D BaseViewCamera::ScreenCentreOnGround() const {
    const QSizeF& size = _mainCamera.PixelSize();
    return _mainCamera.ScreenPointToGround({float(size.width()) / 2, float(size.height()) / 2});
}

void BaseViewCamera::KeepInBounds() {
    // The middle of the screen stays over the ground, whichever way that is turned.
    const SceneObject& ground = *_baseViewer.Ground();
    const QVector3D centre = ScreenCentreOnGround();
    const QVector3D local = ground.Rotation().conjugated().rotatedVector(centre - ground.Position());
    const QVector3D kept(std::clamp(local.x(), -half, half), local.y(), std::clamp(local.z(), -half, half));
    if (kept == local) return;
    const QVector3D correction = ground.Rotation().rotatedVector(kept - local);
    Translate(correction.x(), correction.z());
}

} // namespace Palvo
