#include "army/TroopFigures.h"
#include "world/Figures.h"

#include <algorithm>

namespace LocalServer {
namespace {

using Troop = TroopTypeEnum;

struct TroopKind {
    Troop Type;
    // To train one: in the barracks, of which the player has a single one.
    int32_t Gold, Seconds, Space;
    // In battle: cells a second, cells, and the seconds between two hits.
    double Speed, Range, HitSpeed, Damage;
    int32_t Health;
    PreferredTargetEnum Prefers;
    std::vector<DamageClassTypeEnum> Classes;
    double DamageDelay;
    float AoERange, DoTSpeed, DoTLength, Freeze;
    int32_t StepsForward; // once in so many chances a shooter goes nearer than it must: at 1 it hardly shoots
    bool Flies;
};

const std::vector<TroopKind>& TroopKinds() {
    static const auto kinds = ReadFigures<std::vector<TroopKind>>("Troops");
    return kinds;
}

struct SpellKind {
    SpellTypeEnum Type;
    uint32_t Space;
    double Radius, Seconds, Health, Power;
    BuffOperatorEnum Operator;
    std::vector<std::pair<ItemTypeEnum, uint32_t>> Needs; // to craft one
};

const std::vector<SpellKind>& SpellKinds() {
    static const auto kinds = ReadFigures<std::vector<SpellKind>>("Spells");
    return kinds;
}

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
        for (const SpellKind& kind : SpellKinds()) all.push_back(kind.Type);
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
    for (const DamageClassTypeEnum hits : kind.Classes) stats.DamageClassTypes.push_back(i32(hits));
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
    const auto kind = std::ranges::find(SpellKinds(), type, &SpellKind::Type);
    if (kind == SpellKinds().end() || !IsLevel(level)) return stats;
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
    for (const auto& [item, count] : kind->Needs) stats.CraftItemCost.push_back(ItemsOf(item, count));
    return stats;
}

map<u32, map<u32, optional<SpellLevelStatProto>>> AllSpellStats() {
    map<u32, map<u32, optional<SpellLevelStatProto>>> all;
    for (const SpellKind& kind : SpellKinds())
        for (u32 level = 1; level <= HighestTroopLevel; ++level)
            all[u32(kind.Type)].Set(level, SpellStatsOf(kind.Type, level));
    return all;
}

} // namespace LocalServer
