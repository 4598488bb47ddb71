#include "screens/loot_crate/ShopLootCrate.h"

#include "api/records/inventory/LootCrates.h"
#include "core/Log.h"
#include "screens/loot_crate/LootCrateSequence.h"
#include "stores/shop/ILootCrateItemProvider.h"

namespace Palvo {

void ShopLootCrate::OnClicked() {
    _opening.Renew();
    const auto unpack = [this](const Ref<GeneratedLootCrateItem>& crate) {
        return LootCrateContents{crate->Resources, crate->Items, crate->OriginalPlayerInventory, IsFromShop,
                                 crate->LootCrateType};
    };
    const auto contents = _contents.GetLootCrateItem().Then(&_opening, unpack);
    _sequence.Play(_contents.LootCrateBuildingType(), contents)
        .Catch(&_opening,
               [](const std::exception_ptr& error) {
                   Log::Exception(error, "ShopLootCrate.OpenChest() Failed!");
               })
        .Then(&_opening, [this] {
            RaiseLogged("ShopLootCrate.OnShopLootCrateCollectionFinished event Failed!",
                        OnShopLootCrateCollectionFinished);
        });
}

} // namespace Palvo
