#pragma once

#include "api/records/map/MapEntity.h"
#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/empire/IImperialBuildingService.h"

#include <map>
#include <vector>

namespace Palvo {

class IEmpireCityService;
class IPlayerProfile;
struct IApiClientEmpires;

class ImperialBuildingServiceBridge final : public IImperialBuildingService, private Owner {
public:
    ImperialBuildingServiceBridge(IApiClientEmpires& api, IEmpireCityService& empireCityService,
                                  IPlayerProfile& playerProfile)
        : _api(api), _empireCityService(empireCityService), _playerProfile(playerProfile) {}

    Promise<Ref<ImperialBuildingDonationsRetrieve>>
    GetImperialBuildingDonations(ImperialBuildingTypeEnum imperialBuildingType) override;
    Promise<Ref<ImperialBuildingDonation>>
    DonateToImperialBuilding(ImperialBuildingTypeEnum imperialBuildingType, ItemTypeEnum itemType,
                             int32_t donationAmount, bool enableAdBonus) override;

private:
    // By the player, as was heard last.
    Promise<uint32_t> CountGiven(ImperialBuildingTypeEnum imperialBuildingType, ItemTypeEnum itemType);

    IApiClientEmpires& _api;
    IEmpireCityService& _empireCityService;
    IPlayerProfile& _playerProfile;
    // Who has given what to each building, as was heard last.
    std::map<ImperialBuildingTypeEnum, std::vector<ContributorItem>> _gifts;
    PaidCommand<Ref<ImperialBuildingDonation>> _donations{Gifts};
};

} // namespace Palvo
