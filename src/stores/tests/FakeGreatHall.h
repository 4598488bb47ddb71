#pragma once

#include "stores/base/IGreatHallProvider.h"

namespace Palvo {

// Knows its level.
struct FakeGreatHall : IGreatHallProvider {
    uint32_t Level = 1;

    Promise<uint32_t> GetGreatHallLevel() override { return Promise<uint32_t>::Resolved(Level); }

    Promise<DateTime> GetNextTaxBoostAvailableAt() override { return {}; }
    Promise<DateTime> GetTaxBoostStartedAt() override { return {}; }
    Promise<DateTime> GetNextCitizenAvailableAt() override { return {}; }
    Promise<DateTime> GetNextCitizenStartAt() override { return {}; }
    Promise<uint32_t> GetCitizenCount() override { return {}; }
    Promise<DateTime> GetTaxLastCollectedAt() override { return {}; }
    Promise<uint32_t> GetCitizenTaxRate() override { return {}; }
    Promise<uint32_t> GetTaxBoostMultiplier() override { return {}; }
    Promise<float> GetTaxMaxDuration() override { return {}; }
    Promise<bool> PlayerHasGreatHall() override { return {}; }
    Promise<int32_t> GetTaxReserve() override { return {}; }
    Promise<std::vector<Resource>> GetScoutCost() override { return {}; }
    void SetNextCitizenAvailableAt(DateTime) override {}
    bool SetNextCitizenStartAt(DateTime) override { return true; }
    void SetTaxReserve(int32_t) override {}
    bool SetGreatHallLevel(uint32_t, DateTime) override { return {}; }
    Promise<> CreateCitizen() override { return {}; }
    Promise<> CollectTax() override { return {}; }
    Promise<Ref<AdInstance>> BoostTaxProduction() override { return {}; }
    void ResetBoostTaxProduction() override {}
    void Setup(const GreatHallInfo&) override {}
    Promise<> Setup() override { return {}; }
};

} // namespace Palvo
