/*
 * Runs the area spells of a battle: each Tick finds the entries within range of the spell's cell
 * and damages, freezes, heals or enrages them. The lasting spells first ask IsOver and then call
 * GetTimeForSpell, which shortens their life and tells how much of the step still counts. Since
 * that call changes the lifetime, a spell makes it once a step. The fireball has no lifetime and
 * relies on a flag instead.
 */
#include "battle/effects/Spells.h"

#include "battle/effects/Areas.h"

#include <utility>

namespace Palvo::Battle {

FireballSpell::FireballSpell(IBattle& battle, Cell gridPosition, uint32_t range, float damagePower)
    : IBattleSpell(SpellTypeEnum::FireballSpell, gridPosition), _battle(battle), _range(float(range)),
      _damagePower(damagePower) {}

void FireballSpell::Tick(float) {
    // The exchange sets the flag and returns its old value, so the second Tick and later ones
    // leave here.
    if (std::exchange(_hasRunSpell, true)) return;
    const auto hit = [this](IBattleEntry& entry) { entry.Damage(_damagePower); };
    ForEachBuilding(_battle, GridPosition, _range, hit);
    ForEachDefendingUnit(_battle, GridPosition, _range, hit);
}

DurationSpell::DurationSpell(SpellTypeEnum spellType, IBattle& battle, Cell gridPosition, uint32_t range,
                             float duration)
    : IBattleSpell(spellType, gridPosition), _battle(battle), _range(float(range)),
      _currentLifetime(duration) {}

float DurationSpell::GetTimeForSpell(float deltaTime) {
    _currentLifetime -= deltaTime;
    // With 0.3 left and a step of 0.5, the lifetime falls to -0.2 and 0.3 is returned, so the
    // parts add up to the duration.
    return _currentLifetime >= 0 ? deltaTime : deltaTime + _currentLifetime;
}

FreezeSpell::FreezeSpell(SpellTypeEnum spellType, IBattle& battle, Cell gridPosition, uint32_t range,
                         float duration)
    : DurationSpell(spellType, battle, gridPosition, range, duration) {}

void FreezeSpell::Tick(float deltaTime) {
    if (IsOver()) return;
    const float time = GetTimeForSpell(deltaTime);
    // Old protection is lifted in the first step alone. An entry whose freeze is stopped while a
    // standard spell runs is therefore spared for the rest of it.
    const bool isFirst = !std::exchange(_hasResetProtection, true);
    const bool isMega = SpellType == SpellTypeEnum::MegaFreezeSpell;
    ForEachDefender(_battle, GridPosition, _range, [&](IBattleEntry& entry) {
        FreezeHelper* freezable = entry.Freezable();
        if (!freezable) return;
        if (isFirst) freezable->ResetProtection();
        if (isMega || !freezable->IsProtected())
            freezable->FreezeFor(time, isMega ? FreezeType::EpicFreeze : FreezeType::StandardFreeze);
    });
}

HealSpell::HealSpell(SpellTypeEnum spellType, IBattle& battle, Cell gridPosition, uint32_t range,
                     BuffOperatorEnum healthEffectOperator, float healthEffect, float duration)
    : DurationSpell(spellType, battle, gridPosition, range, duration),
      _healthEffectOperator(healthEffectOperator), _healthEffect(healthEffect) {}

void HealSpell::Tick(float deltaTime) {
    if (IsOver()) return;
    const float time = GetTimeForSpell(deltaTime);
    ForEachAttackingUnit(_battle, GridPosition, _range, [&](IBattleUnit& unit) {
        // As a multiplier the effect is a share of the full health: 200 health, 0.1 and half a
        // second heal 10. Operators other than these two heal nothing.
        if (_healthEffectOperator == BuffOperatorEnum::Multiplier)
            unit.Heal(unit.MaxHealth * _healthEffect * time);
        else if (_healthEffectOperator == BuffOperatorEnum::Addition)
            unit.Heal(_healthEffect * time);
    });
}

RageSpell::RageSpell(IBattle& battle, Cell gridPosition, uint32_t range, BuffOperatorEnum rageEffectOperator,
                     float rageEffect, float duration)
    : DurationSpell(SpellTypeEnum::RageSpell, battle, gridPosition, range, duration),
      _rageEffectOperator(rageEffectOperator), _rageEffect(rageEffect) {}

void RageSpell::Tick(float deltaTime) {
    if (IsOver()) {
        // This runs in the first step that begins with no life left. The exchange empties the
        // list, so further steps do not stop the rage again.
        for (IBattleUnit* unit : std::exchange(_enragedUnits, {})) unit->StopEnrage();
        return;
    }
    // Called for the lifetime alone; the rage is not scaled by time.
    GetTimeForSpell(deltaTime);
    if (!std::exchange(_firstTick, false)) return;
    ForEachAttackingUnit(_battle, GridPosition, _range, [this](IBattleUnit& unit) {
        unit.StartEnrage(_rageEffectOperator, _rageEffect);
        _enragedUnits.push_back(&unit);
    });
}

} // namespace Palvo::Battle
