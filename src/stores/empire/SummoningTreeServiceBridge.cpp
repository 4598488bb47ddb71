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
        .Then(this, [this, troopsToDonate, requestId](
                        const std::string& empireId) { return Give(empireId, troopsToDonate, requestId); })
        .Then(this, [this](const Ref<SummoningTreeDonation>& donation) {
            // The barracks show at once that the troops have left.
            _armyProvider.ReSetupAvailableBarrackUnits(donation->AvailableTroopUnits);
            _armyProvider.ReSetupRecruitingBarrackUnits(donation->TrainingTroopsUnits);
        });
}

// They have left the barracks, or nothing was given.
Promise<Ref<SummoningTreeDonation>>
SummoningTreeServiceBridge::Give(const std::string& empireId,
                                 const OrderedMap<TroopTypeEnum, int32_t>& troops,
                                 const std::string& requestId) {
    return _armyProvider.GetAvailableBarrackUnits().Then(
        this, [=, this](const IArmyProvider::BarrackUnits& before) {
            return _donations.Run(
                this, requestId,
                [=, this] { return _api.ImperialCity.SummoningTree.Put(empireId, requestId, troops); },
                [this, size = before.size()] {
                    return _armyProvider.Setup()
                        .Then(this, [this] { return _armyProvider.GetAvailableBarrackUnits(); })
                        .Then(this,
                              [this](const IArmyProvider::BarrackUnits& left) {
                                  return _armyProvider.GetRecruitingBarrackUnits().Then(
                                      this, [left](const IArmyProvider::BarrackUnits& training) {
                                          return std::make_shared<SummoningTreeDonation>(
                                              SummoningTreeDonation{{}, left, training});
                                      });
                              })
                        .Then(this, [size](const Ref<SummoningTreeDonation>& now) {
                            std::optional<Ref<SummoningTreeDonation>> found;
                            if (now->AvailableTroopUnits.size() < size) found = now;
                            return found;
                        });
                });
        });
}

} // namespace Palvo
