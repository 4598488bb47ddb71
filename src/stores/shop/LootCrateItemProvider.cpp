#include "stores/shop/LootCrateItemProvider.h"

#include "api/records/inventory/LootCrates.h"
#include "core/PromiseTimer.h"

namespace Palvo {

void LootCrateItemProvider::SetLootCrateBuildingType(TileEntityTypeEnum lootCrateBuildingType) {
    _lootCrateBuildingType = lootCrateBuildingType;
    _outcome.reset();
}

void LootCrateItemProvider::SetLootCrateItem(const Ref<GeneratedLootCrateItem>& generatedLootCrateItem) {
    _outcome = Promise<Ref<GeneratedLootCrateItem>>::Resolved(generatedLootCrateItem);
}

void LootCrateItemProvider::CancelLootCrateItem(const std::exception_ptr& cancellationException) {
    _outcome = Promise<Ref<GeneratedLootCrateItem>>::Rejected(cancellationException);
    _outcome->Catch(nullptr, [](const std::exception&) {}); // that nobody asks is no fault
}

Promise<Ref<GeneratedLootCrateItem>> LootCrateItemProvider::GetLootCrateItem() {
    _asker.Renew(); // whoever asked before has left
    if (_outcome) return *std::exchange(_outcome, std::nullopt);
    return _timers.Until(&_asker, [this] { return _outcome.has_value(); }).Then(&_asker, [this] {
        return *std::exchange(_outcome, std::nullopt);
    });
}

} // namespace Palvo
