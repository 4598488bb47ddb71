/*
 * Declares the service that retrieves the summoning tree's record and donates troops to it.
 * Donations go through a paid command, and the barrack units from before one serve to tell
 * afterwards whether the troops have gone.
 */
#pragma once

#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/army/IArmyProvider.h"
#include "stores/empire/ISummoningTreeService.h"

namespace Palvo {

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
    // The troops of the barracks, if these have left them.
    Promise<std::optional<Ref<SummoningTreeDonation>>>
    FindGiven(const OrderedMap<TroopTypeEnum, int32_t>& troops, const IArmyProvider::BarrackUnits& before);

    // The three services are held by reference, so they must outlive this object.
    IApiClientEmpires& _api;
    IEmpireService& _empireService;
    IArmyProvider& _armyProvider;
    PaidCommand<Ref<SummoningTreeDonation>> _donations{Gifts};
    // Resolved from the start, so that what is chained to it before the first gift has nothing to
    // wait for.
    Promise<> _lastGift = Promise<>::Resolved(); // its end, however it ends
};

} // namespace Palvo
