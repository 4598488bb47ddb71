#include "stores/empire/SummoningTreeServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/army/Army.h"
#include "stores/Lists.h"
#include "stores/army/IArmyProvider.h"
#include "stores/empire/IEmpireService.h"

#include <algorithm>

namespace Palvo {
namespace {

// Others may have ended their training meanwhile: who is there tells nothing, who is gone does.
bool HaveLeft(const OrderedMap<TroopTypeEnum, int32_t>& troops, const IArmyProvider::BarrackUnits& before,
              const IArmyProvider::BarrackUnits& now) {
    return std::ranges::all_of(troops, [&](const auto& given) {
        return given.second <= std::ranges::count_if(before, [&](const Ref<BarrackUnit>& unit) {
                   return unit->UnitType == given.first && !unit->Id.empty() &&
                          !FindBy(now, &BarrackUnit::Id, unit->Id);
               });
    });
}

} // namespace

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
                [=, this] {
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
                        .Then(this, [=](const Ref<SummoningTreeDonation>& now) {
                            std::optional<Ref<SummoningTreeDonation>> found;
                            if (HaveLeft(troops, before, now->AvailableTroopUnits)) found = now;
                            return found;
                        });
                });
        });
}

} // namespace Palvo
