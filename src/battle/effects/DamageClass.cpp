/*
 * Turns an attack into damage or freezing, in one of several ways that the factory picks by type.
 * The attacker calls StartDamage when it strikes, which acts at once or queues the effect, and
 * Tick then lands queued effects and drives those that last. Each object keeps a reference to its
 * attacker and reads target, position and damage from it when needed, so the attacker must outlive
 * it. The variants differ mainly in what becomes of an effect when the attacker dies.
 */
#include "battle/effects/DamageClass.h"

#include "battle/effects/Areas.h"
#include "battle/effects/DelayedAttackUnit.h"

namespace Palvo::Battle {
namespace {

// Without a target this is the default cell.
Cell CellOfTarget(const IBattleEntry& attacker) {
    return attacker.BattleTarget ? attacker.BattleTarget->GridPosition : Cell();
}

// Strikes a single target once for each attack. A delayed hit stays with the target it was started
// on, even if the attacker has turned to another, but takes the damage value that the attacker has
// on landing.
class HitDamageClass final : public IDamageClass, DelayedAttackUnit {
public:
    HitDamageClass(IBattleEntry& battleEntry, float damageDelayTime, bool doesCauseAggro)
        : _battleEntry(battleEntry), _damageDelayTime(damageDelayTime), _doesCauseAggro(doesCauseAggro) {}

    void StartDamage() override {
        IBattleEntry* target = _battleEntry.BattleTarget;
        if (!target) return;
        if (_damageDelayTime > 0)
            AddDelayedAttack(_damageDelayTime, [this, target] { Hit(*target); });
        else
            Hit(*target);
    }
    void Tick(float deltaTime) override {
        // Has to come before the queue is handled, or a hit that is due in this step would land
        // after the attacker's death.
        if (!_battleEntry.IsAlive()) RemoveAllDelayedAttacks();
        HandleDelayedAttacks(deltaTime);
    }
    Cell GridPosition() const override { return CellOfTarget(_battleEntry); }

private:
    void Hit(IBattleEntry& target) {
        // The target learns who hit it only if the hit is meant to draw aggro; otherwise it gets
        // null.
        target.Damage(_battleEntry.DamagePerAttack, _doesCauseAggro ? &_battleEntry : nullptr);
    }

    IBattleEntry& _battleEntry;
    const float _damageDelayTime;
    const bool _doesCauseAggro;
};

// Hits one target again and again, from the attack on. The effect ends only if its window closes exactly with
// a step; otherwise the window starts over with what is left of the step, until somebody dies or the next
// attack moves the effect.
class DamageOverTimeDamageClass final : public IDamageClass, DelayedAttackUnit {
public:
    explicit DamageOverTimeDamageClass(const DamageClassFactoryArgs& args)
        : _battleEntry(args.BattleEntry), _damageDelayTime(args.DamageDelayTime), _dotSpeed(args.DoTSpeed),
          _dotLength(args.DotLength) {}

    void StartDamage() override {
        IBattleEntry* target = _battleEntry.BattleTarget;
        if (!target) return;
        if (_damageDelayTime > 0)
            AddDelayedAttack(_damageDelayTime, [this, target] { StartDoT(target); });
        else
            StartDoT(target);
    }
    void Tick(float deltaTime) override {
        // With the attacker dead the effect stands still, and queued ones do not land either.
        if (!_battleEntry.IsAlive()) return;
        if (_dottedEnemy && _dottedEnemy->IsAlive())
            TickDoT(deltaTime);
        else
            _dotSpeedTimer = _dotLengthTimer = 0;
        // Comes after the running effect, so one that starts here gets its first time in the next
        // step.
        HandleDelayedAttacks(deltaTime);
    }
    Cell GridPosition() const override { return CellOfTarget(_battleEntry); }

private:
    void StartDoT(IBattleEntry* enemy) {
        _dottedEnemy = enemy;
        // A new attack starts both timers afresh, even on the same enemy.
        _dotSpeedTimer = _dotLengthTimer = 0;
    }
    void TickDoT(float deltaTime) {
        float share = deltaTime; // of the step that lies inside the window
        _dotLengthTimer += deltaTime;
        // With a length of 3.25 and steps of 0.5, the timer goes from 3 to 3.5: 0.25 is left over,
        // 0.25 counts for hits and the effect goes on. With a length of 3 it goes from 2.5 to 3:
        // nothing is left over, the whole 0.5 counts and the effect ends.
        if (_dotLengthTimer >= _dotLength) {
            _dotLengthTimer -= _dotLength;
            share = deltaTime - _dotLengthTimer;
        }
        if (share > 0) {
            _dotSpeedTimer += share;
            if (_dotSpeedTimer >= _dotSpeed)
                for (int hits = TakeHits(); hits > 0; --hits)
                    _dottedEnemy->Damage(_battleEntry.DamagePerAttack);
        }
        if (_dotLengthTimer <= 0) StartDoT(nullptr);
    }
    // Counts all periods that the timer holds, yet takes off one.
    int TakeHits() {
        // A period of 0 or less, or one so small that subtracting it does not change the float,
        // would keep the loop below from ending. Such a period gives one hit a step.
        const bool isPeriodUseless = _dotSpeed <= 0 || _dotSpeedTimer - _dotSpeed == _dotSpeedTimer;
        if (isPeriodUseless) {
            _dotSpeedTimer = 0;
            return 1;
        }
        int hits = 0;
        // With a period of 1 and a timer at 2.5 this counts two hits. The timer keeps 1.5, so the
        // next step that has time inside the window hits again.
        for (float timer = _dotSpeedTimer; timer >= _dotSpeed; timer -= _dotSpeed) ++hits;
        _dotSpeedTimer = std::max(_dotSpeedTimer - _dotSpeed, 0.0f);
        return hits;
    }

