#pragma once

#include "screens/Navigator.h"

#include <algorithm>
#include <array>
#include <string_view>

// What must not be interrupted, whichever module it belongs to: the player would lose it.
namespace Palvo {

inline bool IsInBattle(const Navigator& navigator) {
    const std::string screen = navigator.CurrentScreen();
    return screen == "Battle" || screen == "BattleReplay" || screen == "EmpireEventBattle";
}

inline bool MayInterrupt(const Navigator& navigator) {
    constexpr std::array<std::string_view, 8> others = {
        "LootCrate",         "ShopLootCrate",        "ObjectiveLootCrate",         "StrongholdWarLootCrate",
        "MerchantLootCrate", "WelcomeBackLootCrate", "OutpostLootCrateCollection", "ShowOutpostCutscene"};
    return !IsInBattle(navigator) && std::ranges::count(others, navigator.CurrentScreen()) == 0;
}

} // namespace Palvo
