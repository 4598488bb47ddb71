#pragma once

#include "world/PlayerRoutes.h"

#include "protocol/enumerations/Notifications.h"
#include "protocol/messages/Inbox.h"

namespace LocalServer {

// What players hear of without asking: at once while they play, else when they sign in.
void AddNotificationRoutes(PlayerRoutes& routes);

void Notify(World& world, SavedPlayer& player, NotificationTypeEnum type, NotificationDataProto news);
// Of some kinds no push tells: an answer says that there is news, and the player's game asks for it.
bool HasNewsToAskFor(const SavedPlayer& player);
// What a letter says of an attack, as news.
BattleNotificationDataProto NewsOf(const BattleInboxItemProto& fight);
// A letter tells of an attack on the player's base. The loot has changed hands already.
void TellOfAttack(World& world, SavedPlayer& defender, const InboxItemProto& letter);

// Lets something happen to a player:
//     control/push?id=player-1&attack=player-2&gold=300    another one attacks their base
//     control/push?id=player-1&link=veyra://map/events      a notification that opens a screen
Response ControlPush(World& world, const Request& request);

} // namespace LocalServer
