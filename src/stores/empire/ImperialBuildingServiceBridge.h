#pragma once

#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/empire/IImperialBuildingService.h"

namespace Palvo {

class IEmpireCityService;
class IPlayerInventory;
struct IApiClientEmpires;

class ImperialBuildingServiceBridge final : public IImperialBuildingService, private Owner {
public:
    ImperialBuildingServiceBridge(IApiClientEmpires& api, IEmpireCityService& empireCityService,
                                  IPlayerInventory& inventory)
        : _api(api), _empireCityService(empireCityService), _inventory(inventory) {}

    Promise<Ref<ImperialBuildingDonationsRetrieve>>
    GetImperialBuildingDonations(ImperialBuildingTypeEnum imperialBuildingType) override;
    Promise<Ref<ImperialBuildingDonation>>
    DonateToImperialBuilding(ImperialBuildingTypeEnum imperialBuildingType, ItemTypeEnum itemType,
                             int32_t donationAmount, bool enableAdBonus) override;

private:
    Promise<int64_t> CountOwned(ItemTypeEnum itemType);

    IApiClientEmpires& _api;
    IEmpireCityService& _empireCityService;
    IPlayerInventory& _inventory;
    PaidCommand<Ref<ImperialBuildingDonation>> _donations;
};

} // namespace Palvo
