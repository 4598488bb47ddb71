#pragma once

#include "Router.h"
#include "world/PlayerRoutes.h"

#include "protocol/messages/Empire.h"

namespace LocalServer {

// What Events.json lists: a quest, offers of merchants, who stand near the player's base, and for those
// without an empire what empires do. A merchant's offer needs a linked card.
void AddEvents(const Call& call, std::vector<EventItemProto>& events);
// The player has picked something up, which may be the last thing that a quest asks for.
void CountFind(Call& call, std::vector<EventItemProto>& updated);
void AcceptEvent(Call& call, ActivateEventProtoResponse& response);
void AddMerchantPictures(Router& router);

// For trials:
//     control/player?id=player-1&earn=bakery                   the player buys something there
//     control/player?id=player-1&event=quest&in=5              ends in five seconds
//     control/player?id=player-1&pictures=endless.png          all merchants have this one, of 50 MB
//     control/player?id=player-1&pictures=file:///etc/hostname ... or one that is not on the web
void ControlEvents(World& world, SavedPlayer& player, const Arguments& wishes);

} // namespace LocalServer
