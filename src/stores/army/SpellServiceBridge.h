#pragma once

#include "core/Owner.h"
#include "stores/army/ISpellService.h"

namespace Palvo {

class IPlayerInventory;
struct IApiClientPlayer;

// Spells are items of the inventory, which also holds their figures.
class SpellServiceBridge final : public ISpellService, private Owner {
public:
    SpellServiceBridge(IPlayerInventory& playerInventory, IApiClientPlayer& api)
        : _playerInventory(playerInventory), _api(api) {}

    Promise<Ref<const SpellStatsTable>> GetSpellStats() override;
    Promise<SpellLevelStat> GetSpellStat(SpellTypeEnum spellType, uint32_t level) override;
    Promise<std::vector<InventoryItem>> GetEquippedSpells() override;
    Promise<bool> IsSpellEquipped(SpellTypeEnum spellType) override;
    Promise<> EquipSpell(SpellTypeEnum spellType) override;
    Promise<> UnequipSpell(SpellTypeEnum spellType) override;
    Promise<bool> IsSpell(ItemTypeEnum itemToCheck) override;

private:
    IPlayerInventory& _playerInventory;
    IApiClientPlayer& _api;
};

} // namespace Palvo
