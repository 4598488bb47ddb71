/*
 * Looks up the attacker's current level of each spell in the stats table, leaving out spells
 * without figures there.
 */
#include "battle/BattleInput.h"

namespace Palvo::Battle {

AttackerSpells BattleInput::GetSpellStats() const {
    AttackerSpells spells;
    for (const auto& [type, level] : SpellCurrentLevels) {
        const auto* levels = SpellLevelStats.Find(type);
        const SpellLevelStat* stat = levels ? levels->Find(level) : nullptr;
        if (stat) spells.Add(type, *stat);
    }
    return spells;
}

} // namespace Palvo::Battle
