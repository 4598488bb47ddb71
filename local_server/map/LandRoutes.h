#pragma once

#include "world/PlayerRoutes.h"

#include "protocol/messages/Inventory.h"

namespace LocalServer {

// Which land is free, and what players put there: their base, outposts, and traders whom they call.
void AddLandRoutes(PlayerRoutes& routes);

// Puts on the map what a calling card brings. False for other items.
bool PlaceByCard(Call& call, ItemTypeEnum card, ApplyInventoryItemProtoRepsonse& response);

bool IsHotspot(u32 parcel); // an outpost there holds more

// What the player's next move costs, and until when.
std::vector<ResourceProto> MoveCost(const SavedPlayer& player, DateTime now);
DateTime MoveCostResetsAt(const SavedPlayer& player, DateTime now);

} // namespace LocalServer
