#pragma once

#include "battle/BattleEntities.h"
#include "battle/IBattle.h"

#include <memory>

namespace Palvo::Battle {

// How an attack of a unit takes effect. A unit has one for each kind of damage that its troop deals.
class IDamageClass {
public:
    virtual ~IDamageClass() = default;
    virtual void StartDamage() = 0; // one attack
    virtual void Tick(float deltaTime) = 0;
    virtual Cell GridPosition() const = 0; // where the effect is
};

struct DamageClassFactoryArgs {
    IBattle& Battle;
    IBattleEntry& BattleEntry; // that attacks
    float DamageDelayTime = 0;
    float DoTSpeed = 0; // seconds between two hits
    float DotLength = 0;
    float AoERange = 0;
    float FreezeDuration = 0;
    Palvo::Battle::FreezeType FreezeType{};
};

class DamageClassFactory {
public:
    static std::unique_ptr<IDamageClass> Create(DamageClassTypeEnum damageClassType,
                                                const DamageClassFactoryArgs& args);
    // One hit on the target, which may turn on the attacker.
    static std::unique_ptr<IDamageClass> CreateHitWithAggro(IBattleEntry& battleEntry);
};

} // namespace Palvo::Battle
