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
    const auto countGiven = [=, this] { return CountGiven(imperialBuildingType, itemType); };
    const auto send = [=, this](const Ref<IEmpireServiceEntry>& empire) {
        return _api.ImperialCity.Buildings.Put(empire->EmpireId(), imperialBuildingType, itemType,
                                               donationAmount, enableAdBonus);
    };
    return _donations
        .RunNoting(
            this, NameOfGift(imperialBuildingType, itemType), countGiven,
            [=, this](uint32_t) { return _empireCityService.GetEmpire().Then(this, send); },
            [=, this](uint32_t before) {
                return GetImperialBuildingDonations(imperialBuildingType)
                    .Then(this, countGiven)
                    .Then(this, [before](uint32_t now) {
                        return now > before ? Found(std::make_shared<ImperialBuildingDonation>()) : Found();
                    });
            },
            std::to_string(donationAmount) + (enableAdBonus ? " and an ad" : ""))
        .Then(this, [this, imperialBuildingType](const Ref<ImperialBuildingDonation>& donation) {
            if (!donation->Contributions.empty()) _gifts[imperialBuildingType] = donation->Contributions;
            return donation;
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
