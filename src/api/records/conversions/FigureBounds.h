#pragma once

#include "api/records/army/SpellLevelStat.h"
#include "api/records/army/TroopUnit.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"

#include <algorithm>
#include <cstdint>
#include <type_traits>
#include <vector>

// Scenes and battles are as large and as long as the figures say that the server sends: one absurd size,
// range or pace would hang the game. Those are kept between a tenth of the smallest and ten times the largest
// of the game's own figures, which stand here.
namespace Palvo::Api::Poco {

struct OwnFigures {
    double Smallest;
    double Largest;
};

// 0 stays 0, which means that something never happens or is not there.
template <class T> void Bound(T& figure, const OwnFigures& own) {
    if constexpr (std::is_same_v<T, TimeSpan>) {
        double seconds = figure.TotalSeconds();
        Bound(seconds, own);
        if (seconds != figure.TotalSeconds()) figure = TimeSpan::FromSeconds(seconds);
    } else if (figure != figure) {
        figure = 0;
    } else if (figure != 0) {
        figure = std::clamp(figure, T(own.Smallest / 10), T(own.Largest * 10));
    }
}
template <class T> void Bound(OrderedMap<uint32_t, T>& byLevel, const OwnFigures& own) {
    for (auto& [level, figure] : byLevel) Bound(figure, own);
}

// A building of a base, or what a battle knows of it.
template <class Building> void BoundBuilding(Building& building) {
    Bound(building.BuildingSize, {1, 4});
    Bound(building.DefenseTargetRange, {20, 52});
    Bound(building.DefenseSplashRadius, {5, 6.5});
    Bound(building.DefenseInnerRadius, {12, 16});
    Bound(building.DefenseDamageFrequency, {0.75, 5});
    Bound(building.SentryUnitCounts, {2, 7});
    for (auto& [level, waves] : building.DefenseUnitsGenerationTimeSpans)
        for (TimeSpan& wave : waves)
            wave = std::max(wave, TimeSpan::FromSeconds(0.8)); // a tenth of the least
}

inline void BoundTroop(TroopUnit& troop) {
    Bound(troop.Speed, {0.5, 9.5});
    Bound(troop.Range, {1, 24});
    Bound(troop.HitSpeed, {0.7, 3.2});
    Bound(troop.AoERange, {3, 6});
    Bound(troop.DoTSpeed, {0.3, 0.5});
    Bound(troop.DoTLength, {1.2, 3});
}

inline void BoundSpell(SpellLevelStat& spell) {
    Bound(spell.BaseRange, {3, 14});
    Bound(spell.AoERange, {3, 14});
}

} // namespace Palvo::Api::Poco
