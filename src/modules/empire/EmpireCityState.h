#pragma once

#include "core/Enumeration.h"
#include "core/StateSignal.h"

namespace Palvo {

// The screens of the empire's city.
ENUMERATION(EmpireCityState, Init = 0, None = 1, Default = 2, EmpireEventDetails = 3, EmpireDetail = 4,
            InAppPurchaseShop = 5, ShopLootCrate = 6, EmpireFlagSelection = 7, EmpireFlagPostSelection = 8,
            ProfileStats = 9, UpcomingEmpireEvent = 10, BuilderPassInfo = 11, BuildingRebuild = 12,
            SpellCrafting = 13, TradingHutView = 14, BattleStarShipments = 15, Vault = 16, BuildABundle = 17,
            Chat = 18, StrongholdWar = 19, Barracks = 20, ApplySpeedUpTimer = 21, StrongholdWarLootCrate = 22,
            SoldierInfo = 23, EmpireDetailPlayerProfile = 24, SpellInfo = 25, Revolt = 26, SummoningTree = 27,
            SummoningTreeDonate = 28, SummoningTreeMyRequest = 29)

// Asks for another screen of the city.
class EmpireCityStateSignal : public StateSignal<EmpireCityState> {};

} // namespace Palvo
