/*
 * Answers both scouting calls with NotAvailable(), whatever number is passed, so code that needs
 * the battle service can still be built.
 */
#pragma once

#include "stores/StandIn.h"
#include "stores/empire/IEmpireEventBattleService.h"

namespace Palvo {

class NoEmpireBattles final : public IEmpireEventBattleService {
public:
    Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutBase(int32_t) override { return NotAvailable(); }
    Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutEnemyBase(int32_t) override { return NotAvailable(); }
};

} // namespace Palvo
