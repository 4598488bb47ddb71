#pragma once

#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/empire/ISummoningTreeService.h"

namespace Palvo {

class IArmyProvider;
class IEmpireService;
struct IApiClientEmpires;

class SummoningTreeServiceBridge final : public ISummoningTreeService, private Owner {
public:
    SummoningTreeServiceBridge(IApiClientEmpires& api, IEmpireService& empireService,
                               IArmyProvider& armyProvider)
        : _api(api), _empireService(empireService), _armyProvider(armyProvider) {}

    Promise<Ref<SummoningTreeRetrieve>> RetrieveRequest() override;
    Promise<> DonateTroops(const OrderedMap<TroopTypeEnum, int32_t>& troopsToDonate,
                           const std::string& requestId) override;

private:
    Promise<Ref<SummoningTreeDonation>> Give(const std::string& empireId,
                                             const OrderedMap<TroopTypeEnum, int32_t>& troops,
                                             const std::string& requestId);

    IApiClientEmpires& _api;
    IEmpireService& _empireService;
    IArmyProvider& _armyProvider;
    PaidCommand<Ref<SummoningTreeDonation>> _donations;
};

} // namespace Palvo
