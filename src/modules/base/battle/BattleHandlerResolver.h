#pragma once

#include "modules/base/battle/IBattleHandler.h"

namespace Palvo {

class BattleHandlerResolver final : public IBattleHandlerResolver {
public:
    explicit BattleHandlerResolver(IBattleHandler& defaultHandler) : _battleHandler(&defaultHandler) {}
    IBattleHandler& ResolveBattleHandler() override { return *_battleHandler; }
    void SetBattleHandler(IBattleHandler& battleHandler) override { _battleHandler = &battleHandler; }

private:
    IBattleHandler* _battleHandler;
};

} // namespace Palvo
