#pragma once

#include "world/PlayerRoutes.h"

namespace Palvo::Battle {
class IBattle;
}

namespace LocalServer {

// Attacks on other bases. The client fights, and the server fights once more: it pays by its own result only.

struct Fighters {
    World& Game;
    SavedPlayer& Attacker;
    SavedPlayer& Defender;
    DateTime Now;
};
// Keeps a battle, the last of all, and tells what fights in it.
BattleCreateProtoResponse BeginBattle(const Fighters& who);
// Pays for what was fought, tells the defender of it and keeps it as a replay.
BattleValidateProtoResponse EndBattle(const Fighters& who, SavedBattle& battle, const BattleInputProto& input,
                                      Palvo::Battle::IBattle& fought);

SavedFights& FightsOf(SavedPlayer& player);
// What an attacker can carry off: a share of what is stored, and all that the buildings have not handed over.
std::vector<ResourceProto> LootOf(const SavedPlayer& defender, DateTime now);
// What a victory of three stars is worth.
int32_t MostCrowns();

} // namespace LocalServer
