#pragma once

#include "api/records/empire/EmpireEvents.h"
#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "api/records/map/MapEntity.h"
#include "core/Ref.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>
#include <string>
#include <vector>

// What the members of an empire gather together: battle stars for a spin of the prize wheel, and donations to
// the buildings of the imperial city.
namespace Palvo::inline Api::inline Poco {

// One slot of the wheel.
struct PrizeWheelItem {
    int32_t PrizeId = 0;
    std::vector<Resource> ResourceRewards;
    std::vector<InventoryItem> ItemRewards;

    // The reward that stands for all: the first resource, else the first item.
    ItemTypeEnum ItemType() const;
    int32_t ItemCount() const;
};

struct BattleStarShipment {
    int32_t StarCount = 0; // delivered so far
    int32_t StarCapacity = 0;
    bool HasClaimableReward = false; // the player may spin now
    std::vector<EventParticipant> Contributors;
    std::vector<PrizeWheelItem> PrizeWheel; // in the order of the wheel
};

// A spin of the wheel.
struct PrizeWheelTransaction {
    int32_t SelectedPrizeId = 0;
    std::string TransactionId;
    int32_t CurrentSpinCount = 0;
    int32_t MaxSpinAmount = 0;               // for this shipment
    Ref<BattleStarShipment> CurrentShipment; // without its wheel
};

// How much of a resource or an item a building has got.
struct DonationItem {
    ItemTypeEnum ItemType{};
    int32_t CurrentValue = 0;
    int32_t MaxCapacity = 0;
};

struct ImperialBuildingDonationsRetrieve {
    std::vector<DonationItem> ItemsDonated; // resources first
    std::vector<ContributorItem> Contributions;
};

// What a building has got after a donation.
struct ImperialBuildingDonation {
    std::vector<Resource> ResourceDonations;
    std::vector<Resource> ItemDonations; // the type is that of an item
    std::vector<ContributorItem> Contributions;
    std::string AdInstanceId; // of the ad that would boost the donation, if any
};

} // namespace Palvo::inline Api::inline Poco
