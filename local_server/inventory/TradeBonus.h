#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// More of what the last trade has brought, once, for an ad. Gives the name under which it is asked for.
std::string OfferBonus(Call& call, ItemTypeEnum item, u32 count);
void RewardTrade(SavedPlayer& player);
void GiveThing(SavedPlayer& player, ItemTypeEnum type, u32 count); // a resource or an item

} // namespace LocalServer
