#include "stores/empire/BattleStarShipmentProviderBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "stores/base/BonusAd.h"
#include "stores/empire/IEmpireService.h"

namespace Palvo {

Promise<Ref<BattleStarShipment>> BattleStarShipmentProviderBridge::GetCurrentBattleStarShipment() {
    return _empireService.GetPlayerEmpireId().Then(
        this, [this](const std::string& empireId) { return _api.BattleStarShipments.Get(empireId); });
}

Promise<Ref<PrizeWheelTransaction>> BattleStarShipmentProviderBridge::CollectBattleStarShipmentReward() {
    return _empireService.GetPlayerEmpireId().Then(
        this, [this](const std::string& empireId) { return _api.BattleStarShipments.Put(empireId); });
}

Promise<Ref<AdInstance>> BattleStarShipmentProviderBridge::GetBonus(const std::string& transactionId) {
    return BonusAd(_playerApi, AdTypeEnum::BoostEmpireBattleStarShipment, transactionId);
}

} // namespace Palvo
