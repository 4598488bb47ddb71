#pragma once

#include "core/Signal.h"

namespace Palvo {

class ILootCrateItemProvider;
class LootCrateSequence;

// The crate that players get elsewhere than on the map: bought, won or sent. Whoever awards it hands its
// contents to ILootCrateItemProvider and opens a screen of LootCrateScreens.
class ShopLootCrate final : private Owner {
public:
    Event<> OnShopLootCrateCollectionFinished; // also if there was nothing to collect after all
    bool IsFromShop = false;                   // it was bought

    ShopLootCrate(ILootCrateItemProvider& contents, LootCrateSequence& sequence)
        : _contents(contents), _sequence(sequence) {}

    void OnClicked(); // opens it

private:
    ILootCrateItemProvider& _contents;
    LootCrateSequence& _sequence;
    Scope _opening;
};

} // namespace Palvo
