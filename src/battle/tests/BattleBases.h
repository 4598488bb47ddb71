#pragma once

#include "battle/buildings/PassiveBattleBuilding.h"
#include "battle/pathfinding/DesireMap.h"

#include <random>

namespace Palvo::Battle {

// A walled base with gaps and with buildings of all kinds, different for each seed.
inline IBattle::Buildings MakeBase(unsigned seed) {
    std::minstd_rand random(seed);
    IBattle::Buildings buildings;
    const auto add = [&](BattleBuildingTargetType type, Cell corner, int32_t size) {
        const BattleBuildingArgs args{.GridPosition = corner, .BuildingSize = size, .MaxHealth = 100};
        buildings.push_back(std::make_unique<PassiveBattleBuilding>(type, args, ItemTypeEnum::None,
                                                                    std::optional<Resource>()));
    };
    const auto first = int32_t(8 + random() % 20);
    const int32_t last = first + (124 - 2 * first) / 4 * 4;
    for (int32_t i = first; i < last; i += 4)
        for (const Cell corner : {Cell(i, first), Cell(last, i), Cell(i + 4, last), Cell(first, i + 4)})
            if (random() % 8 != 0) add(BattleBuildingTargetType::Wall, corner, 4);
    for (int32_t x = first + 6; x < 112 - first; x += 14)
        for (int32_t y = first + 6; y < 112 - first; y += 14)
            if (random() % 5 != 0)
                add(BattleBuildingTargetType(random() % 4), {x, y}, random() % 2 == 0 ? 10 : 6);
    return buildings;
}

inline BaseCapture Capture(const IBattle::Buildings& buildings) {
    BaseCapture base{.UnusablePositions = {{4, 60}, {4, 61}, {5, 60}, {5, 61}}};
    for (const auto& building : buildings)
        base.Buildings.push_back({building->BuildingType, building->OccupiedPositions()});
    return base;
}

} // namespace Palvo::Battle
