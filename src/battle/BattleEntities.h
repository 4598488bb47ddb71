#pragma once

#include "api/records/inventory/Resource.h"
#include "battle/BattleEnumerations.h"
#include "battle/BattleEvent.h"
#include "battle/Footprint.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Items.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

// What stands on the battlefield, as all others know it. These types hold the values that every kind of them
// has, so that reading one is no call: the steps read them millions of times.
namespace Palvo::Battle {

class FreezeHelper;
class IDamageClass;

// Something that has health, acts in every step, attacks and can be attacked.
class IBattleEntry {
public:
    virtual ~IBattleEntry() = default;
    IBattleEntry(const IBattleEntry&) = delete;

    // One step of the battle; the dead, too, are called.
    virtual void Tick(float deltaTime) = 0;
    // The attacker is named only where the entry may answer it.
    virtual void Damage(float damageAmount, IBattleEntry* attackingEntry = nullptr) = 0;
    virtual void Heal(float healAmount) = 0;
    // The freeze of this entry, or none if it cannot be frozen.
    virtual FreezeHelper* Freezable() { return nullptr; }

    bool IsAlive() const { return CurHealth > 0; }

    Cell GridPosition; // of a building, the lowest corner
    float MaxHealth = 0;
    float CurHealth = 0;
    float DamagePerAttack = 0;
    float DamageDelay = 0; // seconds from an attack to its damage
    IBattleEntry* BattleTarget = nullptr;

    BattleEvent<> OnDamageTaken;
    BattleEvent<> OnSuccessfulAttack;
    BattleEvent<IBattleEntry*> OnBattleTargetFound;

protected:
    IBattleEntry() = default;
};

class IBattleUnit : public IBattleEntry {
public:
    ~IBattleUnit() override;

    // A rage, which changes the damage of the unit's attacks until it is stopped.
    virtual void StartEnrage(BuffOperatorEnum /*buffOperator*/, float /*buffValue*/) {}
    virtual void StopEnrage() {}

    BattleUnitState State = BattleUnitState::Idle;
    Cell NextGridPosition;        // that it moves to, or the one that it attacks
    float MovementPercentage = 0; // of the way there, from 0 to 1
    AttackTypeEnum ClaimLayer = AttackTypeEnum::Ground;
    std::optional<TroopTypeEnum> TroopType;
    std::string BarrackUnitId; // empty for summoned units and sentries
    std::vector<std::unique_ptr<IDamageClass>> DamageClasses;

protected:
    IBattleUnit();
};

class IBattleBuilding : public IBattleEntry {
public:
    Footprint OccupiedPositions() const { return {GridPosition, BuildingSize}; }

    BattleBuildingTargetType BuildingType = BattleBuildingTargetType::None;
    BattleBuildingState State = BattleBuildingState::FullHealth;
    int32_t BuildingSize = 0; // in cells
    ItemTypeEnum LootableType = ItemTypeEnum::None;
    std::optional<Resource> ReserveTaken; // of what it held for the attacker
    std::optional<std::string> BuildingId;
};

class IBattleSpell {
public:
    virtual ~IBattleSpell() = default;
    virtual void Tick(float deltaTime) = 0;

    const SpellTypeEnum SpellType;
    const Cell GridPosition;

protected:
    IBattleSpell(SpellTypeEnum spellType, Cell gridPosition)
        : SpellType(spellType), GridPosition(gridPosition) {}
};

class IBattleSummoningTree {
public:
    virtual ~IBattleSummoningTree() = default;
    virtual void Tick(float deltaTime) = 0;
    virtual int32_t UnitCount() const = 0;

    const Cell GridPosition;

protected:
    explicit IBattleSummoningTree(Cell gridPosition) : GridPosition(gridPosition) {}
};

// The cell of an entry that is nearest to another one.
Cell ClosestCell(const IBattleEntry& entry, Cell to);

// Raises the health to this share of its maximum, if it is lower.
void HealthToPercentage(IBattleEntry& entry, float percentage);

} // namespace Palvo::Battle