    IBattleEntry& _battleEntry;
    const float _damageDelayTime;
    const float _dotSpeed;
    const float _dotLength;
    IBattleEntry* _dottedEnemy = nullptr;
    float _dotSpeedTimer = 0;
    float _dotLengthTimer = 0;
};

// Acts on all defenders in an area: around its attacker, wherever that is by then, or, if ranged, around the
// cell where it struck its target.
class AreaDamageClass : public IDamageClass, protected DelayedAttackUnit {
public:
    AreaDamageClass(const DamageClassFactoryArgs& args, bool isRanged)
        : _battle(args.Battle), _battleEntry(args.BattleEntry), _damageDelayTime(args.DamageDelayTime),
          _aoERange(args.AoERange), _isRanged(isRanged) {}

    void StartDamage() final {
        if (_isRanged) {
            if (!_battleEntry.BattleTarget) return;
            // For a target of several cells, such as a building, this is the one nearest to the
            // attacker, so the area lies at the side it attacks from.
            _impact = ClosestCell(*_battleEntry.BattleTarget, _battleEntry.GridPosition);
        }
        // The cell is copied into the queued effect, because the next attack may overwrite _impact
        // before this one lands.
        if (_damageDelayTime > 0)
            AddDelayedAttack(_damageDelayTime, [this, impact = _impact] { TakeEffect(impact); });
        else
            TakeEffect(_impact);
    }
    Cell GridPosition() const final { return _isRanged ? _impact : _battleEntry.GridPosition; }

protected:
    virtual void TakeEffect(Cell impact) = 0;

    // Unless ranged, the cell passed in is ignored and the attacker's position at this moment is
    // used, so a delayed effect moves along with it.
    template <class Effect> void ForEachMember(Cell impact, Effect effect) {
        ForEachDefender(_battle, _isRanged ? impact : _battleEntry.GridPosition, _aoERange, effect);
    }

    IBattle& _battle;
    IBattleEntry& _battleEntry;
    const float _damageDelayTime;
    const float _aoERange;
    const bool _isRanged;
    Cell _impact;
};

// Damages each living defender in the area once, with the full damage at any distance within it.
class AreaOfEffectDamageClass final : public AreaDamageClass {
public:
    using AreaDamageClass::AreaDamageClass;

    void Tick(float deltaTime) override {
        // Only the ranged kind loses its queued effects with the attacker. Around the attacker
        // they still land, at the cell where it died.
        if (_isRanged && !_battleEntry.IsAlive()) RemoveAllDelayedAttacks();
        HandleDelayedAttacks(deltaTime);
    }

private:
    void TakeEffect(Cell impact) override {
        ForEachMember(impact, [this](IBattleEntry& member) { member.Damage(_battleEntry.DamagePerAttack); });
    }
};

// Freezes the defenders in the area without damaging them. Those that have no freeze helper are
// passed over.
class FreezeAreaOfEffectDamageClass final : public AreaDamageClass {
public:
    FreezeAreaOfEffectDamageClass(const DamageClassFactoryArgs& args, bool isRanged)
        : AreaDamageClass(args, isRanged), _freezeDuration(args.FreezeDuration),
          _freezeType(args.FreezeType) {}

