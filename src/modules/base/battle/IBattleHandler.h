#pragma once

#include "core/Promise.h"

namespace Palvo {

class IBattleKind;

// Drives the battle on the base that the base view shows.
class IBattleHandler {
public:
    virtual ~IBattleHandler() = default;

    virtual float BattleTimeScale() = 0; // 1, but for replays
    virtual void SetBattleTimeScale(float scale) = 0;

    // Both resolve when the fight begins.
    virtual Promise<> InitializeBattle() = 0;                  // for which the player came to the base
    virtual Promise<> InitializeBattle(IBattleKind& kind) = 0; // that is staged
    virtual void DeinitializeBattle() = 0; // at any time; the base stays as the battle left it
    virtual void SurrenderBattle() = 0;
    virtual bool IsFighting() const = 0; // until the battle is over
};

} // namespace Palvo
