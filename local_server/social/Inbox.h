#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

void AddInboxRoutes(PlayerRoutes& routes);

// The player opens it when they like. Whoever it is from has promised what it holds.
void SendCrate(World& world, SavedPlayer& player, const std::string& from,
               const GeneratedLootCrateItemProto& crate);

// What a merchant gives for an event, and the contest of a season to one of its best.
void SendMerchantReward(World& world, SavedPlayer& player, const std::string& merchant, i32 runes);
void SendContestPrize(World& world, SavedPlayer& player, i32 place);

// The player attacks somebody who has attacked them. A Refusal if they have done so already.
void NoteRetaliation(World& world, SavedPlayer& player, const std::string& mailId, DateTime now);

// Sends the player a message of any kind, as if from another player, or many:
//     control/player?id=player-1&mail=MerchantEventRewardRecieved&runes=25
//     control/player?id=player-1&mail=PlayerBaseAttacked&from=player-2
//     control/player?id=player-1&mail=GettingStarted&times=1000
//     control/player?id=player-1&mail=SeasonalContestRewardReceived&place=1
//     control/player?id=player-1&mail=NewFeature&action=DefenseBuildMenu&feature=IAPBundleOne
void ControlInbox(World& world, SavedPlayer& player, const Arguments& wishes);

} // namespace LocalServer
