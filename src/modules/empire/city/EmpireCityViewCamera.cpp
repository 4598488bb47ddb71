#include "modules/empire/city/EmpireCityViewCamera.h"

#include "core/ITime.h"
#include "engine/contracts/IUiHitTest.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IInput.h"
#include "world/DetectTouchMovement.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

const QVector3D start{0, 90, 10};
constexpr float minZoom = 38, maxZoom = 116; // half the height of what is seen
constexpr float leastWidth = 110;            // that can be seen at once, on narrow screens as well
constexpr float zoomSpeed = 1;
constexpr float zoomThreshold = 3; // pixels that two fingers go until they mean it

// The ground that can be seen, around the middle of the scene.
const struct { float Left, Right, Bottom, Top; } bounds = {-90, 90, -200, 200};

// How far a span has to move to lie within another one; if it is larger, to lie around its middle.
float WayInto(float from, float to, float least, float most) {
    if (to - from > most - least) return (least + most - from - to) / 2;
    return std::max(least - from, 0.f) + std::min(most - to, 0.f);
}

} // namespace

EmpireCityViewCamera::EmpireCityViewCamera(Camera& mainCamera, ITime& time, IInput& input,
                                           IUiHitTest& uiHitTest)
    : _mainCamera(mainCamera), _time(time), _input(input), _uiHitTest(uiHitTest) {
    mainCamera.SetView("CitySceneView");
}

void EmpireCityViewCamera::OnEnable() {
    LetGo();
    StopDrift();
    IsZooming = false;
    Object().SetPosition(start);
    _mainCamera.SetOrthographicSize(FarthestZoom());
}

void EmpireCityViewCamera::Update() {
    if (IsDrifting()) Object().SetPosition(Drift(Object().Position(), _time.DeltaTime()));
}

void EmpireCityViewCamera::LateUpdate() {
    HandleTouches();
    const float wheel = _input.MouseScrollDelta().Y;
    if (wheel != 0 && !_uiHitTest.IsOverUi(_input.MousePosition()))
        Zoom(-0.08f * wheel * _mainCamera.OrthographicSize());
    KeepInBounds();
}

void EmpireCityViewCamera::HandleTouches() {
    const int touches = _input.TouchCount();
    if (touches > 1) {
        LetGo();
        StopDrift();
        const float pinch = DetectTouchMovement::Calculate(_input).PinchDistanceDelta;
        _pinched += pinch;
        IsZooming = IsZooming || std::abs(_pinched) > zoomThreshold;
        if (IsZooming) Zoom(zoomSpeed * -0.15f * pinch);
        return;
    }
    IsZooming = false;
    _pinched = 0;
    if (touches == 0) {
        if (IsPanning) DriftFrom(Object().Position());
        LetGo();
    } else if (CanMove) {
        if (IsDrifting()) StopDrift();
        const FrameTouch finger = _input.GetTouch(0);
        const QVector3D touched = _mainCamera.ScreenPointToGround(finger.Position);
        Object().SetPosition(Object().Position() + Follow(finger, touched, _time.RealtimeSinceStartup()));
    }
}

float EmpireCityViewCamera::FarthestZoom() const {
    const QSizeF& size = _mainCamera.PixelSize();
    return std::max(maxZoom, leastWidth / 2 * float(size.height() / size.width()));
}

void EmpireCityViewCamera::Zoom(float change) {
    _mainCamera.SetOrthographicSize(
        std::clamp(_mainCamera.OrthographicSize() + change, minZoom, FarthestZoom()));
}

void EmpireCityViewCamera::KeepInBounds() {
    const QSizeF& size = _mainCamera.PixelSize();
    const QVector3D near = _mainCamera.ScreenPointToGround({0, 0});
    const QVector3D far = _mainCamera.ScreenPointToGround({float(size.width()), float(size.height())});
    const QVector3D back(WayInto(near.x(), far.x(), bounds.Left, bounds.Right), 0,
                         WayInto(near.z(), far.z(), bounds.Bottom, bounds.Top));
    if (back.isNull()) return;
    StopDrift(); // the finger that drags stays a drag, though: it presses nothing
    Object().SetPosition(Object().Position() + back);
}

} // namespace Palvo
