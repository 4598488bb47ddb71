#pragma once

#include "api/records/army/SpellLevelStat.h"
#include "api/records/army/TroopUnit.h"

#include <algorithm>
#include <cstdint>

// Scenes and battles are as large and as quick as the figures say: one absurd size, range or pace would hang
// the game. They are cut beyond all that a battle is played with, so that whoever fights it with the figures
// as they are sees the same one.
namespace Palvo::inline Api::inline Poco {

constexpr uint32_t WidestBuilding = 32;  // as the base, in its tiles
constexpr float LongestRange = 204;      // from corner to corner of the battle's ground, in its cells
constexpr float ShortestPeriod = 0.001f; // in seconds: a step of the battle has room for several strikes
constexpr float GreatestSpeed = 60;      // a cell a step

// None of these can be less than nothing.
template <class T> void Bound(T& figure, T most) { figure = figure > 0 ? std::min(figure, most) : 0; }
inline void BoundPeriod(float& seconds) { seconds = seconds > 0 ? std::max(seconds, ShortestPeriod) : 0; }

// A building of a base, or what a battle knows of it.
template <class Building> void BoundBuilding(Building& building) {
    Bound(building.BuildingSize, WidestBuilding);
    for (auto* ranges :
         {&building.DefenseTargetRange, &building.DefenseSplashRadius, &building.DefenseInnerRadius})
        for (auto& [level, range] : *ranges) Bound(range, LongestRange);
}

inline void BoundTroop(TroopUnit& troop) {
    Bound(troop.Speed, GreatestSpeed);
    Bound(troop.Range, LongestRange);
    Bound(troop.AoERange, LongestRange);
    BoundPeriod(troop.HitSpeed);
    BoundPeriod(troop.DoTSpeed);
    for (int32_t* wait :
         {&troop.TargetDeathExtraWaitTimeMinMilliseconds, &troop.TargetDeathExtraWaitTimeMaxMilliseconds})
        *wait = std::max(*wait, 0);
}

inline void BoundSpell(SpellLevelStat& spell) {
    Bound(spell.BaseRange, double(LongestRange));
    Bound(spell.AoERange, double(LongestRange));
}

} // namespace Palvo::inline Api::inline Poco
