#pragma once

#include "Router.h"
#include "world/World.h"

#include "protocol/messages/Shop.h"

namespace LocalServer {

// What the server knows of a purchase for real money. The phone's store names it once it is paid for.
struct Receipt {
    std::string Id;
    std::string ProductId;
    std::vector<u32> SelectedItems;
};

const std::vector<std::pair<ItemRarityTypeEnum, std::vector<ItemTypeEnum>>>& CardsByRarity();
ItemTypeEnum PickCard(SavedPlayer& player, ItemRarityTypeEnum rarity);
// One that a trial has chosen comes before all others.
std::optional<ItemTypeEnum> TakeStackedCard(SavedPlayer& player);
void GiveDeal(SavedPlayer& player, const std::string& id, DateTime now); // whose ad has been watched

SavedShop& ShopOf(SavedPlayer& player);
bool HasBuilderPass(const SavedPlayer& player, DateTime now);

// Everything for real money, as this player may buy it.
std::vector<PurchasableItemProto> PurchasableItems(const World& world, const SavedPlayer& player);
std::string PriceOf(const PurchasableItemProto& item); // in dollars
// Whether the player may buy it; otherwise why not.
std::optional<std::string> ReasonAgainst(const World& world, SavedPlayer& player, const Receipt& receipt);
// Gives the player what a receipt is good for. False if they have it already.
bool Redeem(World& world, SavedPlayer& player, const Receipt& receipt);

// What the player finds in a crate. It keeps what the odds promise.
GeneratedLootCrateItemProto FillCrate(SavedPlayer& player, ItemTypeEnum type, DateTime now);
// Gives it to them: Give for as much as there is room for, or GiveAll.
void Unpack(SavedPlayer& player, const GeneratedLootCrateItemProto& crate, decltype(Give)& give);

// For trials: moves the deadlines of a player's shop to so many seconds from now,
// and adds so many offers.
//     control/player?id=player-1&pass=10&offers=60&deals=5&extra=500
void ControlShop(SavedPlayer& player, const Arguments& wishes, DateTime now);

} // namespace LocalServer
