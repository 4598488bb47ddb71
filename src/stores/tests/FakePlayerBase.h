#pragma once

#include "api/records/map/MapEntity.h"
#include "core/Errors.h"
#include "stores/base/IPlayerBaseInfoProvider.h"

namespace Palvo {

// The player's base "own", while there is one.
struct FakePlayerBase : IPlayerBaseInfoProvider {
    bool IsThere = true;
    void Setup(const Ref<MapEntitySummary>&) override {}
    Promise<> Setup() override { return {}; }
    Promise<Ref<MapEntitySummary>> GetBaseSummary() override {
        if (!IsThere) return Promise<Ref<MapEntitySummary>>::Rejected(Error("There is no base"));
        return Promise<Ref<MapEntitySummary>>::Resolved(
            std::make_shared<MapEntitySummary>(MapEntitySummary{"own", {3, 4}, 5}));
    }
    Promise<bool> HasBase() override { return Promise<bool>::Resolved(IsThere); }
    Promise<Ref<MapEntity>> CreateBase(int32_t, int32_t, int32_t) override { return {}; }
};

} // namespace Palvo
