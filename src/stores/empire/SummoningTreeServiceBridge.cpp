#include "stores/empire/SummoningTreeServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "stores/army/IArmyProvider.h"
#include "stores/empire/IEmpireService.h"

namespace Palvo {

Promise<Ref<SummoningTreeRetrieve>> SummoningTreeServiceBridge::RetrieveRequest() {
    return _empireService.GetPlayerEmpireId().Then(
        this, [this](const std::string& empireId) { return _api.ImperialCity.SummoningTree.Get(empireId); });
}

Promise<> SummoningTreeServiceBridge::DonateTroops(const OrderedMap<TroopTypeEnum, int32_t>& troopsToDonate,
                                                   const std::string& requestId) {
    return _empireService.GetPlayerEmpireId()
        .Then(this,
              [this, troopsToDonate, requestId](const std::string& empireId) {
                  return _api.ImperialCity.SummoningTree.Put(empireId, requestId, troopsToDonate);
              })
        .Then(this, [this](const Ref<SummoningTreeDonation>& donation) {
            // The barracks show at once that the troops have left.
            _armyProvider.ReSetupAvailableBarrackUnits(donation->AvailableTroopUnits);
            _armyProvider.ReSetupRecruitingBarrackUnits(donation->TrainingTroopsUnits);
        });
}

} // namespace Palvo
