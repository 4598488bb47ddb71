#pragma once

#include "world/PlayerRoutes.h"

#include <functional>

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

// Fights once more what a client has sent of its battle, and lets the end have its consequences. Whoever asks
// again gets the first answer.
using BattleEnd = std::function<BattleValidateProtoResponse(SavedBattle&, const BattleInputProto& input,
                                                            Palvo::Battle::IBattle& fought)>;
BattleValidateProtoResponse JudgeBattle(Call& call, const std::function<BattleValidateProtoRequest()>& read,
                                        const BattleEnd& end);

SavedFights& FightsOf(SavedPlayer& player);
// What an attacker can carry off: a share of what is stored, and all that the buildings have not handed over.
std::vector<ResourceProto> LootOf(const SavedPlayer& defender, DateTime now);
// What a victory of three stars is worth.
int32_t MostCrowns();

} // namespace LocalServer
