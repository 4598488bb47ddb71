/*
 * Builds a complete battle from a BattleInput: the entries for buildings, units, spells and
 * summoning trees become the objects that act in it. CreateBattle makes the battle first, because
 * the created objects take a reference to it, then hands over the start state and finally
 * schedules what joins later. Figures are looked up by type and level, and a missing level has a
 * fallback instead of an error. The buffs of the base are worked into the figures while a building
 * is created.
 */
#include "battle/BattleFactory.h"

#include "battle/buildings/PassiveBattleBuilding.h"
#include "battle/buildings/ScorchTowerBattleBuilding.h"
#include "battle/buildings/SentryBattleBuilding.h"
#include "battle/buildings/SimpleBattleBuilding.h"
#include "battle/buildings/SplashDamageBattleBuilding.h"
#include "battle/effects/BattleSummoningTree.h"
#include "battle/effects/Spells.h"
#include "battle/units/DragonAttackUnit.h"
#include "battle/units/FloodFillPathfindingAttackUnit.h"

#include <algorithm>

namespace Palvo::Battle {
namespace {

constexpr float TimeLimit = 120;

// A level that is not in the table yields `missing`, which is an empty value unless the caller
// names another. CreateBuilding relies on this: no range for a level means 0, and so a building
// that does not shoot.
template <class Value>
Value AtLevel(const OrderedMap<uint32_t, Value>& table, uint32_t level, Value missing = {}) {
    const Value* value = table.Find(level);
    return value ? *value : missing;
}

// A troop of which nothing is known has no health, and counts as dead from the start.
TroopUnit MakeUnknownTroop() {
    TroopUnit troop;
    troop.TargetDeathExtraWaitTimeMinMilliseconds = 200;
    troop.TargetDeathExtraWaitTimeMaxMilliseconds = 1000;
    troop.RangedUnitMoveFowardChanceModifier = 10;
    return troop;
}

// Used for a sentry post when the troop table has no sentry of level 1.
TroopUnit MakeDefaultSentry() {
    TroopUnit troop;
    troop.TroopType = TroopTypeEnum::SentryUnit;
    troop.HitSpeed = 1.43f;
    troop.Speed = 0.5f;
    troop.Range = 1;
    troop.Damage = 12.87f;
    troop.Hp = 61;
    troop.ArmySpace = 1;
    troop.PreferredTarget = PreferredTargetEnum::Nearest;
    return troop;
}

// Null if either the troop or its level is missing. The result points into the table, so it must
// not be used after the table has gone.
const TroopUnit* FindTroop(const TroopStatsTable& troopStats, TroopTypeEnum type, uint32_t level) {
    const auto* levels = troopStats.Find(type);
    return levels ? levels->Find(level) : nullptr;
}

// Passive buildings take their target type from here, so a turret under construction is still a
// defense to those who choose targets. Buildings made through shootAt are given Defense directly.
BattleBuildingTargetType TargetTypeOf(ParcelBuildingTypeEnum type) {
    switch (type) {
    case ParcelBuildingTypeEnum::CenterTower:
        return BattleBuildingTargetType::GreatHall;
    case ParcelBuildingTypeEnum::LumberYard:
    case ParcelBuildingTypeEnum::StoneStorage:
    case ParcelBuildingTypeEnum::Treasury:
    case ParcelBuildingTypeEnum::LumberMill:
    case ParcelBuildingTypeEnum::StoneQuarry:
        return BattleBuildingTargetType::Resource;
    case ParcelBuildingTypeEnum::Turret:
    case ParcelBuildingTypeEnum::SentryPost:
    case ParcelBuildingTypeEnum::Mortar:
    case ParcelBuildingTypeEnum::BarrelRocket:
        return BattleBuildingTargetType::Defense;
    case ParcelBuildingTypeEnum::Wall:
        return BattleBuildingTargetType::Wall;
    default:
        return BattleBuildingTargetType::None;
    }
}

// An inactive building only blocks its cells. The great hall always takes part.
bool TakesPart(const BattleBuildingEntry& entry) {
    // CreateBuildings takes the entries for which this is true and FindUnusablePositions the
    // others, so an entry becomes either a building of the battle or blocked ground, never both.
    return entry.IsActive || entry.BuildingType == ParcelBuildingTypeEnum::CenterTower;
}

// Buildings leave a way around them free; walls do not.
Footprint FootprintOf(const BattleBuildingEntry& entry, const BattleBuildingStats& stats) {
    constexpr int32_t multiplier = IBattle::TileGridSizeMultiplier;
    const auto size = int32_t(stats.BuildingSize);
    // With a multiplier m, a building of size 3 gets a margin of 1 and covers 3m - 2 cells a side,
    // one of size 4 gets 2 and covers 4m - 4, and a wall of size 1 covers all m. The corner moves
    // inward by the margin, which keeps the footprint centered on its ground.
    const int32_t free = entry.BuildingType == ParcelBuildingTypeEnum::Wall ? 0 : size < 4 ? 1 : 2;
    return {entry.GridPosition * multiplier + Cell(free, free), size * multiplier - 2 * free};
}

// What a store holds is told by its lowest level, whatever its own.
ItemTypeEnum LootableTypeOf(const BattleBuildingEntry& entry, const BattleBuildingStats& stats) {
    if (entry.BuildingType == ParcelBuildingTypeEnum::CenterTower)
        return entry.LootableResourceReserve ? ItemTypeEnum(entry.LootableResourceReserve->ResourceType)
                                             : ItemTypeEnum::None;
    // Searches by key instead of taking the first pair, so the result does not depend on the order
    // of the table. With levels 3 and 1, the first item of level 1 decides; an empty table or an
    // empty list gives None.
    const auto lowest = std::min_element(stats.StorageItems.begin(), stats.StorageItems.end(),
                                         [](const auto& a, const auto& b) { return a.first < b.first; });
    if (lowest == stats.StorageItems.end() || lowest->second.empty()) return ItemTypeEnum::None;
    return ItemTypeEnum(lowest->second.front().ResourceType);
}

std::unique_ptr<IBattleBuilding> CreateBuilding(IBattle& battle, const BattleBuildingEntry& entry,
                                                const BattleBuildingStats& stats,
                                                const TroopStatsTable& troopStats, DateTime now) {
    const uint32_t level = entry.BuildingLevel;
    // Without a buff for this type of building the value passes unchanged.
    const auto buffed = [&stats](float value, BuffTypeEnum type) {
        return stats.BuildingBattleBuff
                   ? BattleFactory::BuffModifiedValue(value, type, *stats.BuildingBattleBuff)
                   : value;
    };
    const Footprint cells = FootprintOf(entry, stats);
    // The buff applies to the maximum health; the current health goes in as the entry has it,
    // possibly missing.
    const BattleBuildingArgs args{cells.Corner, cells.Size,
                                  buffed(float(AtLevel(stats.BuildingHp, level)), BuffTypeEnum::Health),
                                  entry.Id, entry.CurrentHealth};

    const float range = AtLevel(stats.DefenseTargetRange, level);
    // A building under construction does not shoot, whatever its range. This branch is also where
    // loot is passed on: the buildings made below receive neither a loot type nor the reserve.
    if (entry.IsBuildingOrUpgrading || range <= 0)
        return std::make_unique<PassiveBattleBuilding>(TargetTypeOf(entry.BuildingType), args,
                                                       LootableTypeOf(entry, stats),
                                                       entry.LootableResourceReserve);

    // Without a frequency for the level the interval is one second.
    const TimeSpan interval =
        AtLevel(stats.DefenseDamageFrequency, level, TimeSpan(TimeSpan::TicksPerSecond));
    // The hit speed buff changes the interval and not a rate, so a multiplier of 0.5 turns 2
    // seconds into 1. The damage delay is not buffed.
    const DefenseArgs defense{range, buffed(float(interval.TotalSeconds()), BuffTypeEnum::HitSpeed),
                              buffed(float(AtLevel(stats.DefenseDamageValue, level)), BuffTypeEnum::Attack),
                              AtLevel(stats.DefenseDamageDelay, level)};
    const auto shootAt = [&](std::vector<AttackTypeEnum> layers) {
        return std::make_unique<SimpleBattleBuilding>(battle, BattleBuildingTargetType::Defense, args,
                                                      defense, std::move(layers));
    };
    switch (entry.BuildingType) {
    case ParcelBuildingTypeEnum::SentryPost: {
        // The sentries are of level 1 whatever the level of the post. The post's level sets how
        // many there are, 2 if its table has no entry, and the time spans of their generation.
        const TroopUnit* sentry = FindTroop(troopStats, TroopTypeEnum::SentryUnit, 1);
        return std::make_unique<SentryBattleBuilding>(
            battle, args, range, int32_t(AtLevel(stats.SentryUnitCounts, level, 2u)),
            AtLevel(stats.DefenseUnitsGenerationTimeSpans, level), sentry ? *sentry : MakeDefaultSentry());
    }
    case ParcelBuildingTypeEnum::Mortar:
        return std::make_unique<SplashDamageBattleBuilding>(battle, args, defense,
                                                            AtLevel(stats.DefenseSplashRadius, level, 1.0f),
                                                            AtLevel(stats.DefenseInnerRadius, level));
    // The special defense is on while its end lies after `now`.
    case ParcelBuildingTypeEnum::Bonfire:
        return std::make_unique<ScorchTowerBattleBuilding>(
            battle, args, range, entry.SpecialDefenseEndAt > now, AtLevel(stats.SpellsBlocked, level));
    case ParcelBuildingTypeEnum::BarrelRocket:
        return shootAt({AttackTypeEnum::Air});
    case ParcelBuildingTypeEnum::Turret:
        return shootAt({AttackTypeEnum::Air, AttackTypeEnum::Ground});
    // Other types with a range above 0 shoot at the ground.
    default:
        return shootAt({AttackTypeEnum::Ground});
    }
}

IBattle::Buildings CreateBuildings(IBattle& battle, const BattleInput& input, DateTime now) {
    std::vector<const BattleBuildingEntry*> entries;
    for (const BattleBuildingEntry& entry : input.BattleBuildingEntries)
        if (TakesPart(entry)) entries.push_back(&entry);
    // Sorting by position and then by id makes the order of the buildings independent of their
    // order in the input. Where both are equal, the stable sort keeps the input's order.
    std::stable_sort(entries.begin(), entries.end(), [](const auto* a, const auto* b) {
        return std::tie(a->GridPosition, a->Id) < std::tie(b->GridPosition, b->Id);
    });
    IBattle::Buildings buildings;
    // There is no fallback here for a type without figures, so the stats need an entry for every
    // type that takes part.
    for (const BattleBuildingEntry* entry : entries)
        buildings.push_back(CreateBuilding(battle, *entry, input.BattleBuildingStats.At(entry->BuildingType),
                                           input.TroopStats, now));
    return buildings;
}

// Uses the same footprint as for the buildings that take part, so the margin around an inactive
// one stays free too.
std::vector<Cell> FindUnusablePositions(const BattleInput& input) {
    std::vector<Cell> positions;
    for (const BattleBuildingEntry& entry : input.BattleBuildingEntries) {
        if (TakesPart(entry)) continue;
        for (const Cell cell : FootprintOf(entry, input.BattleBuildingStats.At(entry.BuildingType)))
            positions.push_back(cell);
    }
    return positions;
}

} // namespace

Version BattleEngine::Version() { return {15, 0, 5, 0}; }

std::unique_ptr<SimpleBattle> BattleFactory::CreateBattle(const BattleInput& input, DateTime now,
                                                          WorkerPool* pool) {
    const AttackerSpells spellStats = input.GetSpellStats();
    auto battle = std::make_unique<SimpleBattle>(TimeLimit, spellStats, pool);
    // The buildings get a battle that is not initialized yet, so their constructors cannot rely on
    // its start data.
    BattleStart start{.AvailableUnitCount = input.TotalAvailableTroopCount,
                      .AvailableSummoningTrees = input.TotalAvailableSummoningTreeCount,
                      .BaseBuildings = CreateBuildings(*battle, input, now),
                      .UnusablePositions = FindUnusablePositions(input)};
    for (const Resource& resource : input.AvailableResources)
        start.AvailableResources.Add(ItemTypeEnum(resource.ResourceType), resource.ResourceValue);
    // Comes before all the scheduling below, so that units, spells and trees are added to a battle
    // that already has its buildings.
    battle->Initialize(std::move(start));

    if (input.TimeToSurrender) battle->SurrenderAtTime(*input.TimeToSurrender);
    for (const BattleUnitEntry& entry : input.UnitsAddedDuringBattle)
        battle->AddAttackingUnitAtTime(CreateBattleUnit(*battle, entry, input.TroopStats),
                                       entry.DeployAtTime);
    // CreateSpell gives null for a type that it does not make, and such an entry is skipped.
    for (const BattleSpellEntry& entry : input.SpellsAddedDuringBattle)
        if (auto spell = CreateSpell(*battle, entry, spellStats))
            battle->AddSpellAtTime(std::move(spell), entry.DeployAtTime);
    for (const BattleSummoningTreeEntry& entry : input.SummoningTreesAddedDuringBattle)
        battle->AddSummoningTreeAtTime(CreateSummoningTree(*battle, entry, input.TroopStats),
                                       entry.DeployAtTime);
    return battle;
}

std::unique_ptr<IBattleUnit> BattleFactory::CreateBattleUnit(IBattle& battle, const BattleUnitEntry& entry,
                                                             const TroopStatsTable& troopStats) {
    // Made once and kept until the program ends, so the reference to it stays valid beyond this
    // call.
    static const TroopUnit unknown = MakeUnknownTroop();
    const TroopUnit* found = FindTroop(troopStats, entry.TroopType, entry.BattleUnitLevel);
    const TroopUnit& stats = found ? *found : unknown;
    if (stats.AttackType == AttackTypeEnum::Air)
        return std::make_unique<DragonAttackUnit>(battle, entry.PlacedAt, entry.TroopType, stats, entry.Id);
    return std::make_unique<FloodFillPathfindingAttackUnit>(battle, entry.PlacedAt, entry.TroopType, stats,
                                                            entry.Id);
}

std::unique_ptr<IBattleSpell> BattleFactory::CreateSpell(IBattle& battle, const BattleSpellEntry& entry,
                                                         const AttackerSpells& spellStats) {
    // Used as it is when the attacker has no figures for this spell, which is then still created.
    // Figures that are found replace it whole, including the operator.
    SpellLevelStat stat;
    stat.AoEOperator = BuffOperatorEnum::Addition;
    if (const SpellLevelStat* found = spellStats.Find(entry.SpellType)) stat = *found;
    // Converting a negative double to an unsigned integer is undefined, so negative ranges are
    // raised to 0 first. Fractions are cut off: 2.7 becomes 2.
    const auto range = uint32_t(std::max(stat.AoERange, 0.0));
    const auto duration = float(stat.AoEDuration.TotalSeconds());
    switch (entry.SpellType) {
    case SpellTypeEnum::HealSpell:
    case SpellTypeEnum::MegaHealSpell:
        return std::make_unique<HealSpell>(entry.SpellType, battle, entry.PlacedAt, range, stat.AoEOperator,
                                           float(stat.AoEHealth), duration);
    case SpellTypeEnum::FreezeSpell:
    case SpellTypeEnum::MegaFreezeSpell:
        return std::make_unique<FreezeSpell>(entry.SpellType, battle, entry.PlacedAt, range, duration);
    case SpellTypeEnum::FireballSpell:
        return std::make_unique<FireballSpell>(battle, entry.PlacedAt, range, float(stat.AoEAttackPower));
    case SpellTypeEnum::RageSpell:
        return std::make_unique<RageSpell>(battle, entry.PlacedAt, range, stat.AoEOperator,
                                           float(stat.AoEAttackPower), duration);
    default:
        return nullptr;
    }
}

std::unique_ptr<IBattleSummoningTree>
BattleFactory::CreateSummoningTree(IBattle& battle, const BattleSummoningTreeEntry& entry,
                                   const TroopStatsTable& troopStats) {
    return std::make_unique<BattleSummoningTree>(battle, entry, troopStats);
}

float BattleFactory::BuffModifiedValue(float startingValue, BuffTypeEnum buffType, const BattleBuff& buff) {
    // BuffType maps a kind of value to its operator. Without an operator the value stays as it is,
    // even if the buff holds an amount for it.
    const BuffOperatorEnum* buffOperator = buff.BuffType.Find(buffType);
    if (!buffOperator) return startingValue;
    switch (buffType) {
    case BuffTypeEnum::Health:
        return UseBuffOperator(startingValue, float(buff.HealthBuff), *buffOperator);
    case BuffTypeEnum::Attack:
        return UseBuffOperator(startingValue, float(buff.AttackBuff), *buffOperator);
    case BuffTypeEnum::HitSpeed:
        return UseBuffOperator(startingValue, float(buff.HitSpeedBuff), *buffOperator);
    case BuffTypeEnum::Speed:
        return UseBuffOperator(startingValue, float(buff.SpeedBuff), *buffOperator);
    default:
        return startingValue;
    }
}

// A multiplier is the whole factor and not a share to add: 100 with 1.2 gives 120 by Multiplier
// and 101.2 by Addition. Another operator leaves the first value as it is.
float BattleFactory::UseBuffOperator(float firstValue, float secondValue, BuffOperatorEnum buffOperator) {
    switch (buffOperator) {
    case BuffOperatorEnum::Addition:
        return firstValue + secondValue;
    case BuffOperatorEnum::Multiplier:
        return firstValue * secondValue;
    default:
        return firstValue;
    }
}

} // namespace Palvo::Battle
