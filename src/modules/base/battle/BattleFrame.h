#pragma once

#include "battle/BattleSnapshot.h"

#include <span>
#include <vector>

namespace Palvo {

class IBattlePositioner;

// An attack that the battle has just reported.
struct BattleAttack {
    const Battle::IBattleEntry* Attacker = nullptr;
    const Battle::IBattleEntry* Target = nullptr; // may be dead by now
    Battle::Cell TargetPosition;                  // when the attacker struck
    float Time = 0;                               // in the battle
    float LandsAt = 0;                            // the battle time of its damage: shots arrive then
};

// All that views read of a battle in one frame. It holds for the length of the call that brings it. Entries
// are told apart by their addresses; of what those point to, only what never changes may be read: the kind of
// a troop, the place and the size of a building.
struct BattleFrame {
    const Battle::BattleSnapshot& Snapshot;   // units keep their places in it, and new ones follow
    const std::vector<BattleAttack>& Attacks; // since the last frame
    IBattlePositioner& Positioner;            // knows all units of the snapshot
    float DeltaTime = 0; // seconds for animations: none in a pause, twice as many at double speed
    float TimeScale = 1;
    std::span<const Battle::IBattleEntry* const> FirstTargets = {}; // that new attackers have found
};

} // namespace Palvo
