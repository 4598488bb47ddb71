#pragma once

#include "battle/IBattle.h"

#include <vector>

namespace Palvo::Battle {

// Hits every defender in range once.
class FireballSpell final : public IBattleSpell {
public:
    FireballSpell(IBattle& battle, Cell gridPosition, uint32_t range, float damagePower);
    void Tick(float deltaTime) override;

private:
    IBattle& _battle;
    const float _range;
    const float _damagePower;
    bool _hasRunSpell = false;
};

class DurationSpell : public IBattleSpell {
protected:
    DurationSpell(SpellTypeEnum spellType, IBattle& battle, Cell gridPosition, uint32_t range,
                  float duration);
    bool IsOver() const { return _currentLifetime <= 0; }
    // Takes a step off the spell's life; returns the part of the step that it lived.
    float GetTimeForSpell(float deltaTime);

    IBattle& _battle;
    const float _range;

private:
    float _currentLifetime;
};

// Freezes the defenders in range anew in each step. The mega one does not spare the protected.
class FreezeSpell final : public DurationSpell {
public:
    FreezeSpell(SpellTypeEnum spellType, IBattle& battle, Cell gridPosition, uint32_t range, float duration);
    void Tick(float deltaTime) override;

private:
    bool _hasResetProtection = false;
};

class HealSpell final : public DurationSpell {
public:
    HealSpell(SpellTypeEnum spellType, IBattle& battle, Cell gridPosition, uint32_t range,
              BuffOperatorEnum healthEffectOperator, float healthEffect, float duration);
    void Tick(float deltaTime) override;

private:
    const BuffOperatorEnum _healthEffectOperator;
    const float _healthEffect; // a second
};

// Enrages the units that are in range in its first step, wherever they go, until it is over.
class RageSpell final : public DurationSpell {
public:
    RageSpell(IBattle& battle, Cell gridPosition, uint32_t range, BuffOperatorEnum rageEffectOperator,
              float rageEffect, float duration);
    void Tick(float deltaTime) override;

private:
    const BuffOperatorEnum _rageEffectOperator;
    const float _rageEffect;
    bool _firstTick = true;
    std::vector<IBattleUnit*> _enragedUnits;
};

} // namespace Palvo::Battle
