#pragma once

#include "core/DateTime.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct AdInstance;
struct GreatHallInfo;
struct Resource;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The player's great hall, its citizens and their taxes.
class IGreatHallProvider {
public:
    virtual ~IGreatHallProvider() = default;
    Event<DateTime> OnNextTaxBoostAvailableAtChanged;
    Event<DateTime> OnTaxBoostStartedAtChanged;
    Event<DateTime> OnNextCitizenAvailableAtChanged;
    Event<DateTime> OnNextCitizenStartAtChanged;
    Event<uint32_t> OnCitizenCountChanged;
    Event<uint32_t> OnGreatHallLevelChanged;
    Event<DateTime> OnLastTaxCollectionChanged;
    Event<uint32_t> OnCitizenTaxRateChanged;
    Event<int32_t> OnTaxReserveChanged;
    Event<const std::vector<Resource>&> OnScoutCostChanged;
    UnderWay Claims;   // of a citizen
    UnderWay Payments; // of taxes that are being collected

    virtual Promise<DateTime> GetNextTaxBoostAvailableAt() = 0;
    virtual Promise<DateTime> GetTaxBoostStartedAt() = 0;
    virtual Promise<DateTime> GetNextCitizenAvailableAt() = 0;
    virtual Promise<DateTime> GetNextCitizenStartAt() = 0;
    virtual Promise<uint32_t> GetCitizenCount() = 0;
    virtual Promise<uint32_t> GetGreatHallLevel() = 0; // one less while the level is under construction
    virtual Promise<DateTime> GetTaxLastCollectedAt() = 0;
    virtual Promise<uint32_t> GetCitizenTaxRate() = 0; // gold an hour
    virtual Promise<uint32_t> GetTaxBoostMultiplier() = 0;
    virtual Promise<float> GetTaxMaxDuration() = 0; // hours of taxes that the hall can hold
    virtual Promise<bool> PlayerHasGreatHall() = 0;
    virtual Promise<int32_t> GetTaxReserve() = 0; // the taxes held when they were last calculated
    virtual Promise<std::vector<Resource>> GetScoutCost() = 0;

    virtual void SetNextCitizenAvailableAt(DateTime nextCitizenAvailableAt) = 0;
    virtual void SetTaxReserve(int32_t newTaxReserve) = 0;
    // Whether that was news: an answer may be an older one. One that names no start changes none, and is news.
    virtual bool SetNextCitizenStartAt(DateTime nextCitizenStartAt) = 0;
    virtual bool SetGreatHallLevel(uint32_t newLevel, DateTime levelAvailableAfter) = 0;

    virtual Promise<> CreateCitizen() = 0;
    virtual Promise<> CollectTax() = 0;
    virtual Promise<Ref<AdInstance>> BoostTaxProduction() = 0; // counts before the ad has been watched
    virtual void ResetBoostTaxProduction() = 0;                // takes the boost back: the ad was not shown
    virtual void Setup(const GreatHallInfo& greatHallInfo) = 0;
    virtual Promise<> Setup() = 0; // asks the server
};

} // namespace Palvo
