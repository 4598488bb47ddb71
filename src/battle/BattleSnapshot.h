#pragma once

#include "battle/IBattle.h"

#include <vector>

namespace Palvo::Battle {

// What views show of a battle, as it was between two steps. The pointers tell who is meant; what they point
// to may be changing.
struct BattleSnapshot {
    struct Unit {
        const IBattleUnit* Entry = nullptr;
        BattleUnitState State{};
        Cell GridPosition;
        Cell NextGridPosition;
        float MovementPercentage = 0;
        float CurHealth = 0;
        float MaxHealth = 0;
        const IBattleEntry* BattleTarget = nullptr;
        bool IsFrozen = false;
        Cell DamagePosition; // of the unit's first kind of damage
    };
    struct Building {
        const IBattleBuilding* Entry = nullptr;
        BattleBuildingState State{};
        float CurHealth = 0;
        float MaxHealth = 0;
        const IBattleEntry* BattleTarget = nullptr;
        bool IsFrozen = false;
        int32_t ReserveTaken = 0;
    };

    float CurBattleTime = 0;
    Battle::BattleState BattleState{};
    Palvo::BattleOutcome BattleOutcome{};
    float DestructionPercentage = 0; // from 0 to 1
    OrderedMap<ItemTypeEnum, int32_t> ResourcesPlundered;
    OrderedMap<SpellTypeEnum, SpellCooldown> SpellCooldowns;
    std::vector<Unit> AttackingUnits; // each in its battle's order
    std::vector<Unit> DefendingUnits;
    std::vector<Building> Buildings;
};

} // namespace Palvo::Battle
