/*
 * Turns JSON text into a BattleInput through a family of Read overloads picked by the type of the
 * field, which call each other from the root down to single numbers and texts. A Source carries
 * each value together with its path, so that a refusal can name the spot. The RECORD lines
 * generate the Read of each record: set defaults, take the listed fields, refuse other members,
 * then apply bounds. A field that is added to a record must be added to its RECORD line as well,
 * or input that names it is refused.
 */
#include "battle/BattleInputJson.h"

#include "api/records/conversions/FigureBounds.h"
#include "battle/pathfinding/BattleGrid.h"
#include "core/Numbers.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <type_traits>
#include <utility>

namespace Palvo::Battle {
namespace {

using Json = nlohmann::ordered_json; // the order of maps counts

[[noreturn]] void Refuse(const std::string& place, const std::string& why) {
    throw std::invalid_argument((place.empty() ? "The battle" : place) + ' ' + why);
}

// A value with its place in the file.
struct Source {
    // Only a reference, so the parsed document has to outlive the Source.
    const Json& Value;
    std::string Place;

    // Builds the path step by step: the third unit's cell becomes
    // "UnitsAddedDuringBattle.2.PlacedAt". At the root the path is empty and the name stands
    // alone, without a leading dot.
    Source Member(const std::string& name, const Json& value) const {
        return {value, Place.empty() ? name : Place + '.' + name};
    }
};

// Reads the members of an object into the fields of a record, and knows which of them were asked for.
class Members {
public:
    explicit Members(const Source& source) : _source(source) {
        if (!source.Value.is_object()) Refuse(source.Place, "is no object");
    }
    // Absent members leave the field as it was, which is how defaults survive. The Read overloads
    // are declared further down; they are found here because Source belongs to the same namespace
    // and the call is resolved only when the template is instantiated.
    template <class T> Members& Take(const char* name, T& field) {
        const auto member = _source.Value.find(name);
        if (member == _source.Value.end()) return *this;
        _taken.push_back(name);
        Read(_source.Member(name, *member), field);
        return *this;
    }
    // Call it after the last Take, since a member not taken by then counts as unknown. This turns
    // a misspelt name into an error instead of a silent default.
    void RefuseOthers() const {
        for (const auto& [name, value] : _source.Value.items())
            if (std::find(_taken.begin(), _taken.end(), name) == _taken.end())
                Refuse(_source.Place, "has the unknown member " + name);
    }

private:
    // Not a copy. The temporary that Take passes to a nested Read lives until that Read returns,
    // and so longer than the Members inside it.
    const Source& _source;
    std::vector<std::string> _taken;
};

template <class T>
requires std::is_integral_v<T>
void Read(const Source& source, T& value) {
    // Needs its own branch because std::in_range does not accept bool; it also keeps 0 and 1 from
    // passing as truth values.
    if constexpr (std::is_same_v<T, bool>) {
        if (!source.Value.is_boolean()) Refuse(source.Place, "is neither true nor false");
        value = source.Value.get<bool>();
    } else {
        // Goes by how the number is written: 3 passes, while 3.0 is parsed as floating point and
        // refused.
        if (!source.Value.is_number_integer()) Refuse(source.Place, "is no whole number");
        const auto number = source.Value.get<int64_t>();
        // Checked before the cast, which would otherwise change the value silently: -1 for a
        // uint32_t field is refused rather than becoming 4294967295.
        if (!std::in_range<T>(number)) Refuse(source.Place, "is out of range");
        value = T(number);
    }
}

template <class T>
requires std::is_floating_point_v<T>
void Read(const Source& source, T& value) {
    if (!source.Value.is_number()) Refuse(source.Place, "is no number");
    value = T(source.Value.get<double>());
}

// Goes through int32_t, so kinds get the same whole-number and range checks.
template <class T>
requires std::is_enum_v<T>
void Read(const Source& source, T& value) {
    int32_t number = 0;
    Read(source, number);
    value = T(number);
}

std::string TextOf(const Source& source) {
    if (!source.Value.is_string()) Refuse(source.Place, "is no text");
    return source.Value.get<std::string>();
}

void Read(const Source& source, std::string& value) { value = TextOf(source); }

void Read(const Source& source, TimeSpan& value) {
    double seconds = 0;
    Read(source, seconds);
    // Rounds to the nearest tick. Truncating would lose one whenever the product lands just below
    // a whole number.
    value = TimeSpan(std::llround(seconds * double(TimeSpan::TicksPerSecond)));
}

void Read(const Source& source, DateTime& value) {
    if (!DateTime::TryParse(TextOf(source), value)) Refuse(source.Place, "is no date");
}

void Read(const Source& source, GridPosition& value) {
    // Catches the parser's error only to throw it again with the place in front.
    try {
        value = GridPosition::Parse(TextOf(source));
    } catch (const std::invalid_argument& error) {
        Refuse(source.Place, error.what());
    }
}

// The value is created first and then filled. A JSON null is therefore not a way to say "none": it
// reaches the Read of the inner type and is refused there, so the member has to be left out.
template <class T> void Read(const Source& source, std::optional<T>& value) { Read(source, value.emplace()); }

template <class T> void Read(const Source& source, std::vector<T>& value) {
    if (!source.Value.is_array()) Refuse(source.Place, "is no list");
    // Drops defaults that were set beforehand, so that a list in the file replaces them instead of
    // adding to them.
    value.clear();
    for (const Json& element : source.Value) {
        // The size before the element is added is its index, counted from 0.
        const Source member = source.Member(std::to_string(value.size()), element);
        Read(member, value.emplace_back());
    }
}

template <class Key, class T> void Read(const Source& source, OrderedMap<Key, T>& value) {
    if (!source.Value.is_object()) Refuse(source.Place, "is no map");
    for (const auto& [name, element] : source.Value.items()) {
        const Source member = source.Member(name, element);
        uint32_t key = 0;
        if (!TryParseNumber(name, key)) Refuse(member.Place, "has a key that is no number");
        // Compares the converted key rather than its text, so two spellings of one number would
        // count as the same entry.
        if (value.Contains(Key(key))) Refuse(member.Place, "is there twice");
        Read(member, value.Add(Key(key), {}));
    }
}

// The plain overload wins over this template for its own type. Both must stand before the RECORD
// lines, whose functions are not templates and see only what is declared above them.
template <class T> void SetDefaults(T&) {}
// A troop deals plain hits unless its figures name other kinds of damage.
void SetDefaults(TroopUnit& value) { value.DamageClassTypes = {DamageClassTypeEnum::Hit}; }

// The squared diagonal of a square grid is twice its squared side, so the longest range spans it
// from corner to corner. With a side of 10 the diagonal squared is 200: a range of 15 passes with
// 225, one of 14 fails with 196.
static_assert(LongestRange * LongestRange > 2 * BattleGrid::Size * BattleGrid::Size);

// Types without an overload below pass through unchanged. The bounds come last in a RECORD
// function, when the record's fields have been read.
template <class T> void KeepInBounds(T&) {}
void KeepInBounds(TroopUnit& value) { BoundTroop(value); }
void KeepInBounds(SpellLevelStat& value) { BoundSpell(value); }
void KeepInBounds(BattleBuildingStats& value) { BoundBuilding(value); }

// RECORD(Resource, ResourceType, ResourceValue) reads these fields of a Resource, and refuses all others.
#define RECORD(Type, ...)                                                                                    \
    void Read(const Source& source, Type& value) {                                                           \
        SetDefaults(value);                                                                                  \
        Members members(source);                                                                             \
        REPEAT(TAKE_FIELDS(__VA_ARGS__))                                                                     \
        members.RefuseOthers();                                                                              \
        KeepInBounds(value);                                                                                 \
    }
// Emits the Take for the first field, then leaves TAKE_MORE followed by parentheses for the rest.
// A macro cannot expand inside itself, so the rest waits for the next rescan; after the last field
// __VA_OPT__ yields nothing and the chain ends.
#define TAKE_FIELDS(field, ...)                                                                              \
    members.Take(#field, value.field);                                                                       \
    __VA_OPT__(TAKE_MORE PARENTHESES(__VA_ARGS__))
#define TAKE_MORE() TAKE_FIELDS
#define PARENTHESES ()
// Forces the rescans: 4 x 4 x 4 = 64 uses of REPEAT1, each good for at least one more field. The
// longest record, TroopUnit, has 28. A list that outgrew the rescans would leave an unexpanded
// TAKE_MORE behind and fail to compile.
#define REPEAT(...) REPEAT16(REPEAT16(REPEAT16(REPEAT16(__VA_ARGS__))))
#define REPEAT16(...) REPEAT4(REPEAT4(REPEAT4(REPEAT4(__VA_ARGS__))))
#define REPEAT4(...) REPEAT1(REPEAT1(REPEAT1(REPEAT1(__VA_ARGS__))))
#define REPEAT1(...) __VA_ARGS__

RECORD(Resource, ResourceType, ResourceValue, ResourceMaxCapacity)
RECORD(InventoryItem, ItemType, Count, CurrentLevel, IsEquipped, ActiveAt, FetchCompleteAt,
       IsFetchRewardPending, ItemsFed)
RECORD(BattleBuff, HealthBuff, AttackBuff, HitSpeedBuff, SpeedBuff, BuffType)
RECORD(TroopUnit, TroopType, Speed, Range, Damage, Hp, HitSpeed, PreferredTarget, AttackType, IsMercenary,
       DamageDelay, ArmySpace, RangedUnitMoveFowardChanceModifier, TargetDeathExtraWaitTimeMinMilliseconds,
       TargetDeathExtraWaitTimeMaxMilliseconds, DamageClassTypes, DoTSpeed, DoTLength, AoERange,
       FreezeDuration, BarracksCost, UpgradeCost, CardsRequiredForUpgrade, UpgradeRequiredItems,
       UnlockItemCost, RechargeItemCost, FetchDuration, RechargeDuration, BarracksWaitTime)
RECORD(SpellLevelStat, BaseCooldown, CooldownAdditive, ArmySpace, BaseRange, BaseHealth, BaseOperator,
       AoERange, AoEDuration, AoEHealth, AoEOperator, AoEMovementSpeed, AoEAttackSpeed, AoEAttackPower,
       CardsRequired, UpgradeCost, CraftItemCost)
RECORD(BattleBuildingStats, BuildingType, BuildingBattleBuff, DefenseTargetRange, BuildingHp,
       DefenseDamageFrequency, DefenseDamageValue, DefenseDamageDelay, StorageItems,
       DefenseUnitsGenerationTimeSpans, SentryUnitCounts, DefenseSplashRadius, DefenseInnerRadius,
       BuildingSize, SpellsBlocked)
RECORD(BattleBuildingEntry, BuildingType, BuildingLevel, GridPosition, IsBuildingOrUpgrading, Id,
       LootableResourceReserve, IsActive, CurrentHealth, SpecialDefenseEndAt)
RECORD(BattleUnitEntry, TroopType, BattleUnitLevel, DeployAtTime, PlacedAt, Id)
RECORD(BattleSpellEntry, SpellType, DeployAtTime, PlacedAt)
RECORD(SummonedTroopDetails, TroopType, BattleUnitLevel)
RECORD(BattleSummoningTreeEntry, DeployAtTime, PlacedAt, SummonedTroops)
RECORD(BattleInput, BattleBuildingStats, BattleBuildingEntries, TroopStats, AvailableResources,
       UnitsAddedDuringBattle, SpellLevelStats, SpellsAddedDuringBattle, SpellCurrentLevels,
       SummoningTreesAddedDuringBattle, TotalAvailableTroopCount, TotalAvailableSummoningTreeCount,
       TimeToSurrender, AttackerCrownPayouts, DefenderCrownPayouts)

} // namespace

BattleInput ReadBattleInput(std::string_view json) {
    Json parsed;
    try {
        parsed = Json::parse(json);
    } catch (const Json::exception& error) {
        // Parse errors are turned into std::invalid_argument, so callers have one type to catch
        // for bad text and bad content.
        Refuse("", std::string("is no JSON: ") + error.what());
    }
    BattleInput input;
    // The empty place marks the root, which messages call "The battle".
    Read(Source{parsed, ""}, input);
    return input;
}

} // namespace Palvo::Battle
