#include "modules/base/battle/views/BattleUnitKinds.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "battle/IBattle.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/battle/BattleFrame.h"
#include "modules/base/battle/IBattlePositioner.h"
#include "modules/base/battle/views/BattleStage.h"
#include "stores/base/IBaseProvider.h"
#include "world/Figure.h"

#include <algorithm>
#include <limits>

namespace Palvo {

using namespace Battle;

namespace {

constexpr float flying = 10.001f;

// The first one also stands for kinds that have no view of their own.
const TroopLooks troops[] = {
    {TroopTypeEnum::Axeman, "Axeman", SoundBank::Axeman},
    {TroopTypeEnum::Archer, "Archer", SoundBank::Archer, 0, ProjectileType::Archer},
    {TroopTypeEnum::Raider, "Raider", SoundBank::Raider},
    {TroopTypeEnum::Golem, "WarElephant", SoundBank::WarElephant},
    {TroopTypeEnum::Ram, "BatteringRam", SoundBank::BatteringRam},
    {TroopTypeEnum::Catakiller, "Catapult", SoundBank::Catapult, 0, ProjectileType::CatakillerBomb},
    {TroopTypeEnum::Tempest, "Sorceress", SoundBank::Sorceress, 0, ProjectileType::Sorceress},
    {TroopTypeEnum::Dragon, "Dragon", SoundBank::Dragon, flying},
    {TroopTypeEnum::SentryUnit, "Spearman", SoundBank::Axeman},
    {TroopTypeEnum::Eaglet, "Eaglet", SoundBank::Eaglet, 0, {}, Hearing::Everywhere},
    {TroopTypeEnum::Wartlock, "Wartlock", SoundBank::Wartlock, 0, {}, Hearing::Everywhere},
    {TroopTypeEnum::Glube, "Glube", SoundBank::Glube, 0, {}, Hearing::DiesLoudly},
    {TroopTypeEnum::Rouge, "Rogue", SoundBank::Rouge},
    {TroopTypeEnum::Canoon, "Cannoon", SoundBank::Cannoon, flying, ProjectileType::CannoonProjectile,
     Hearing::DiesLoudly},
};

// Sentries look like the post from which they come: it is the nearest one.
std::string SentryModel(IBaseProvider& baseProvider, Cell cell) {
    constexpr uint32_t firstGoldenLevel = 11;
    const Ref<IBase> base = baseProvider.LoadedBase();
    uint32_t level = 0;
    float nearest = std::numeric_limits<float>::max();
    if (base)
        for (const auto& [place, building] : base->ParcelBuildings) {
            if (building->ParcelBuildingType != ParcelBuildingTypeEnum::SentryPost) continue;
            const GridPosition post = building->GridPos();
            const float x = float(post.X) - float(cell.X) / IBattle::TileGridSizeMultiplier;
            const float y = float(post.Y) - float(cell.Y) / IBattle::TileGridSizeMultiplier;
            if (x * x + y * y >= nearest) continue;
            nearest = x * x + y * y;
            level = building->BuildingLevel;
        }
    return level < firstGoldenLevel ? "Spearman" : "Spearman15Thru18";
}

} // namespace

BattleUnit& CreateBattleUnit(BattleStage& stage, const BattleSnapshot::Unit& unit) {
    // The battle tells the kind of all but its sentries.
    const TroopTypeEnum type = unit.Entry->TroopType.value_or(TroopTypeEnum::SentryUnit);
    const auto* found = std::find_if(std::begin(troops), std::end(troops),
                                     [type](const TroopLooks& one) { return one.Type == type; });
    const TroopLooks& looks = found == std::end(troops) ? troops[0] : *found;
    SceneObject& object = stage.Ground.AddChild("BattleUnit");
    if (looks.Projectile) return object.Add<ArcherBattleUnit>(stage, looks, looks.Model);
    switch (type) {
    case TroopTypeEnum::Dragon:
        return object.Add<DragonBattleUnit>(stage, looks, looks.Model);
    case TroopTypeEnum::Eaglet:
    case TroopTypeEnum::Wartlock:
        return object.Add<EagletBattleUnit>(stage, looks, looks.Model);
    case TroopTypeEnum::Glube:
        return object.Add<GlubeBattleUnit>(stage, looks, looks.Model);
    case TroopTypeEnum::SentryUnit:
        return object.Add<BattleUnit>(stage, looks, SentryModel(stage.BaseProvider, unit.GridPosition));
    default:
        return object.Add<BattleUnit>(stage, looks, looks.Model);
    }
}

void ArcherBattleUnit::Attack(const BattleAttack& attack, const BattleFrame&) {
    if (!attack.Target) return;
    Body().SetTrigger("Attack");
    const bool isBow = Looks().Bank == SoundBank::Archer; // only bows differ from shot to shot
    if (Looks().Bank != SoundBank::Sorceress)             // her bolt sounds as it leaves
        PlaySound("AttackSounds", 0.2f, isBow ? BattleSounds::Any : 0);
    const float launchAt = LaunchTime(attack.Time, attack.LandsAt, Body().GetFloat("ProjectileFireDelay", 0));
    Stage().Shots.Fire({.Type = *Looks().Projectile,
                        .From = Muzzle(),
                        .To = Stage().FindHitPoint(*attack.Target, Object().Position()),
                        .LaunchAt = launchAt,
                        .LandsAt = attack.LandsAt,
                        .Target = attack.Target});
}

DragonBattleUnit::DragonBattleUnit(BattleStage& stage, const TroopLooks& looks, const std::string& model)
    : BattleUnit(stage, looks, model),
      _fireBreath(Object(), stage.Objects, "DragonBattleUnit.SetupDragonFire()",
                  [&stage] { return stage.Vfx.DragonFireBreath(); }),
      _wingFlapping(stage.Sounds, looks.Bank, "MovementSounds", 0, 1) {
    _fireBreath.SetPlace(Muzzle().LocalPosition);
}

void DragonBattleUnit::Attack(const BattleAttack& attack, const BattleFrame&) {
    if (!attack.Target) return;
    Body().SetTrigger("Attack");
    PlaySound("AttackSounds", 0);
    if (std::exchange(_lastBattleTarget, attack.Target) != attack.Target) PlaySound("BreathContactSound", 0);
    _fireBreath.Play();
    Stage().SetOnFire(*attack.Target);
}

void DragonBattleUnit::Follow(const BattleSnapshot::Unit& unit, const BattleFrame&) {
    _wingFlapping.SetAudible(true, Object().Position()); // from where it appeared
    if (unit.State == BattleUnitState::Running && _fireBreath.IsPlaying()) _fireBreath.Stop();
}

EagletBattleUnit::EagletBattleUnit(BattleStage& stage, const TroopLooks& looks, const std::string& model)
    : BattleUnit(stage, looks, model), _impact(stage.Ground.AddChild("Impact")),
      _effect(*_impact, stage.Objects, "EagletBattleUnit.PlayAttackEffect()",
              [this, &stage] {
                  return IsEaglet() ? stage.Vfx.EagletProjectile() : stage.Vfx.WartlockProjectile();
              }),
      _sound(stage.Sounds, looks.Bank, IsEaglet() ? "TornadoLoop" : "MovementSounds", 0.1f, 0.25f) {}

void EagletBattleUnit::OnDestroy() {
    _sound.End();
    if (_impact) _impact->Destroy();
}

void EagletBattleUnit::Attack(const BattleAttack& attack, const BattleFrame&) {
    Body().SetTrigger("Attack");
    PlaySound("AttackSounds", 0.2f);
    _struck = attack.TargetPosition;
    const bool isNew = std::exchange(_lastBattleTarget, attack.Target) != attack.Target;
    if (IsEaglet() && !isNew && _effect.IsPlaying()) return;
    _showAt = LaunchTime(attack.Time, attack.LandsAt, Body().GetFloat("ProjectileFireDelay", 0));
}

void EagletBattleUnit::Follow(const BattleSnapshot::Unit& unit, const BattleFrame& frame) {
    const bool isRunning = unit.State == BattleUnitState::Running;
    if (IsEaglet() && unit.State != BattleUnitState::Attacking && _effect.IsPlaying()) _effect.Stop();
    if (_lastBattleTarget && !Stage().IsStanding(*_lastBattleTarget)) _showAt.reset();
    if (_impact && _showAt && frame.Snapshot.CurBattleTime >= *_showAt) {
        _showAt.reset();
        // Without a target, the battle knows no such place.
        const Cell cell = unit.BattleTarget ? unit.DamagePosition : _struck;
        _impact->SetLocalPosition(frame.Positioner.GetBattlePosition(cell));
        _effect.Play();
    }
    _sound.SetAudible(IsEaglet() ? _effect.IsPlaying() : isRunning);
}

GlubeBattleUnit::GlubeBattleUnit(BattleStage& stage, const TroopLooks& looks, const std::string& model)
    : BattleUnit(stage, looks, model), _attacking(stage.Sounds, looks.Bank, "AttackSounds", 0.1f, 0.25f),
      _moving(stage.Sounds, looks.Bank, "MovementSounds", 0.1f, 0.25f) {}

void GlubeBattleUnit::Attack(const BattleAttack&, const BattleFrame&) { Body().SetTrigger("Attack"); }

void GlubeBattleUnit::Follow(const BattleSnapshot::Unit& unit, const BattleFrame&) {
    _attacking.SetAudible(unit.State == BattleUnitState::Attacking);
    _moving.SetAudible(unit.State == BattleUnitState::Running);
}

void GlubeBattleUnit::OnDestroy() {
    _attacking.End();
    _moving.End();
}

} // namespace Palvo
