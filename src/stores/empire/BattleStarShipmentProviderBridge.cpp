#include "stores/empire/BattleStarShipmentProviderBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/empire/ImperialCity.h"
#include "api/records/inventory/LootCrates.h"
#include "stores/base/BonusAd.h"
#include "stores/empire/IEmpireService.h"
#include "stores/inventory/Gains.h"

namespace Palvo {
namespace {

// What the player has more of tells which prize it was, unless there was no room for it: then it is 0.
int32_t FindPrize(const BattleStarShipment& shipment, const GeneratedLootCrateItem& gains) {
    for (const PrizeWheelItem& prize : shipment.PrizeWheel)
        if (prize.ItemCount() > 0 && CountOf(gains, prize.ItemType()) == uint32_t(prize.ItemCount()))
            return prize.PrizeId;
    return 0;
}

} // namespace

Promise<Ref<BattleStarShipment>> BattleStarShipmentProviderBridge::GetCurrentBattleStarShipment() {
    return _empireService.GetPlayerEmpireId()
        .Then(this, [this](const std::string& empireId) { return _api.BattleStarShipments.Get(empireId); })
        .Then(this, [this](const Ref<BattleStarShipment>& shipment) { return _shipment = shipment; });
}

Promise<Ref<PrizeWheelTransaction>> BattleStarShipmentProviderBridge::CollectBattleStarShipmentReward() {
    const auto send = [this] {
        return _empireService.GetPlayerEmpireId().Then(
            this, [this](const std::string& empireId) { return _api.BattleStarShipments.Put(empireId); });
    };
    const auto judge = [this, spun = _shipment](const GeneratedLootCrateItem& gains) {
        using Found = std::optional<Ref<PrizeWheelTransaction>>;
        return GetCurrentBattleStarShipment().Then(
            this, [prize = FindPrize(*spun, gains)](const Ref<BattleStarShipment>& now) -> Found {
                if (now->HasClaimableReward && !prize) return {}; // else that is for another ship
                // No ad can pay for more spins, because nobody knows the name of this one.
                return std::make_shared<PrizeWheelTransaction>(PrizeWheelTransaction{prize, "", 1, 1, now});
            });
    };
    return RunForGains(this, _inventory, _spins, "", send, judge);
}

Promise<Ref<AdInstance>> BattleStarShipmentProviderBridge::GetBonus(const std::string& transactionId) {
    return BonusAd(_playerApi, AdTypeEnum::BoostEmpireBattleStarShipment, transactionId);
}

} // namespace Palvo
