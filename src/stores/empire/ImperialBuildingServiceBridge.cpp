#include "stores/empire/ImperialBuildingServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireServiceEntry.h"

namespace Palvo {

Promise<Ref<ImperialBuildingDonationsRetrieve>>
ImperialBuildingServiceBridge::GetImperialBuildingDonations(ImperialBuildingTypeEnum imperialBuildingType) {
    return _empireCityService.GetEmpire().Then(
        this, [this, imperialBuildingType](const Ref<IEmpireServiceEntry>& empire) {
            return _api.ImperialCity.Buildings.Get(empire->EmpireId(), imperialBuildingType);
        });
}

Promise<Ref<ImperialBuildingDonation>>
ImperialBuildingServiceBridge::DonateToImperialBuilding(ImperialBuildingTypeEnum imperialBuildingType,
                                                        ItemTypeEnum itemType, int32_t donationAmount,
                                                        bool enableAdBonus) {
    return _empireCityService.GetEmpire().Then(this, [=, this](const Ref<IEmpireServiceEntry>& empire) {
        return _api.ImperialCity.Buildings.Put(empire->EmpireId(), imperialBuildingType, itemType,
                                               donationAmount, enableAdBonus);
    });
}

} // namespace Palvo
