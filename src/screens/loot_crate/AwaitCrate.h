#pragma once

#include "api/records/inventory/LootCrates.h"
#include "protocol/enumerations/Buildings.h"
#include "screens/Navigator.h"
#include "stores/UnderWay.h"
#include "stores/shop/ILootCrateItemProvider.h"

namespace Palvo {

// Opens a page on which a crate stands while the server still packs it; `pack` sends the request. The
// contents of one that the player has left by then are in their bag, as they are told, and come out of no
// other crate. One that is on its way already opens no second page.
template <class Pack>
Promise<Ref<GeneratedLootCrateItem>> AwaitCrate(ILootCrateItemProvider& crates, Navigator& navigator,
                                                Owner* owner, TileEntityTypeEnum kind,
                                                std::string_view screen, Pack pack) {
    const Promise<Ref<GeneratedLootCrateItem>> packed = pack();
    if (IsStillUnderWay(packed.Failure())) return packed;
    crates.SetLootCrateBuildingType(kind);
    navigator.Open(screen);
    navigator.KeepForPrize(packed); // whoever leaves by the way out hears of it
    packed.Then(
        owner,
        [&crates, here = navigator.Here()](const Ref<GeneratedLootCrateItem>& crate) {
            if (!here.IsLeft()) crates.SetLootCrateItem(crate);
        },
        [&crates, here = navigator.Here()](const std::exception_ptr& error) {
            if (!here.IsLeft()) crates.CancelLootCrateItem(error);
        });
    return packed;
}

} // namespace Palvo
