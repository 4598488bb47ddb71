#include "stores/empire/ImperialBuildingServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/empire/ImperialCity.h"
#include "foundation/StringExtensions.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/player/IPlayerProfile.h"

namespace Palvo {

Promise<Ref<ImperialBuildingDonationsRetrieve>>
ImperialBuildingServiceBridge::GetImperialBuildingDonations(ImperialBuildingTypeEnum imperialBuildingType) {
    return _empireCityService.GetEmpire()
        .Then(this,
              [this, imperialBuildingType](const Ref<IEmpireServiceEntry>& empire) {
                  return _api.ImperialCity.Buildings.Get(empire->EmpireId(), imperialBuildingType);
              })
        .Then(this, [this, imperialBuildingType](const Ref<ImperialBuildingDonationsRetrieve>& donations) {
            _gifts[imperialBuildingType] = donations->Contributions;
            return donations;
        });
}

Promise<Ref<ImperialBuildingDonation>>
ImperialBuildingServiceBridge::DonateToImperialBuilding(ImperialBuildingTypeEnum imperialBuildingType,
                                                        ItemTypeEnum itemType, int32_t donationAmount,
                                                        bool enableAdBonus) {
    using Found = std::optional<Ref<ImperialBuildingDonation>>;
    const auto send = [=, this](const std::string& empireId) {
        return _api.ImperialCity.Buildings
            .Put(empireId, imperialBuildingType, itemType, donationAmount, enableAdBonus)
            .Then(this, [this, imperialBuildingType](const Ref<ImperialBuildingDonation>& donation) {
                _gifts[imperialBuildingType] = donation->Contributions;
                return donation;
            });
    };
    const auto countGiven = [=, this] { return CountGiven(imperialBuildingType, itemType); };
    return _empireCityService.GetEmpire().Then(this, [=, this](const Ref<IEmpireServiceEntry>& empire) {
        return countGiven().Then(this, [=, this, id = empire->EmpireId()](uint32_t before) {
            return _donations.Run(
                this,
                id + ToString(imperialBuildingType) + ToString(itemType) + std::to_string(donationAmount),
                [=] { return send(id); },
                [=, this] {
                    return GetImperialBuildingDonations(imperialBuildingType)
                        .Then(this, countGiven)
                        .Then(this, [before](uint32_t now) {
                            return now > before ? Found(std::make_shared<ImperialBuildingDonation>())
                                                : Found();
                        });
                });
        });
    });
}

Promise<uint32_t> ImperialBuildingServiceBridge::CountGiven(ImperialBuildingTypeEnum imperialBuildingType,
                                                            ItemTypeEnum itemType) {
    return _playerProfile.GetDisplayName().Then(this, [=, this](const std::string& player) {
        uint32_t given = 0;
        for (const ContributorItem& gift : _gifts[imperialBuildingType])
            if (gift.ContributedItemType == itemType && StringExtensions::IsSameName(gift.UserName, player))
                given += gift.TotalContributed;
        return given;
    });
}

} // namespace Palvo
