#pragma once

#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/Ref.h"
#include "protocol/enumerations/Army.h"

#include <cstdint>
#include <string>
#include <vector>

// What watching an ad gives.
namespace Palvo::inline Api::inline Poco {

struct MapEntity;
struct ParcelBuilding;
struct PrizeWheelTransaction;
struct ResourceBoostItem;

// An ad that the player may watch, and what its reward has changed.
struct AdInstance {
    std::vector<Ref<MapEntity>> UpdatedOutposts;
    std::vector<Ref<ParcelBuilding>> UpdatedBuildings;
    std::vector<Resource> CollectedResources;
    DateTime TaxLastCollectedAt;
    int32_t TaxReserve = 0;
    DateTime TaxBoostStartAt;
    DateTime TaxBoostEndAt;
    uint32_t TaxBoostMultiplier = 0;
    TimeSpan TaxBoostDuration;
    DateTime OutpostBoostStartAt;
    DateTime OutpostBoostEndAt;
    double OutpostBoostMultiplier = 0;
    std::string AdInstanceId; // without one no ad is shown
    DateTime RewardRespawnsAt;
    std::vector<Ref<ResourceBoostItem>> UpdatedActiveBoosts;
    Ref<Poco::PrizeWheelTransaction> PrizeWheelTransaction; // the spin that the ad paid for
};

// The bonus of one kind of ad.
struct AdBonusTypeStats {
    double BonusValue = 0;
    BuffOperatorEnum BonusOperator{};
    TimeSpan BonusDuration;
};

} // namespace Palvo::inline Api::inline Poco
