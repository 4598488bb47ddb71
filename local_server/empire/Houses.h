#pragma once

#include "world/PlayerRoutes.h"

namespace Palvo::inline Communication::inline Protobuf {
struct CreateAdInstanceProtoResponse;
}

namespace LocalServer {

// What goes on in an empire's houses, besides brewing and trading: the port, whose ships are filled with the
// battle stars of the members and pay for spins of a wheel, and the tree on which they ask each other for
// troops.
void AddHouseRoutes(PlayerRoutes& routes);

// What the members ask for; for those who never asked, the same for all.
const std::vector<SummonedTroopItemProto>& SummonedFor(SavedEmpire& empire, const SavedPlayer& player);

// Into the ship of the player's empire, if they have one.
void LoadStars(World& world, const SavedPlayer& player, i32 stars);

// The spin that an ad will pay for, and its prize once the ad was watched.
i32 DrawForAd(Call& call, CreateAdInstanceProtoResponse& response);
// ... of a spin for an ad, which counts once it was watched.
void RewardSpin(World& world, SavedPlayer& player, i32 prize);

// For trials, by control/player:
//     control/player?id=player-2&stars=40       loads stars into the empire's ship
void ControlHouses(World& world, SavedPlayer& player, const Arguments& wishes);

} // namespace LocalServer
