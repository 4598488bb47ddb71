#pragma once

#include "api/records/army/SpellLevelStat.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct AdInstance;
struct CraftItemArgs;
struct CraftingTransaction;
struct ItemRecipe;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The spell lab, where spells are made of materials.
class ICraftingService {
public:
    virtual ~ICraftingService() = default;
    Event<const Ref<CraftingTransaction>&> OnCraftingTransactionCompletedHandler;
    UnderWay Orders;

    virtual Promise<std::vector<ItemRecipe>> GetRecipes() = 0;
    virtual Promise<ItemRecipe> GetRecipe(ItemTypeEnum itemType) = 0;
    virtual Promise<Ref<CraftingTransaction>> Craft(const CraftItemArgs& craftItemArgs) = 0;
    virtual Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) = 0; // the ad that adds to it
    virtual Promise<int32_t> GetCraftableAmount(ItemTypeEnum itemType) = 0;
    virtual Promise<SpellStatsTable> GetCraftableSpells() = 0;
    // Those that the player has, for any spell or for one.
    virtual Promise<std::vector<InventoryItem>> GetAvailableMaterials() = 0;
    virtual Promise<std::vector<InventoryItem>> GetAvailableMaterials(ItemTypeEnum itemType) = 0;
};

} // namespace Palvo
