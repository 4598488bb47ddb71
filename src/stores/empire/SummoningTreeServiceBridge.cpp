#include "stores/empire/SummoningTreeServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/army/Army.h"
#include "stores/Lists.h"
#include "stores/army/IArmyProvider.h"
#include "stores/empire/IEmpireService.h"

#include <algorithm>
#include <utility>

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
    using Units = IArmyProvider::BarrackUnits;
    std::string wish;
    for (const auto& [troop, count] : troopsToDonate) wish += std::to_string(count) + ToString(troop);
    // Troops that another gift takes would look as if this one had taken them.
    const Promise<> end, before = std::exchange(_lastGift, end);
    return _donations
        .RunNoting(
            this, requestId,
            [=, this] {
                return before.Then(this, [this] { return _armyProvider.GetAvailableBarrackUnits(); });
            },
            [=, this](const Units&) {
                return _empireService.GetPlayerEmpireId().Then(this, [=, this](const std::string& empireId) {
                    return _api.ImperialCity.SummoningTree.Put(empireId, requestId, troopsToDonate);
                });
            },
            [=, this](const Units& owned) { return FindGiven(troopsToDonate, owned); }, wish)
        .Then(this,
              [this](const Ref<SummoningTreeDonation>& donation) {
                  // The barracks show at once that the troops have left.
                  _armyProvider.ReSetupAvailableBarrackUnits(donation->AvailableTroopUnits);
                  _armyProvider.ReSetupRecruitingBarrackUnits(donation->TrainingTroopsUnits);
              })
        .Finally(this, [=] { end.Follow(before); });
}

Promise<std::optional<Ref<SummoningTreeDonation>>>
SummoningTreeServiceBridge::FindGiven(const OrderedMap<TroopTypeEnum, int32_t>& troops,
                                      const IArmyProvider::BarrackUnits& before) {
    using Units = IArmyProvider::BarrackUnits;
    return _armyProvider.Setup()
        .Then(this, [this] { return _armyProvider.GetAvailableBarrackUnits(); })
        .Then(this, [=, this](const Units& left) {
            return _armyProvider.GetRecruitingBarrackUnits().Then(this, [=](const Units& training) {
                std::optional<Ref<SummoningTreeDonation>> found;
                if (HaveLeft(troops, before, left))
                    found =
                        std::make_shared<SummoningTreeDonation>(SummoningTreeDonation{{}, left, training});
                return found;
            });
        });
}

} // namespace Palvo
