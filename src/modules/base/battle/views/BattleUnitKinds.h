#pragma once

#include "modules/base/battle/views/BattleUnit.h"
#include "world/HeldEffect.h"

namespace Palvo {

// Archers, balloons, catapults and sorceresses shoot.
class ArcherBattleUnit final : public BattleUnit {
public:
    using BattleUnit::BattleUnit;
    void Attack(const BattleAttack& attack, const BattleFrame& frame) override;
};

// Breathes fire until it flies on. The building that it hits burns.
class DragonBattleUnit final : public BattleUnit {
public:
    DragonBattleUnit(BattleStage& stage, const TroopLooks& looks, const std::string& model);
    void Attack(const BattleAttack& attack, const BattleFrame& frame) override;

protected:
    void Follow(const Battle::BattleSnapshot::Unit& unit, const BattleFrame& frame) override;
    void OnDestroy() override { _wingFlapping.End(); }

private:
    HeldEffect _fireBreath;
    LoopingSound _wingFlapping;
    const Battle::IBattleEntry* _lastBattleTarget = nullptr;
};

// Its attack shows where the damage lands: the eaglet's tornado stays there while it fights the same target,
// the wartlock's water splashes with each blow.
class EagletBattleUnit final : public BattleUnit {
public:
    EagletBattleUnit(BattleStage& stage, const TroopLooks& looks, const std::string& model);
    void Attack(const BattleAttack& attack, const BattleFrame& frame) override;

protected:
    void Follow(const Battle::BattleSnapshot::Unit& unit, const BattleFrame& frame) override;
    void OnDestroy() override;

private:
    bool IsEaglet() const { return Looks().Bank == SoundBank::Eaglet; }

    SceneRef<SceneObject> _impact;
    HeldEffect _effect;
    LoopingSound _sound; // of the tornado, or of the wartlock's feet
    const Battle::IBattleEntry* _lastBattleTarget = nullptr;
    Battle::Cell _struck;         // where that was
    std::optional<float> _showAt; // a battle time
};

// Shows nothing of its attack but itself; one hears it eat and crawl.
class GlubeBattleUnit final : public BattleUnit {
public:
    GlubeBattleUnit(BattleStage& stage, const TroopLooks& looks, const std::string& model);
    void Attack(const BattleAttack& attack, const BattleFrame& frame) override;

protected:
    void Follow(const Battle::BattleSnapshot::Unit& unit, const BattleFrame& frame) override;
    void OnDestroy() override;

private:
    LoopingSound _attacking, _moving;
};

} // namespace Palvo
