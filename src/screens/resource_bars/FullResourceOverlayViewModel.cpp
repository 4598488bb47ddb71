/*
 * Chooses the text that tells the player which building to upgrade when a store is full. Setting
 * the loot type notifies the view and looks up the text, with an English fallback for gold, wood
 * and stone.
 */
#include "screens/resource_bars/FullResourceOverlayViewModel.h"

#include "foundation/contracts/ITextProvider.h"
#include "ui/Texts.h"

namespace Palvo {
namespace {

const char* FallbackFor(ItemTypeEnum lootType) {
    switch (lootType) {
    case ItemTypeEnum::Gold:
        return "Upgrade treasury to collect more gold.";
    case ItemTypeEnum::Wood:
        return "Upgrade lumber yard to collect more wood.";
    case ItemTypeEnum::Stone:
        return "Upgrade stone storage to collect more stone.";
    default:
        // Null tells the caller that this type has no text to look up.
        return nullptr;
    }
}

} // namespace

void FullResourceOverlayViewModel::SetLootType(ItemTypeEnum lootType) {
    // The same type again causes neither a notification nor another lookup.
    if (_lootType == lootType) return;
    _lootType = lootType;
    OnPropertyChanged("LootType");
    const char* fallback = FallbackFor(lootType);
    if (!fallback)
        return SetUpgradeBuildingText("Unknown ItemType: " + QString::fromStdString(ToString(lootType)));
    GetTextOr(_textProvider, this, "FullResourceOverlay." + ToString(lootType), fallback)
        .Then(this, [this, lootType](const std::string& text) {
            // Lookups may finish out of order. If gold is followed by wood, a late gold text no
            // longer matches and is dropped.
            if (_lootType == lootType) SetUpgradeBuildingText(QString::fromStdString(text));
        });
}

} // namespace Palvo
