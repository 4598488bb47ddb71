#pragma once

#include "core/Promise.h"
#include "core/WorkerPool.h"
#include "engine/scene/Component.h"
#include "world/Globe.h"

#include <QQuaternion>
#include <QVector3D>

#include <memory>
#include <optional>

namespace Palvo {

class Camera;
class IAssetBundleProvider;
class IModels;
class ITime;
class MatchmakingOpponentViewModel;
class PromiseTimerRunner;
class VisualSet;
class WorldObjects;

// The globe on which the player sees where an opponent lives. It turns until there is one; then the place
// comes to the front, an arrow points at it, and the camera flies there. There is one at most, and its own
// camera shows it, far from the rest of the world.
class MatchmakingCutsceneController final : public Component {
public:
    struct Needs {
        IAssetBundleProvider& Bundles;
        IModels& Models;
        VisualSet& Visuals;
        WorldObjects& Objects;
        MatchmakingOpponentViewModel& Opponent;
        PromiseTimerRunner& Timers;
        ITime& Time;
    };
    MatchmakingCutsceneController(Camera& camera, const Needs& needs) : _camera(camera), _needs(needs) {}

    // Resolved when it is there. One that comes after Destroy does not show any more.
    Promise<> SetupGlobe();
    void Destroy();

    // In degrees.
    void SetArrowTargetPositionAndCenterPoint(float latitude, float longitude);
    static QVector3D GetPositionOnPlanet(float latitude, float longitude);

protected:
    void Update() override;

private:
    enum class Phase { Away, Turning, Facing, Pointing, Flying };

    Promise<Globe::Meshes> LoadGlobe();
    void Show(const Globe::Meshes& meshes);
    SceneObject& Add(const char* name, const std::shared_ptr<const Mesh>& mesh);
    void Face();
    void PointArrow();
    void PlaceCamera();
    QVector3D PlaceInScene(const QVector3D& onGlobe) const;

    Camera& _camera;
    const Needs _needs;
    std::optional<Promise<Globe::Meshes>> _loading;
    Promise<> _setup;
    SceneRef<SceneObject> _globe, _clouds, _heaven, _arrow;
    Scope _visit, _idle;
    Phase _phase = Phase::Away;
    QVector3D _target; // on the globe, before it is turned
    QQuaternion _targetRotation;
    float _flown = 0; // the share of the way to the arrow
    float _scale = 1;
    WorkerPool _worker{1}; // makes the globe
};

} // namespace Palvo
