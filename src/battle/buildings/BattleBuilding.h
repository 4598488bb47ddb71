#pragma once

#include "battle/IBattle.h"

#include <tuple>

namespace Palvo::Battle {

// What is given to every building of a battle.
struct BattleBuildingArgs {
    Cell GridPosition;
    int32_t BuildingSize = 0; // in cells
    float MaxHealth = 0;
    std::optional<std::string> BuildingId;
    std::optional<float> CurHealth; // absent if it is whole
};

// The rules that all buildings share.
class BattleBuilding : public IBattleBuilding {
public:
    void Damage(float damageAmount, IBattleEntry* attackingEntry) override;
    // The state stays as it is, also that of a dead building.
    void Heal(float healAmount) final;

protected:
    BattleBuilding(BattleBuildingTargetType buildingType, const BattleBuildingArgs& args);

    // The health has changed, and nobody has been told yet.
    virtual void OnHealthLost() {}

    // Whether a target has a cell of this building in range: the corner first, then the others in their
    // order. Gives the distance of the first that has, else that of the corner.
    bool IsInDistanceOf(const IBattleEntry* target, float range, float& distance) const;
    bool IsInDistanceOf(const IBattleEntry* target, float range) const;

private:
    void SetHealth(float health);
};

// The attacker that a building prefers: the nearest to its corner, then the weakest, then by their cells.
// Leaves out those that `isCandidate` does not accept.
template <class IsCandidate>
IBattleUnit* FindNearestAttacker(const IBattle& battle, Cell corner, IsCandidate isCandidate) {
    IBattleUnit* nearest = nullptr;
    float best = 0;
    for (const auto& unit : battle.AttackingUnits()) {
        if (!unit->IsAlive() || !isCandidate(*unit)) continue;
        const float distance = corner.Distance(unit->GridPosition);
        const auto rank = [](const IBattleUnit& u) {
            return std::tie(u.CurHealth, u.GridPosition, u.NextGridPosition);
        };
        if (nearest && !(distance < best || (distance == best && rank(*unit) < rank(*nearest)))) continue;
        nearest = unit.get();
        best = distance;
    }
    return nearest;
}

// A great hall that was destroyed from the start, for a base that has none.
class DeadGreatHallBuilding final : public IBattleBuilding {
public:
    DeadGreatHallBuilding();
    void Tick(float) override {}
    void Damage(float, IBattleEntry*) override {}
    void Heal(float) override {}
};

} // namespace Palvo::Battle
