#pragma once

#include "battle/BattleSnapshot.h"
#include "engine/scene/Component.h"
#include "modules/base/battle/views/BattleSounds.h"
#include "modules/base/battle/views/Projectiles.h"

#include <optional>

namespace Palvo {

class Figure;
struct BattleAttack;
struct BattleFrame;
struct BattleStage;

// From where a kind of troop is heard: its place, but for its last cry, or nowhere in particular.
enum class Hearing { FromItsPlace, DiesLoudly, Everywhere };

// How a kind of troop looks and sounds.
struct TroopLooks {
    TroopTypeEnum Type;
    const char* Model;
    SoundBank Bank;
    float Elevation = 0; // of those that fly
    std::optional<ProjectileType> Projectile = {};
    Hearing Heard = Hearing::FromItsPlace;
};

// One troop of a battle: it follows the troop of the snapshot, strides, strikes and dies. This class is the
// view of those who fight hand to hand; others attack in their own way.
class BattleUnit : public Component {
public:
    BattleUnit(BattleStage& stage, const TroopLooks& looks, const std::string& model);

    // Once a frame, also for the dead.
    void Show(const Battle::BattleSnapshot::Unit& unit, const BattleFrame& frame);
    virtual void Attack(const BattleAttack& attack, const BattleFrame& frame);
    HitPoint GetHitPoint();

protected:
    // What else belongs to a kind of troop: it runs after the rest, while it lives.
    virtual void Follow(const Battle::BattleSnapshot::Unit&, const BattleFrame&) {}
    // Idle ones keep looking where they flew.
    bool Flies() const { return _looks.Elevation > 0; }

    BattleStage& Stage() const { return _stage; }
    const TroopLooks& Looks() const { return _looks; }
    Figure& Body() const { return _figure; }
    HitPoint Muzzle();
    void PlaySound(const std::string& list, float pitchRange, size_t clip = BattleSounds::Any);

private:
    void Place(const Battle::BattleSnapshot::Unit& unit, const BattleFrame& frame);
    void Die();

    BattleStage& _stage;
    const TroopLooks& _looks;
    Figure& _figure;
    Battle::BattleUnitState _state{};
    bool _isPlaced = false;
};

// The view of a troop, on the ground of the battle.
BattleUnit& CreateBattleUnit(BattleStage& stage, const Battle::BattleSnapshot::Unit& unit);

} // namespace Palvo
