#pragma once

#include "battle/BattleInput.h"
#include "battle/SimpleBattle.h"
#include "core/Version.h"

namespace Palvo::Battle {

struct BattleEngine {
    // Replays are offered only of battles that an engine with the same major number fought.
    static Palvo::Version Version();
};

// Decides what each entry of a battle's input becomes. The driver of a live battle makes what the player
// places with it, too.
class BattleFactory {
public:
    // A battle with everything in the input scheduled. `now` decides whether special defences still burn.
    static std::unique_ptr<SimpleBattle> CreateBattle(const BattleInput& input, DateTime now,
                                                      WorkerPool* pool = nullptr);

    static std::unique_ptr<IBattleUnit> CreateBattleUnit(IBattle& battle, const BattleUnitEntry& entry,
                                                         const TroopStatsTable& troopStats);
    // Null for a kind of spell that there is not.
    static std::unique_ptr<IBattleSpell> CreateSpell(IBattle& battle, const BattleSpellEntry& entry,
                                                     const AttackerSpells& spellStats);
    static std::unique_ptr<IBattleSummoningTree> CreateSummoningTree(IBattle& battle,
                                                                     const BattleSummoningTreeEntry& entry,
                                                                     const TroopStatsTable& troopStats);

    // The value with the buff of this kind applied, if there is one.
    static float BuffModifiedValue(float startingValue, BuffTypeEnum buffType, const BattleBuff& buff);
    static float UseBuffOperator(float firstValue, float secondValue, BuffOperatorEnum buffOperator);
};

} // namespace Palvo::Battle
