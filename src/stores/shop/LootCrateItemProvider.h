#pragma once

#include "core/Owner.h"
#include "stores/shop/ILootCrateItemProvider.h"

#include <optional>

namespace Palvo {

class PromiseTimerRunner;

class LootCrateItemProvider final : public ILootCrateItemProvider {
public:
    explicit LootCrateItemProvider(PromiseTimerRunner& timers) : _timers(timers) {}

    TileEntityTypeEnum LootCrateBuildingType() const override { return _lootCrateBuildingType; }
    void SetLootCrateBuildingType(TileEntityTypeEnum lootCrateBuildingType) override;
    void SetLootCrateItem(const Ref<GeneratedLootCrateItem>& generatedLootCrateItem) override;
    void CancelLootCrateItem(const std::exception_ptr& cancellationException) override;
    Promise<Ref<GeneratedLootCrateItem>> GetLootCrateItem() override;

private:
    PromiseTimerRunner& _timers;
    TileEntityTypeEnum _lootCrateBuildingType{};
    std::optional<Promise<Ref<GeneratedLootCrateItem>>> _outcome; // which waits for its taker
    Scope _asker;
};

} // namespace Palvo
