#pragma once

#include "core/Enumeration.h"
#include "core/Owner.h"
#include "core/Signal.h"
#include "modules/base/battle/views/HitPoint.h"
#include "protocol/enumerations/Buildings.h"

#include <memory>
#include <optional>
#include <vector>

namespace Palvo::Battle {
class IBattleEntry;
}

namespace Palvo {

class HeldEffect;
class LoopingSound;
enum class SoundBank;
struct BattleStage;
struct ProjectileLooks;

ENUMERATION(ProjectileType, Archer = 0, Turret = 1, Sorceress = 2, Mortar = 3, CatakillerBomb = 4,
            BarrelRocketSingle = 5, WartlockProjectile = 6, EagletTornado = 7, Level18AndHigherTurret = 8,
            MidLevelMortar = 9, HighLevelMortar = 10, BarrelRocketQuad = 11, BarrelRocketMagic = 12,
            CannoonProjectile = 13, SniperCannonProjectile = 14)

// All shots of a battle. The battle has decided already what they do: each is where the battle's clock wants
// it, also in a pause and at double speed, and arrives with its damage.
class Projectiles final : private Owner {
public:
    struct Shot {
        ProjectileType Type{};
        HitPoint From, To;
        float LaunchAt = 0, LandsAt = 0; // battle times
        BuildingSkinEnum Skin{};
        const Battle::IBattleEntry* Target = nullptr; // once it has fallen, nobody shoots at it any more
        std::optional<SoundBank> Gun = {};            // that is heard when the shot leaves
    };

    explicit Projectiles(BattleStage& stage) : _stage(stage) {}
    ~Projectiles() { Clear(); }

    void Fire(Shot shot);
    // What has not left it yet never will.
    void HoldBack(const SceneObject& shooter);
    void Show(float battleTime);
    void Clear();

    Event<const Shot&> OnLanded;

private:
    struct Flying {
        Palvo::Projectiles::Shot Shot;
        const ProjectileLooks* Looks;
        SceneRef<SceneObject> Object;
        QVector3D From, To;                 // as they were last seen
        std::shared_ptr<LoopingSound> Fuse; // heard until it lands
        std::shared_ptr<HeldEffect> Trail;  // seen until then
    };
    void Move(Flying& flying, float battleTime);
    void Launch(Flying& flying);
    void Land(const Flying& flying);

    BattleStage& _stage;
    std::vector<Flying> _flying;
};

// When a shot has to leave so that it arrives with the damage, if the attack's animation holds it back for a
// while. One that is held back for too long arrives almost at once.
float LaunchTime(float attackTime, float landsAt, float fireDelay);

} // namespace Palvo
