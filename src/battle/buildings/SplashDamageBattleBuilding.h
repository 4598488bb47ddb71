#pragma once

#include "battle/buildings/SimpleBattleBuilding.h"

namespace Palvo::Battle {

// A defence that lobs a shell at an attacker on the ground and hits all around the point of impact. It cannot
// reach those who are too near.
class SplashDamageBattleBuilding final : public BattleBuilding, DelayedAttackUnit {
public:
    SplashDamageBattleBuilding(IBattle& battle, const BattleBuildingArgs& args, const DefenseArgs& defense,
                               float splashRadius, float immuneRadius);

    void Tick(float deltaTime) override;
    FreezeHelper* Freezable() override { return &_freezeHelper; }

private:
    void BattleTick(float deltaTime);
    void SetupNewTarget();
    IBattleUnit* FindTarget() const;
    void TryAttack();
    void Splash(Cell impact);

    IBattle& _battle;
    const DefenseArgs _defense;
    const float _splashRadius;
    const float _immuneRadius;
    FreezeHelper _freezeHelper;
    float _attackTimer;
};

} // namespace Palvo::Battle