    // The attacker's life is not checked, so a queued freeze lands even after its death.
    void Tick(float deltaTime) override { HandleDelayedAttacks(deltaTime); }

private:
    void TakeEffect(Cell impact) override {
        ForEachMember(impact, [this](IBattleEntry& member) {
            if (FreezeHelper* freezable = member.Freezable())
                freezable->FreezeFor(_freezeDuration, _freezeType);
        });
    }

    const float _freezeDuration;
    const FreezeType _freezeType;
};

// Its window runs from its creation on and starts over each time it is complete; an attack switches the
// effect on until the current window ends.
class AreaOfEffectDamageOverTimeDamageClass final : public AreaDamageClass {
public:
    AreaOfEffectDamageOverTimeDamageClass(const DamageClassFactoryArgs& args, bool isRanged)
        : AreaDamageClass(args, isRanged), _dotSpeed(args.DoTSpeed), _dotLength(args.DotLength) {}

    void Tick(float deltaTime) override {
        // Around the attacker the effect stops with its death, whereas a ranged one keeps running
        // on its cell.
        if (!_isRanged && !_battleEntry.IsAlive()) return;
        HandleDelayedAttacks(deltaTime);
        _dotLengthTimer += deltaTime;
        if (_dotLengthTimer >= _dotLength) {
            // The surplus of the step is dropped and no hit falls in it. With a length of 4, an
            // effect that lands 3 seconds into the window has 1 second left.
            _dotLengthTimer = 0;
            _isDotted = false;
        } else if (_isDotted) {
            _dotSpeedTimer += deltaTime;
            if (_dotSpeedTimer < _dotSpeed) return;
            // At most one hit a step: with a period of 1 and a timer at 2.5, one hit is dealt and
            // 1.5 stays for the next step.
            _dotSpeedTimer = std::max(_dotSpeedTimer - _dotSpeed, 0.0f);
            ForEachMember(_impact,
                          [this](IBattleEntry& member) { member.Damage(_battleEntry.DamagePerAttack); });
        }
    }

private:
    // Just a switch, so further attacks while it is on neither add up nor prolong it. The cell is
    // not needed, as Tick centres its hits by _impact or the attacker.
    void TakeEffect(Cell) override { _isDotted = true; }

    const float _dotSpeed;
    const float _dotLength;
    bool _isDotted = false;
    float _dotSpeedTimer = 0;
    float _dotLengthTimer = 0;
};

} // namespace

// The flag given to the area classes says whether they are ranged.
std::unique_ptr<IDamageClass> DamageClassFactory::Create(DamageClassTypeEnum damageClassType,
                                                         const DamageClassFactoryArgs& args) {
    switch (damageClassType) {
    case DamageClassTypeEnum::DamageOverTime:
        return std::make_unique<DamageOverTimeDamageClass>(args);
    case DamageClassTypeEnum::AreaOfEffect:
        return std::make_unique<AreaOfEffectDamageClass>(args, false);
    case DamageClassTypeEnum::RangedAreaOfEffect:
        return std::make_unique<AreaOfEffectDamageClass>(args, true);
    case DamageClassTypeEnum::AreaOfEffectDamageOverTime:
        return std::make_unique<AreaOfEffectDamageOverTimeDamageClass>(args, false);
    case DamageClassTypeEnum::RangedAreaOfEffectDamageOverTime:
        return std::make_unique<AreaOfEffectDamageOverTimeDamageClass>(args, true);
    case DamageClassTypeEnum::FreezeAreaOfEffect:
        return std::make_unique<FreezeAreaOfEffectDamageClass>(args, false);
    case DamageClassTypeEnum::RangedFreezeAreaOfEffect:
        return std::make_unique<FreezeAreaOfEffectDamageClass>(args, true);
    // A type without a case of its own becomes a plain hit that draws no aggro.
    default:
        return std::make_unique<HitDamageClass>(args.BattleEntry, args.DamageDelayTime, false);
    }
}

std::unique_ptr<IDamageClass> DamageClassFactory::CreateHitWithAggro(IBattleEntry& battleEntry) {
    // A delay of 0 makes the hit fall inside StartDamage itself, with nothing queued.
    return std::make_unique<HitDamageClass>(battleEntry, 0, true);
}

} // namespace Palvo::Battle
