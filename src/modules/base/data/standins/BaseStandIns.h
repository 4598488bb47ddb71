#pragma once

#include "modules/base/contracts/IBattleReplayProvider.h"
#include "stores/StandIn.h"
#include "stores/empire/IEmpireEventBattleService.h"

namespace Palvo {

class NoBattleReplays final : public IBattleReplayProvider {
public:
    Promise<> Initialize(const std::string&) override { return NotAvailable(); }
    Promise<> Initialize(const std::string&, const std::string&, const std::string&) override {
        return NotAvailable();
    }
    Ref<Mobile::Modules::Baseview::IBase> BaseFromReplay() override { return nullptr; }
};

class NoEmpireBattles final : public IEmpireEventBattleService {
public:
    Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutBase(int32_t) override { return NotAvailable(); }
    Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutEnemyBase(int32_t) override { return NotAvailable(); }
};

} // namespace Palvo
