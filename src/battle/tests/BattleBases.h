/*
 * Makes random bases for the pathfinding tests and turns them into the captures that the maps
 * read. MakeBase lays out the inner buildings first, then a ring of walls around them, then
 * scattered walls. What would overlap an earlier building is dropped.
 */
#pragma once

#include "battle/buildings/PassiveBattleBuilding.h"
#include "battle/pathfinding/DesireMap.h"

#include <algorithm>
#include <random>

namespace Palvo::Battle {

// A walled base with gaps and with buildings of all kinds, different for each seed; on demand with more walls
// of all sizes anywhere.
inline IBattle::Buildings MakeBase(unsigned seed, int scatteredWalls = 0) {
    std::minstd_rand random(seed);
    IBattle::Buildings buildings;
    const auto add = [&](BattleBuildingTargetType type, Cell corner, int32_t size) {
        // Two squares overlap only if they do so on both axes. Touching is allowed: next to a
        // building of size 4 at x = 10, one at 14 has the distance 4 and fits, one at 13 does not.
        const auto isInTheWay = [&](const std::unique_ptr<IBattleBuilding>& other) {
            const Cell distance = corner - other->GridPosition;
            return distance.X < other->BuildingSize && -distance.X < size &&
                   distance.Y < other->BuildingSize && -distance.Y < size;
        };
        if (std::any_of(buildings.begin(), buildings.end(), isInTheWay)) return;
        const BattleBuildingArgs args{.GridPosition = corner, .BuildingSize = size, .MaxHealth = 100};
        buildings.push_back(std::make_unique<PassiveBattleBuilding>(type, args, ItemTypeEnum::None,
                                                                    std::optional<Resource>()));
    };
    // From 8 to 27. The buildings start 6 further in, which leaves two cells free behind walls of
    // size 4.
    const auto first = int32_t(8 + random() % 20);
    for (int32_t x = first + 6; x < 112 - first; x += 14)
        for (int32_t y = first + 6; y < 112 - first; y += 14)
            if (random() % 5 != 0)
                add(BattleBuildingTargetType(random() % 4), {x, y}, random() % 2 == 0 ? 10 : 6);
    // The corners of the ring come up more than once, and add drops the repeats. About one wall in
    // eight is left out as a gap.
    for (int32_t i = first; i <= 124 - first; i += 4)
        for (const Cell corner : {Cell(i, first), Cell(i, 124 - first), Cell(first, i), Cell(124 - first, i)})
            if (random() % 8 != 0) add(BattleBuildingTargetType::Wall, corner, 4);
    // Tries, not walls: those that hit something are lost. Sizes of 1 to 4 reach cell 130 at most.
    for (int i = 0; i < scatteredWalls; ++i)
        add(BattleBuildingTargetType::Wall, {int32_t(random() % 128), int32_t(random() % 128)},
            int32_t(1 + random() % 4));
    return buildings;
}

inline BaseCapture Capture(const IBattle::Buildings& buildings) {
    // These four cells lie left of any ring, but a scattered wall may cover them.
    BaseCapture base{.UnusablePositions = {{4, 60}, {4, 61}, {5, 60}, {5, 61}}};
    for (const auto& building : buildings)
        base.Buildings.push_back({building->BuildingType, building->OccupiedPositions()});
    return base;
}

} // namespace Palvo::Battle
