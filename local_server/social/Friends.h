#pragma once

#include "world/PlayerRoutes.h"

#include "protocol/enumerations/Notifications.h"

namespace LocalServer {

// Friends and the badges.
void AddFriendRoutes(PlayerRoutes& routes);

size_t LettersIn(const std::string& text);
// These ignore the case of letters.
bool Contains(const std::string& text, const std::string& part);
bool IsSameName(const std::string& one, const std::string& other);
SavedPlayer* FindByName(World& world, const std::string& nickName); // or none

// Puts a message into the player's inbox, and a badge on it.
void Deliver(World& world, SavedPlayer& player, InboxItemProto mail);
InboxItemProto& MailOf(SavedPlayer& player, const std::string& id); // a Refusal if there is none
// Takes one out; a Refusal if there is none.
InboxItemProto TakeMail(SavedPlayer& player, const std::string& id);
// From that time on the player sees one badge more of this kind.
void AddBadge(SavedPlayer& player, AlertTypeEnum type, DateTime from);
void RemoveBadges(SavedPlayer& player, std::initializer_list<AlertTypeEnum> types);

// What a player does by control/player, as if from a client of their own, and what happens to them:
//     control/player?id=player-2&befriend=player-1
//     control/player?id=player-1&badge=CitizenAvailable&in=10
void ControlFriends(World& world, SavedPlayer& player, const Arguments& wishes);

} // namespace LocalServer
