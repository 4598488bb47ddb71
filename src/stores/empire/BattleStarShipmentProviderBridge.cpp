#include "stores/empire/BattleStarShipmentProviderBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/empire/ImperialCity.h"
#include "api/records/inventory/LootCrates.h"
#include "stores/base/BonusAd.h"
#include "stores/empire/IEmpireService.h"
#include "stores/inventory/Gains.h"

namespace Palvo {
namespace {

// What the player has more of tells which prize it was. No ad can pay for more spins, because nobody knows
// the name of this one.
std::optional<Ref<PrizeWheelTransaction>> FindPrize(const BattleStarShipment& shipment,
                                                    const GeneratedLootCrateItem& gains) {
    for (const PrizeWheelItem& prize : shipment.PrizeWheel)
        if (prize.ItemCount() > 0 && CountOf(gains, prize.ItemType()) == uint32_t(prize.ItemCount()))
            return std::make_shared<PrizeWheelTransaction>(
                PrizeWheelTransaction{prize.PrizeId, "", 1, 1, {}});
    return {};
}

} // namespace

Promise<Ref<BattleStarShipment>> BattleStarShipmentProviderBridge::GetCurrentBattleStarShipment() {
    return _empireService.GetPlayerEmpireId()
        .Then(this, [this](const std::string& empireId) { return _api.BattleStarShipments.Get(empireId); })
        .Then(this, [this](const Ref<BattleStarShipment>& shipment) { return _shipment = shipment; });
}

Promise<Ref<PrizeWheelTransaction>> BattleStarShipmentProviderBridge::CollectBattleStarShipmentReward() {
    return _empireService.GetPlayerEmpireId().Then(this, [this](const std::string& empireId) {
        const auto send = [this, empireId] { return _api.BattleStarShipments.Put(empireId); };
        return RunForGains(this, _inventory, _spins, "", send, [this](const GeneratedLootCrateItem& gains) {
            return FindPrize(*_shipment, gains);
        });
    });
}

Promise<Ref<AdInstance>> BattleStarShipmentProviderBridge::GetBonus(const std::string& transactionId) {
    return BonusAd(_playerApi, AdTypeEnum::BoostEmpireBattleStarShipment, transactionId);
}

} // namespace Palvo
