#pragma once

#include "army/TroopFigures.h"
#include "world/World.h"

#include <map>

// The player's troops: those that are ready, those in training, and the cards that they are trained by.
namespace LocalServer {

// The card of a troop or a spell; none or 0 if the player never had it.
const InventoryItemProto* CardOf(const SavedPlayer& player, u32 type);
u32 LevelOf(const SavedPlayer& player, u32 type);
SavedArmy& ArmyOf(SavedPlayer& player);
// Tells what the army takes of its room, and puts badges on what there is to do with its cards.
void SettleArmy(SavedPlayer& player, DateTime now);
// Moves recruits that are ready from training into the army.
void FinishTraining(SavedPlayer& player, DateTime now);
// Lets all training end so much earlier.
void HurryTraining(SavedPlayer& player, TimeSpan by, DateTime now);
// Takes troops that have fallen out of the army. The player may recruit them once more for less.
void BuryTroops(SavedPlayer& player, const std::vector<std::string>& ids);

// For trials:
//     control/player?id=player-1&give=Raider:12,TrainingScroll:5,HealSpell:2
//     control/player?id=player-1&levels=Archer:4
//     control/player?id=player-1&fallen=Axeman:3,Archer:2
//     control/player?id=player-1&army=Golem:3         troops that are ready at once
//     control/player?id=player-1&disband=1            nobody is ready any more
//     control/player?id=player-1&spells=HealSpell:2   that are equipped
//     control/player?id=player-1&recruits=2           of three kinds in turn, five seconds apart
void ControlArmy(World& world, SavedPlayer& player, const std::map<std::string, std::string>& wishes);

} // namespace LocalServer
