#include "screens/shop/InAppPurchaseShopPopupRollRatesViewModel.h"

#include "api/records/inventory/LootCrates.h"
#include "stores/Lists.h"

namespace Palvo {

void InAppPurchaseShopPopupRollRatesViewModel::SetupFromLootCrateTypeSettings(
    const LootCrateTypeSettings& settings) {
    std::vector<Owned<ChanceEntryViewModel>> entries;
    const auto add = [&](const auto* loot, QString (*write)(float, float)) -> ChanceEntryViewModel* {
        if (!loot || loot->LootRate <= 0) return nullptr;
        ChanceEntryViewModel& entry = *entries.emplace_back(MakeOwned<ChanceEntryViewModel>());
        entry.RollChance = loot->LootRate;
        entry.RangeText = write(loot->MinValue, loot->MaxValue);
        return &entry;
    };
    for (const ItemTypeEnum type : {ItemTypeEnum::Gold, ItemTypeEnum::Wood, ItemTypeEnum::Stone})
        if (auto* entry =
                add(FindBy(settings.ResourceLoots, &LootRateItem::ItemType, type), CreateRangeString))
            entry->ItemType = int(type);
    for (const ItemRarityTypeEnum rarity : {ItemRarityTypeEnum::Common, ItemRarityTypeEnum::Rare,
                                            ItemRarityTypeEnum::Epic, ItemRarityTypeEnum::Legendary})
        if (auto* entry =
                add(FindBy(settings.CardLoots, &LootRateCardType::RarityType, rarity), CreateXRangeString))
            entry->Rarity = int(rarity);
    ChanceEntries().Set(std::move(entries));
}

} // namespace Palvo

#include "moc_InAppPurchaseShopPopupRollRatesViewModel.cpp"
