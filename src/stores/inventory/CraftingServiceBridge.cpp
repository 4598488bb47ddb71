#include "stores/inventory/CraftingServiceBridge.h"

#include "api/records/inventory/Inventory.h"
#include "core/Log.h"
#include "stores/Lists.h"
#include "stores/base/BonusAd.h"
#include "stores/inventory/Gains.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

Promise<SpellStatsTable> CraftingServiceBridge::GetCraftableSpells() {
    return _playerInventory.GetInventoryItemStats(InventoryItemTypeEnum::SpellStats)
        .Then(this, [](const Ref<InventoryItemStats>& stats) {
            SpellStatsTable craftable;
            for (const auto& [spell, levels] : stats->SpellStats)
                if (std::ranges::any_of(
                        levels, [](const auto& level) { return !level.second.CraftItemCost.empty(); }))
                    craftable.Add(spell, levels);
            return craftable;
        });
}

Promise<std::vector<ItemRecipe>> CraftingServiceBridge::GetRecipes() {
    return GetCraftableSpells().Then(this, [](const SpellStatsTable& spells) {
        std::vector<ItemRecipe> recipes;
        for (const auto& [spell, levels] : spells)
            recipes.push_back({ItemTypeEnum(spell), levels.begin()->second.CraftItemCost});
        return recipes;
    });
}

Promise<ItemRecipe> CraftingServiceBridge::GetRecipe(ItemTypeEnum itemType) {
    return GetRecipes().Then(this, [itemType](const std::vector<ItemRecipe>& recipes) {
        if (const ItemRecipe* recipe = FindBy(recipes, &ItemRecipe::ItemType, itemType)) return *recipe;
        throw Error("CraftingServiceBridge.GetRecipe a recipe for " + ToString(itemType) + " does not exist");
    });
}

Promise<std::vector<InventoryItem>>
CraftingServiceBridge::MaterialsOf(const Promise<std::vector<ItemRecipe>>& recipes) {
    return recipes.Then(this, [this](const std::vector<ItemRecipe>& known) {
        return _playerInventory.GetInventoryItems().Then(this, [known](std::vector<InventoryItem> items) {
            std::erase_if(items, [&](const InventoryItem& item) {
                return item.Count == 0 || std::ranges::none_of(known, [&](const ItemRecipe& recipe) {
                           return FindBy(recipe.CraftingCost, &InventoryItem::ItemType, item.ItemType);
                       });
            });
            return items;
        });
    });
}

Promise<std::vector<InventoryItem>> CraftingServiceBridge::GetAvailableMaterials() {
    return MaterialsOf(GetRecipes());
}

Promise<std::vector<InventoryItem>> CraftingServiceBridge::GetAvailableMaterials(ItemTypeEnum itemType) {
    return MaterialsOf(
        GetRecipe(itemType).Then(this, [](const ItemRecipe& recipe) { return std::vector{recipe}; }));
}

Promise<int32_t> CraftingServiceBridge::GetCraftableAmount(ItemTypeEnum itemType) {
    return GetRecipes().Then(this, [this, itemType](const std::vector<ItemRecipe>& recipes) {
        const ItemRecipe* recipe = FindBy(recipes, &ItemRecipe::ItemType, itemType);
        if (!recipe) throw Error("Craftable spell does not exist for type " + ToString(itemType));
        return _playerInventory.GetInventoryItems().Then(
            this, [cost = recipe->CraftingCost](const std::vector<InventoryItem>& items) {
                uint32_t amount = cost.empty() ? 0 : INT32_MAX;
                for (const InventoryItem& part : cost) {
                    const InventoryItem* owned = FindBy(items, &InventoryItem::ItemType, part.ItemType);
                    amount = owned && part.Count ? std::min(amount, owned->Count / part.Count) : 0;
                }
                return int32_t(amount);
            });
    });
}

Promise<Ref<CraftingTransaction>> CraftingServiceBridge::Craft(const CraftItemArgs& craftItemArgs) {
    const auto send = [this, craftItemArgs] { return _api.Inventory.Craft.Put(craftItemArgs); };
    const auto bargain = GetRecipe(craftItemArgs.ItemType).Then(this, [](const ItemRecipe& recipe) {
        Bargain made{{}, recipe.ItemType};
        for (const InventoryItem& material : recipe.CraftingCost)
            made.Given.push_back(ItemTypeEnum(material.ItemType));
        return made;
    });
    // Its bonus is lost with the answer.
    return RunTrade(this, _playerInventory, _crafting,
                    ToString(craftItemArgs.ItemType) + std::to_string(craftItemArgs.ItemCount), bargain, send,
                    std::make_shared<CraftingTransaction>())
        .Then(this, [this, craftItemArgs](const Ref<CraftingTransaction>& transaction) {
            transaction->CraftItemArgsUsed = craftItemArgs;
            RaiseLogged("CraftingServiceBridge.OnCraftingTransactionCompletedHandler failed!",
                        OnCraftingTransactionCompletedHandler, transaction);
            return transaction;
        });
}

Promise<Ref<AdInstance>> CraftingServiceBridge::GetBonus(const std::string& transactionId) {
    return BonusAd(_api, AdTypeEnum::BoostCraftCollection, transactionId);
}

} // namespace Palvo
