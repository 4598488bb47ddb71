#pragma once

#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/inventory/ICraftingService.h"

namespace Palvo {

class IPlayerInventory;
struct IApiClientPlayer;

// The recipes are part of the spells' figures. What a spell costs at its first level counts.
class CraftingServiceBridge final : public ICraftingService, private Owner {
public:
    CraftingServiceBridge(IPlayerInventory& playerInventory, IApiClientPlayer& api)
        : _playerInventory(playerInventory), _api(api) {}

    Promise<std::vector<ItemRecipe>> GetRecipes() override;
    Promise<ItemRecipe> GetRecipe(ItemTypeEnum itemType) override;
    Promise<Ref<CraftingTransaction>> Craft(const CraftItemArgs& craftItemArgs) override;
    Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) override;
    Promise<int32_t> GetCraftableAmount(ItemTypeEnum itemType) override;
    Promise<SpellStatsTable> GetCraftableSpells() override;
    Promise<std::vector<InventoryItem>> GetAvailableMaterials() override;
    Promise<std::vector<InventoryItem>> GetAvailableMaterials(ItemTypeEnum itemType) override;

private:
    Promise<std::vector<InventoryItem>> MaterialsOf(const Promise<std::vector<ItemRecipe>>& recipes);

    IPlayerInventory& _playerInventory;
    IApiClientPlayer& _api;
    PaidCommand<Ref<CraftingTransaction>> _crafting{Orders};
};

} // namespace Palvo
