#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// The city of an empire: its members give what its buildings need, and take the gifts of its villages.
void AddImperialCityRoutes(PlayerRoutes& routes);

std::vector<u32> RebuiltIn(const SavedEmpire& empire); // ImperialBuildingTypeEnum
// What an empire that has stood for a while has been given.
void BeginCity(World& world, SavedEmpire& empire);
// An ad that the player has watched adds to their last gift.
void RewardGift(World& world, SavedPlayer& player);
double BonusOnGifts();

// What a member gives and finds there by control/player:
//     control/player?id=player-4&donate=500&of=Gold&to=TradingHut
//     control/player?id=player-4&to=TradingHut         all that is missing: the building stands
//     control/player?id=player-1&gifts=1               the villages send their gifts again
void ControlImperialCity(World& world, SavedPlayer& player, const Arguments& wishes);

} // namespace LocalServer
