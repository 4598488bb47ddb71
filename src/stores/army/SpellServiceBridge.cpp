#include "stores/army/SpellServiceBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inventory/Inventory.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

Promise<Ref<const SpellStatsTable>> SpellServiceBridge::GetSpellStats() {
    return _playerInventory.GetInventoryItemStats(InventoryItemTypeEnum::SpellStats)
        .Then(this, [](const Ref<InventoryItemStats>& stats) {
            return Ref<const SpellStatsTable>(stats, &stats->SpellStats);
        });
}

Promise<SpellLevelStat> SpellServiceBridge::GetSpellStat(SpellTypeEnum spellType, uint32_t level) {
    return GetSpellStats().Then(this, [spellType, level](const Ref<const SpellStatsTable>& table) {
        const std::string complaint = "No spell stats for spell type " + ToString(spellType);
        const auto* levels = table->Find(spellType);
        if (!levels) throw Error(complaint);
        if (const SpellLevelStat* stats = levels->Find(level)) return *stats;
        throw Error(complaint + " at level " + std::to_string(level));
    });
}

Promise<bool> SpellServiceBridge::IsSpell(ItemTypeEnum itemToCheck) {
    return GetSpellStat(SpellTypeEnum(itemToCheck), 1)
        .Then(this, [] { return true; })
        .Catch(this, [](const std::exception&) { return false; });
}

Promise<std::vector<InventoryItem>> SpellServiceBridge::GetEquippedSpells() {
    return GetSpellStats().Then(this, [this](const Ref<const SpellStatsTable>& table) {
        return _playerInventory.GetInventoryItems().Then(this, [table](std::vector<InventoryItem> items) {
            std::erase_if(items, [&](const InventoryItem& item) {
                return !item.IsEquipped || item.Count == 0 || !table->Contains(SpellTypeEnum(item.ItemType));
            });
            return items;
        });
    });
}

Promise<bool> SpellServiceBridge::IsSpellEquipped(SpellTypeEnum spellType) {
    return _playerInventory.GetInventoryItem(InventoryItemTypeEnum(spellType))
        .Then(this, [](const InventoryItem& item) { return item.IsEquipped && item.Count != 0; })
        .Catch(this, [](const std::exception&) { return false; });
}

Promise<> SpellServiceBridge::EquipSpell(SpellTypeEnum spellType) {
    AttributionEvents::Log("SpellEquipped." + ToString(spellType));
    return _api.Army.Spells.Put(spellType, true).Then(this, [this, spellType] {
        RaiseLogged("SpellServiceBridge.EquipSpell() OnSpellEquipped event failed!", OnSpellEquipped,
                    spellType);
    });
}

Promise<> SpellServiceBridge::UnequipSpell(SpellTypeEnum spellType) {
    return _api.Army.Spells.Put(spellType, false).Then(this, [this, spellType] {
        RaiseLogged("SpellServiceBridge.UnequipSpell() OnSpellUnequipped event failed!", OnSpellUnequipped,
                    spellType);
    });
}

} // namespace Palvo
