#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/contracts/ISkinPreviewService.h"
#include "world/GroundDrag.h"

#include <optional>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class Camera;
class IBaseProvider;
class IBaseViewer;
class ICountLerpController;
class IInput;
class IModels;
class ITime;
class IUiHitTest;
struct DetectTouchMovement;

// The eye over the base. One finger drags the ground, two pinch and turn it; it drifts on after a flick, and
// its edge never leaves the ground. The component's object is the rig, which moves in x and z alone: the
// ground turns under it.
class BaseViewCamera final : public Component, public IBaseViewBackground, public GroundDrag {
public:
    static constexpr float DefaultZoom = 65;

    BaseViewCamera(Camera& mainCamera, IBaseViewer& baseViewer, ITime& time, IInput& input,
                   IUiHitTest& uiHitTest, ICountLerpController& countLerpController,
                   IBaseProvider& baseProvider, IModels& models);

    // Others clear it while they need single touches for themselves.
    bool CanMove = true;
    bool IsZooming = false;
    bool IsRotating = false;
    float CurrentZoom() const { return _currentZoom; } // half the height of what is seen
    Camera& MainCamera() const { return _mainCamera; }

    void SetZoom(float zoom); // ends what ZoomTo does, as the player's fingers do
    Promise<> ZoomTo(float from, float to, float seconds);
    Promise<> EntryZoom();
    void MoveTo(const QVector3D& position, float seconds);
    void SlowMoveTo(); // the move that runs, in a calmer way
    void StopMoveTo() { _move.reset(); }
    // Shows all that stands from a near place to a far one, between what lies over the world above and below.
    void Frame(const QVector3D& nearGround, const QVector3D& farTop, float seconds);
    void ResetCamera();
    void ResetCameraToGreatHall();
    void ShakeCamera();
    void SetupBackgroundImage() override;
    using GroundDrag::StopDrift;

protected:
    void Update() override;
    void LateUpdate() override;

private:
    static constexpr float MinZoom = 25;
    static constexpr float MaxZoom = 110;

    struct Move {
        QVector3D Position;
        float Seconds;
        float Elapsed = 0;
    };

    Ref<Poco::ParcelBuilding> GreatHall() const; // or none
    void CameraControl();
    void HandleMovement(const FrameTouch& finger);
    void HandleZoom(const DetectTouchMovement& movement);
    void HandleRotation(const DetectTouchMovement& movement);
    void EndGesture(); // of two fingers
    void ShowZoom(float zoom);
    void StepMove();
    void Shake();
    void KeepInBounds();
    void Translate(float x, float z);
    QVector3D ScreenCentreOnGround() const;

    Camera& _mainCamera;
    IBaseViewer& _baseViewer;
    ITime& _time;
    IInput& _input;
    IUiHitTest& _uiHitTest;
    ICountLerpController& _countLerpController;
    IBaseProvider& _baseProvider;
    IModels& _models;

    float _currentZoom = DefaultZoom;
    int _zoomTo = 0;                 // the last one
    float _pinched = 0, _turned = 0; // since both fingers are there
    QVector3D _rotateAroundPoint;
    float _shakeSecondsLeft = 0;
    std::optional<Move> _move;
};

} // namespace Palvo
