#pragma once

#include "api/records/army/TroopUnit.h"
#include "battle/BattleRandom.h"
#include "battle/buildings/BattleBuilding.h"
#include "battle/effects/FreezeHelper.h"

#include <array>
#include <vector>

namespace Palvo::Battle {

// A defence that releases waves of sentries, from when an attacker on the ground first comes near until it is
// destroyed.
class SentryBattleBuilding final : public BattleBuilding {
public:
    // The waves come after the given times; the last one repeats.
    SentryBattleBuilding(IBattle& battle, const BattleBuildingArgs& args, float triggerRange,
                         int32_t unitAmount, const std::vector<TimeSpan>& unitGenerationTimes,
                         TroopUnit sentryTroopUnit);

    void Tick(float deltaTime) override;
    FreezeHelper* Freezable() override { return &_freezeHelper; }

private:
    bool TryTrigger();
    void TryAttack(float deltaTime);
    void Attack();

    IBattle& _battle;
    const std::array<Cell, 4> _sentryUnitSpawnablePositions;
    BattleRandom _sentryUnitSpawnRandom;
    std::vector<float> _attackSpeeds; // the time of the current wave comes first; never empty
    const float _attackRange;
    const int32_t _unitAmount;
    int32_t _unitsLeft;
    const TroopUnit _sentryTroopUnit;
    FreezeHelper _freezeHelper;
    bool _hasTriggered = false;
    float _attackTimer;
};

} // namespace Palvo::Battle
