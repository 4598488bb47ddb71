#pragma once

#include "battle/BattleInput.h"
#include "battle/IBattle.h"

namespace Palvo::Battle {

// A tree that releases its troops around it two seconds after it was planted.
class BattleSummoningTree final : public IBattleSummoningTree {
public:
    BattleSummoningTree(IBattle& battle, const BattleSummoningTreeEntry& entry,
                        const TroopStatsTable& troopStats);

    void Tick(float deltaTime) override;
    int32_t UnitCount() const override { return _unitCount; }

private:
    IBattle& _battle;
    const int32_t _unitCount;
    IBattle::Units _waitingUnits;
    float _elapsedTime = 0;
};

} // namespace Palvo::Battle
