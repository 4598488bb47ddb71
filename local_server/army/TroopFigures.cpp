#include "army/TroopFigures.h"
#include "world/Catalogue.h"

#include <algorithm>

namespace LocalServer {
namespace {

using Troop = TroopTypeEnum;
using Spell = SpellTypeEnum;
using Target = PreferredTargetEnum;
using Hits = DamageClassTypeEnum;

struct TroopKind {
    Troop Type;
    // To train one: in the barracks, of which the player has a single one.
    int32_t Gold, Seconds, Space;
    // In battle: cells a second, cells, and the seconds between two hits.
    double Speed, Range, HitSpeed, Damage;
    int32_t Health;
    Target Prefers;
    std::vector<Hits> Classes = {};
    double DamageDelay = 0;
    float AoERange = 0, DoTSpeed = 0, DoTLength = 0, Freeze = 0;
    int32_t StepsForward = 0; // the chance that a shooter goes nearer than it must
    bool Flies = false;
};

const std::vector<TroopKind>& TroopKinds() {
    // clang-format off
    static const std::vector<TroopKind> kinds = {
        {Troop::Axeman,     50,  20,  1, 6.0, 1,   1.0, 22,  190,  Target::Nearest},
        {Troop::Archer,     80,  25,  1, 6.5, 14,  0.9, 16,  80,   Target::Nearest, {}, 0.3, 0, 0, 0, 0, 10},
        {Troop::Raider,     110, 30,  1, 8.5, 1.5, 0.8, 18,  110,  Target::Resource},
        {Troop::Ram,        300, 60,  4, 4.5, 1,   1.7, 120, 420,  Target::Walls},
        {Troop::Golem,      600, 120, 5, 3.5, 1,   2.0, 45,  1100, Target::Defense, {Hits::AreaOfEffect}, 0, 3},
        {Troop::Rouge,      180, 35,  2, 9.5, 1.5, 0.7, 30,  130,  Target::Resource},
        {Troop::Catakiller, 450, 90,  5, 3.0, 24,  3.2, 60,  150,  Target::Defense,
            {Hits::RangedAreaOfEffect}, 1.2, 4, 0, 0, 0, 5},
        {Troop::Tempest,    500, 100, 4, 5.0, 12,  1.4, 14,  160,  Target::Nearest,
            {Hits::RangedFreezeAreaOfEffect, Hits::Hit}, 0.4, 6, 0, 0, 1.5f, 3},
        {Troop::Glube,      220, 45,  2, 5.0, 1,   1.3, 12,  300,  Target::Nearest,
            {Hits::AreaOfEffectDamageOverTime}, 0, 3, 0.3f, 1.2f},
        {Troop::Eaglet,     260, 60,  3, 9.0, 3,   1.1, 25,  240,  Target::Nearest, {}, 0, 0, 0, 0, 0, 0, true},
        {Troop::Wartlock,   380, 75,  3, 5.5, 10,  1.5, 9,   140,  Target::Resource,
            {Hits::DamageOverTime}, 0, 0, 0.4f, 2.5f, 0, 1},
        {Troop::Canoon,     550, 110, 5, 3.5, 20,  2.4, 70,  260,  Target::Defense, {}, 0.5, 0, 0, 0, 0, 5},
        {Troop::Dragon,     1500, 300, 12, 6.0, 8, 1.6, 70,  1500, Target::Defense,
            {Hits::Hit, Hits::RangedAreaOfEffectDamageOverTime}, 0.25, 4, 0.5f, 3, 0, 0, true},
        {Troop::SentryUnit, 0,   0,   0, 5.5, 2,   1.2, 15,  120,  Target::Nearest},
    };
    // clang-format on
    return kinds;
}

struct SpellKind {
    Spell Type;
    uint32_t Space;
    double Radius, Seconds, Health, Power;
    BuffOperatorEnum Operator;
    uint32_t Hammers, Wood; // to craft one
};

constexpr SpellKind spellKinds[] = {
    {Spell::HealSpell, 2, 10, 6, 0.12, 0, BuffOperatorEnum::Multiplier, 2, 1},
    {Spell::FreezeSpell, 2, 12, 4, 0, 0, BuffOperatorEnum(0), 2, 1},
    {Spell::FireballSpell, 2, 6, 0, 0, 250, BuffOperatorEnum(0), 2, 3},
    {Spell::RageSpell, 2, 12, 8, 0, 1.6, BuffOperatorEnum::Multiplier, 3, 2},
    {Spell::MegaHealSpell, 3, 14, 5, 25, 0, BuffOperatorEnum::Addition, 5, 2},
    {Spell::MegaFreezeSpell, 3, 14, 6, 0, 0, BuffOperatorEnum(0), 5, 2},
};

bool IsLevel(uint32_t level) { return level >= 1 && level <= HighestTroopLevel; }

} // namespace

const std::vector<TroopTypeEnum>& PlayersTroops() {
    static const std::vector<TroopTypeEnum> types = [] {
        std::vector<TroopTypeEnum> all;
        for (const TroopKind& kind : TroopKinds())
            if (kind.Space > 0) all.push_back(kind.Type);
        return all;
    }();
    return types;
}

const std::vector<SpellTypeEnum>& PlayersSpells() {
    static const std::vector<SpellTypeEnum> types = [] {
        std::vector<SpellTypeEnum> all;
        for (const SpellKind& kind : spellKinds) all.push_back(kind.Type);
        return all;
    }();
    return types;
}

TroopUnitProto TroopStatsOf(TroopTypeEnum type, uint32_t level) {
    TroopUnitProto stats;
    const auto found = std::ranges::find(TroopKinds(), type, &TroopKind::Type);
    if (found == TroopKinds().end() || !IsLevel(level)) return stats;
    const TroopKind& kind = *found;
    const u32 steps = level - 1;
    stats.TroopType = i32(type);
    stats.Level = level;
    stats.AttackType = i32(kind.Flies ? AttackTypeEnum::Air : AttackTypeEnum::Ground);
    stats.PreferredTarget = i32(kind.Prefers);
    stats.Hp = i32(kind.Health * (1 + 0.2 * steps));
    stats.Damage = kind.Damage * (1 + 0.25 * steps);
    stats.Speed = kind.Speed;
    stats.Range = kind.Range;
    stats.HitSpeed = kind.HitSpeed;
    stats.DamageDelay = kind.DamageDelay;
    for (const Hits hits : kind.Classes) stats.DamageClassTypes.push_back(i32(hits));
    stats.AoERange = kind.AoERange;
    stats.DoTSpeed = kind.DoTSpeed;
    stats.DoTLength = kind.DoTLength;
    stats.FreezeDuration = kind.Freeze;
    stats.RangedUnitMoveFowardChanceModifier = kind.StepsForward;
    stats.TargetDeathExtraWaitTimeMinMilliseconds = 200;
    stats.TargetDeathExtraWaitTimeMaxMilliseconds = 1000;
    if (type == Troop::SentryUnit) return stats;

    stats.IsMercenary = true;
    stats.ArmySpace = kind.Space;
    stats.InventoryCost = {{u32(ItemTypeEnum::Gold), i32(kind.Gold * (10 + 2 * steps) / 10), 0}};
    for (u32 barracks = 1; barracks <= MostBarracks; ++barracks)
        stats.WaitTime.Set(barracks, TimeSpan::FromSeconds(double(kind.Seconds) / barracks));
    // Of the upgrade to this level.
    stats.CardsRequired = i32(5 * steps);
    if (steps > 0) stats.UpgradeRequiredItems = {ItemsOf(ItemTypeEnum::TrainingScroll, (level + 1) / 2)};
    return stats;
}

TroopUnitProto PetStatsOf(uint32_t level) {
    TroopUnitProto stats;
    stats.TroopType = i32(TroopTypeEnum::PetAlpha);
    stats.Level = level;
    stats.PreferredTarget = i32(PreferredTargetEnum::Nearest);
    stats.Hp = i32(300 + 80 * level);
    stats.Damage = 20 + 6 * level;
    stats.Speed = 6;
    stats.Range = 1;
    stats.HitSpeed = 1.2;
    stats.UnlockItemCost = {ItemsOf(ItemTypeEnum::Kibble, level + 1)}; // what it eats before
    stats.UpgradeRequiredItems = {ItemsOf(ItemTypeEnum::TrainingScroll, level - 1)};
    stats.RechargeItemCost = {ItemsOf(ItemTypeEnum::RechargeToken, 1 + level / 4)};
    stats.FetchDuration = TimeSpan::FromSeconds(30);
    stats.RechargeDuration = TimeSpan::FromMinutes(2);
    return stats;
}

map<u32, map<u32, optional<TroopUnitProto>>> AllTroopStats() {
    map<u32, map<u32, optional<TroopUnitProto>>> all;
    for (u32 level = 1; level <= HighestTroopLevel; ++level) {
        for (const TroopKind& kind : TroopKinds())
            all[u32(kind.Type)].Set(level, TroopStatsOf(kind.Type, level));
        all[u32(Troop::PetAlpha)].Set(level, PetStatsOf(level));
    }
    return all;
}

SpellLevelStatProto SpellStatsOf(SpellTypeEnum type, uint32_t level) {
    SpellLevelStatProto stats;
    const auto kind = std::ranges::find(spellKinds, type, &SpellKind::Type);
    if (kind == std::end(spellKinds) || !IsLevel(level)) return stats;
    const double growth = 1 + 0.1 * (level - 1);
    stats.BaseCooldown = TimeSpan::FromSeconds(10);
    stats.CooldownAdditive = TimeSpan::FromSeconds(5);
    stats.ArmySpace = kind->Space;
    stats.AoERange = kind->Radius;
    stats.AoEDuration = TimeSpan::FromSeconds(kind->Seconds * growth);
    stats.AoEHealth = kind->Health * growth;
    stats.AoEAttackPower = kind->Power * growth;
    stats.AoEOperator = u32(kind->Operator);
    stats.CardsRequired = 4 * level;
    stats.UpgradeCost = {{u32(ItemTypeEnum::Rune), i32(5 * level), 0}};
    stats.CraftItemCost = {ItemsOf(ItemTypeEnum::CrystalHammer, kind->Hammers),
                           ItemsOf(ItemTypeEnum::FireWood, kind->Wood)};
    return stats;
}

map<u32, map<u32, optional<SpellLevelStatProto>>> AllSpellStats() {
    map<u32, map<u32, optional<SpellLevelStatProto>>> all;
    for (const SpellKind& kind : spellKinds)
        for (u32 level = 1; level <= HighestTroopLevel; ++level)
            all[u32(kind.Type)].Set(level, SpellStatsOf(kind.Type, level));
    return all;
}

} // namespace LocalServer
