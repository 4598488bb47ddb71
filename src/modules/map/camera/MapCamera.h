#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneRef.h"
#include "protocol/enumerations/Buildings.h"

#include <QQuaternion>
#include <QVector3D>

#include <memory>
#include <optional>
#include <vector>

namespace Palvo {

class Camera;
class FreeLand;
class IInput;
class ITime;
class IUiHitTest;
class PlayerSight;
class SceneObject;

// The eye over the map. It orbits the player's avatar: a finger that circles the avatar turns the view, two
// fingers or the wheel bring it nearer, and the nearer it is the flatter it looks. For a while it can frame
// something else instead, or turn by itself.
class MapCamera final : public Component {
public:
    static constexpr float StartDistance = 85;

    MapCamera(Camera& camera, ITime& time, IInput& input, IUiHitTest& uiHitTest);

    Camera& MainCamera() const { return _cam; }
    void SetTarget(SceneObject& target); // the avatar

    // Whatever stands before the avatar fades, and before these companions as well.
    void KeepInSight(SceneObject& companion);
    // So does what hides land while the player chooses from it.
    void KeepInSight(std::shared_ptr<const FreeLand> land);
    // What nothing may hide now: another one as soon as the camera or they have moved.
    const std::shared_ptr<const PlayerSight>& Sight() const { return _sight; }

    float Distance = StartDistance;
    float DistanceMin = 30;
    float DistanceMax = 180;
    bool IsCutSceneOverride = false; // the turn to a look direction is running
    bool IsPortrait = false;         // what hides the avatar is not to be seen at all

    // What is framed in place of the avatar. Its properties come first.
    void SetViewTargetProperties(TileEntityTypeEnum mapBuildingType, bool isPlayers);
    void SetViewTarget(SceneObject& viewTarget);
    void DismissViewTarget();
    bool LooksAt(const SceneObject* object) const { return object && _viewTarget.Get() == object; }
    bool IsViewingPlayer() const { return !_viewTarget; }

    void SnapToOrbitPosition(); // instead of gliding there
    void SetupOrbitToFaceMapItem(SceneObject& mapItem);
    void SetupOrbitToFaceLookVector(const QVector3D& lookVector);
    void GlideToFace(const QVector3D& place); // so that the avatar stands before it
    bool StepBack();                          // as far as at the start, if it is nearer
    void HandleZoomFromSkyAnimation();

protected:
    void Start() override;
    void LateUpdate() override;

private:
    struct Pose {
        QVector3D Position;
        QQuaternion Rotation;
    };

    void UpdateOrbit();
    void TurnByFinger();
    void Zoom();
    void Place();
    Pose OrbitPose(float angle) const;
    float EvaluateCurrentHeight(float distance) const; // the pitch
    void LookAtViewTarget();
    void UpdateLand();
    void UpdateSight();
    bool TurnTo(const QVector3D& direction);
    void OrbitToFaceMapItem();
    void OrbitToFaceLookVector();
    void ComeDownFromSky();
    float GlideRound(const QVector3D& middle, float wanted);
    float GlideShare() const; // of the way that is left, in this frame
    void Glide(const QVector3D& around, const Pose& goal);
    QVector3D TargetPosition() const;

    Camera& _cam;
    ITime& _time;
    IInput& _input;
    IUiHitTest& _uiHitTest;

    SceneRef<SceneObject> _target, _viewTarget, _targetedMapItem;
    std::vector<SceneRef<SceneObject>> _companions;
    std::shared_ptr<const FreeLand> _land;
    bool _isLandChosen = false; // else what hid it comes back
    float _shareOfLand = 0;
    std::shared_ptr<const PlayerSight> _sight;
    TileEntityTypeEnum _targetType{};
    bool _isPlayers = false;
    bool _cameraIsMoving = false; // it glides to its goal
    float _currentAngle = 0;
    std::optional<float> _prevAngle; // of the finger that turns, around the avatar
    bool _isOrbitingToFaceMapItem = false;
    QVector3D _lookVector;
    QVector3D _lastTargetPosition;
    std::optional<float> _secondsFromSky;
};

} // namespace Palvo
