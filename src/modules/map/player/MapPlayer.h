#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneRef.h"
#include "modules/map/GeoPoint.h"

#include <QVector3D>

#include <optional>

namespace Palvo {

class Footprints;
class ILoadingScreenService;
class ILocationService;
class IModels;
class IPlayerProfile;
class ISlowDownService;
class ITime;
class IVfxProvider;
class ModelAnimator;
class PromiseTimerRunner;
class VisualSet;
class WorldObjects;

// The player's avatar on the map. It walks to each place that the device reports, or before what stands
// there.
class MapPlayer final : public Component {
public:
    // From here on it does not walk: the game loads as if the map had just opened.
    static constexpr float FarJump = 400;

    struct Needs {
        ILocationService& LocationManager;
        IPlayerProfile& PlayerProfile;
        ILoadingScreenService& LoadingScreenService;
        ITime& Time;
        ISlowDownService& SlowDownService;
        Palvo::WorldObjects& WorldObjects;
        IModels& Models;
        IVfxProvider& VfxProvider;
        PromiseTimerRunner& Timers;
        VisualSet& Visuals;
        const Palvo::Footprints& Footprints;
    };
    explicit MapPlayer(const Needs& needs);

    bool IsShown() const;
    void StartLevelUpEffect();
    // Where the player is. The avatar may stand beside it.
    const QVector3D& Place() const { return _place; }

protected:
    void Awake() override;
    void OnEnable() override;
    void Start() override;
    void Update() override;

private:
    void ReplaceAvatarModel(int picture);
    void AddAvatarModel();
    void OnLocationChanged(const GeoPoint& coordinates);
    void OnOriginSet();
    void ShowLoadingScreen();
    void MoveAvatar(const QVector3D& destination);
    void Walk();
    void StandAside(float share); // of the way that is left
    void ShouldPlayDragAnimation();

    Needs _needs;

    SceneRef<SceneObject> _avatar;
    ModelAnimator* _avatarAnimator = nullptr;
    int _picture = 0; // the latest that was asked for
    bool _isReplacingAvatar = false;
    bool _firstEnable = true;

    QVector3D _startingPos, _destination;
    QVector3D _place, _aside; // and how far from there the avatar stands
    bool _isTraveling = false;
    float _elapsedTime = 0;
};

} // namespace Palvo
