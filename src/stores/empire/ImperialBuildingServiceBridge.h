#pragma once

#include "core/Owner.h"
#include "stores/empire/IImperialBuildingService.h"

namespace Palvo {

class IEmpireCityService;
struct IApiClientEmpires;

class ImperialBuildingServiceBridge final : public IImperialBuildingService, private Owner {
public:
    ImperialBuildingServiceBridge(IApiClientEmpires& api, IEmpireCityService& empireCityService)
        : _api(api), _empireCityService(empireCityService) {}

    Promise<Ref<ImperialBuildingDonationsRetrieve>>
    GetImperialBuildingDonations(ImperialBuildingTypeEnum imperialBuildingType) override;
    Promise<Ref<ImperialBuildingDonation>>
    DonateToImperialBuilding(ImperialBuildingTypeEnum imperialBuildingType, ItemTypeEnum itemType,
                             int32_t donationAmount, bool enableAdBonus) override;

private:
    IApiClientEmpires& _api;
    IEmpireCityService& _empireCityService;
};

} // namespace Palvo
