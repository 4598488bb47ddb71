#pragma once

#include "api/records/base/ParcelBuilding.h"
#include "battle/BattleSnapshot.h"
#include "core/Color.h"
#include "engine/models/Mesh.h"
#include "engine/scene/Component.h"
#include "modules/base/battle/views/HitPoint.h"
#include "world/Breakage.h"
#include "world/HeldEffect.h"

#include <QQuaternion>

#include <optional>
#include <vector>

namespace Palvo {

class MeshRenderer;
class ModelAnimator;
struct BattleAttack;
struct BattleFrame;
struct BattleStage;
struct DefenceLooks;

// What a battle does to a building of the base: it is hurt, freezes, burns, shoots back and falls to ruins.
class BattleBuildingController final : public Component {
public:
    BattleBuildingController(BattleStage& stage, const Poco::ParcelBuilding& looks,
                             const Battle::BattleSnapshot::Building& begin);

    // Once a frame, also for what has fallen.
    void Show(const Battle::BattleSnapshot::Building& building, const BattleFrame& frame);
    void Attack(const BattleAttack& attack, const BattleFrame& frame);
    void SetOnFire() { _burning.Play(); }
    bool IsStanding() const { return !_ruins; }
    // On the side that faces the shooter; each time another one.
    HitPoint GetHitPoint(const QVector3D& from);
    // At once: a battle can end while the building still sinks.
    void EndCollapse();
    // As it stood before the battle.
    void Restore();

protected:
    void LateUpdate() override;

private:
    void SetFrozen(bool isFrozen);
    void Recoil(float deltaTime);
    void Tremble(float deltaTime);
    void FindModel();
    void Break(Damage damage);
    QVector3D TowardsPlayer() const;
    bool IsWall() const;
    void Aim(const Battle::IBattleEntry* target, float deltaTime);
    HitPoint Muzzle();
    void StartCollapse();
    void Collapse(float deltaTime);

    BattleStage& _stage;
    const ParcelBuilding _looks;   // as the battle found it
    SceneObject* _model = nullptr; // from when it is there on; the base keeps it as long as the building
    ModelAnimator* _animator = nullptr;
    MeshBounds _bounds;
    const DefenceLooks* _defence;
    HeldEffect _burning;
    HeldEffect _smoking;
    HeldEffect _flames;                    // of a building with little left of it, not those of a dragon
    std::optional<ItemTypeEnum> _resource; // that flies around when it is hit
    HeldEffect _resourcePop;
    float _health;

    struct Tinted {
        MeshRenderer* Renderer;
        Color Own;
    };
    std::vector<Tinted> _frozen; // empty while it is not

    // What damage has changed about its model.
    struct Altered {
        SceneRef<MeshRenderer> Renderer;
        std::shared_ptr<const Mesh> Whole;
        QVector3D Place;
    };
    std::vector<Altered> _altered;
    Damage _damage = Damage::None;
    QVector3D _brokenTowards;

    SceneObject* _yawRotationMarker = nullptr;
    SceneObject* _pitchRotationMarker = nullptr; // the tubes of a launcher, which turn with it
    float _pitch = 0, _wantedPitch = 0;          // degrees that they are lower than at rest
    const Battle::IBattleEntry* _lastTarget = nullptr;
    std::optional<QQuaternion> _heading; // of its gun, on the ground
    QQuaternion _previousYawRotation;
    float _recoil = 0;      // from 1, when it has just shot, to 0
    float _hit = 0;         // the same for being hit
    QQuaternion _upright;   // how its model stands
    float _holdSeconds = 0; // before a gun without a target goes back to its rest

    struct Ruins {
        QVector3D Place; // of the building, when it fell
        float Seconds = 0;
        SceneRef<SceneObject> Object; // the heap
    };
    std::optional<Ruins> _ruins;
};

} // namespace Palvo
