#include "stores/empire/ImperialBuildingServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/empire/ImperialCity.h"
#include "api/records/inventory/ItemTypes.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/inventory/IPlayerInventory.h"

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
    using Found = std::optional<Ref<ImperialBuildingDonation>>;
    const auto send = [=, this](const std::string& empireId) {
        return _api.ImperialCity.Buildings.Put(empireId, imperialBuildingType, itemType, donationAmount,
                                               enableAdBonus);
    };
    return _empireCityService.GetEmpire().Then(this, [=, this](const Ref<IEmpireServiceEntry>& empire) {
        return CountOwned(itemType).Then(this, [=, this, id = empire->EmpireId()](int64_t before) {
            return _donations.Run(
                this, id + ToString(imperialBuildingType) + ToString(itemType), [=] { return send(id); },
                [=, this] { // whoever has given has less
                    return _inventory.Setup()
                        .Then(this, [=, this] { return CountOwned(itemType); })
                        .Then(this, [before](int64_t now) {
                            return now < before ? Found(std::make_shared<ImperialBuildingDonation>())
                                                : Found();
                        });
                });
        });
    });
}

Promise<int64_t> ImperialBuildingServiceBridge::CountOwned(ItemTypeEnum itemType) {
    return _inventory.GetResourceItems().Then(this, [=, this](const std::vector<Resource>& resources) {
        for (const Resource& resource : resources)
            if (ItemTypeEnum(resource.ResourceType) == itemType)
                return Promise<int64_t>::Resolved(resource.ResourceValue);
        return _inventory.GetInventoryItems().Then(this, [=](const std::vector<InventoryItem>& items) {
            for (const InventoryItem& item : items)
                if (ItemTypeEnum(item.ItemType) == itemType) return int64_t(item.Count);
            return int64_t(0);
        });
    });
}

} // namespace Palvo
