#pragma once

#include "core/Promise.h"

namespace Palvo {

// Drives the battle on the base that the base view shows.
class IBattleHandler {
public:
    virtual ~IBattleHandler() = default;

    virtual float BattleTimeScale() = 0; // 1, but for replays
    virtual void SetBattleTimeScale(float scale) = 0;

    virtual Promise<> InitializeBattle() = 0; // resolves when the fight begins
    virtual void DeinitializeBattle() = 0;    // at any time; the base stays as the battle left it
    virtual void SurrenderBattle() = 0;
};

// The handler in charge: the default one, but for the battles that the tutorial stages.
class IBattleHandlerResolver {
public:
    virtual ~IBattleHandlerResolver() = default;
    virtual IBattleHandler& ResolveBattleHandler() = 0;
    virtual void SetBattleHandler(IBattleHandler& battleHandler) = 0;
};

} // namespace Palvo
