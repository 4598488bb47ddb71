#pragma once

#include "core/Owner.h"
#include "stores/empire/IEmpireEventBattleService.h"

namespace Palvo {

class IEmpireCityService;
struct IApiClientEmpires;

class EmpireEventBattleServiceBridge final : public IEmpireEventBattleService, private Owner {
public:
    EmpireEventBattleServiceBridge(IApiClientEmpires& api, IEmpireCityService& empireCityService)
        : _api(api), _empireCityService(empireCityService) {}

    Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutBase(int32_t tier) override;
    Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutEnemyBase(int32_t tier) override;
    Promise<Ref<CreateEmpireEventBattleRetrieve>> StartBattle(int32_t tier) override;
    Promise<Ref<ValidateEmpireEventBattleRetrieve>>
    ValidateBattle(const std::string& battleId,
                   const ValidateEmpireEventBattleProtoRequest& requestDto) override;

private:
    // Asks for something in the event that the player's empire takes part in.
    template <class Ask> auto InEvent(Ask ask);

    IApiClientEmpires& _api;
    IEmpireCityService& _empireCityService;
};

} // namespace Palvo
