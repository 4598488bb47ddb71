/*
 * Keeps a total and an elapsed time for each kind of spell. Tick raises the elapsed time up to the
 * total, and a kind is ready when the two are equal. StartCoolDown sets it back to zero with a new
 * total, so CanPlaceSpell must be asked first.
 */
#include "battle/SpellCooldown.h"

namespace Palvo::Battle {

SpellCooldownHelper::SpellCooldownHelper(const AttackerSpells& spells) {
    for (const auto& [type, stat] : spells)
        _spellCooldowns.Add(type, {.BaseCooldown = float(stat.BaseCooldown.TotalSeconds()),
                                   .CooldownAdditive = float(stat.CooldownAdditive.TotalSeconds())});
    Reset();
}

void SpellCooldownHelper::Reset() {
    for (auto& [type, cooldown] : _spellCooldowns) {
        cooldown.CastCount = 0;
        cooldown.Running = {cooldown.BaseCooldown, cooldown.BaseCooldown};
    }
}

void SpellCooldownHelper::Tick(float deltaTime) {
    for (auto& [type, cooldown] : _spellCooldowns) {
        SpellCooldown& running = cooldown.Running;
        if (running.CurrentCooldown < running.TotalCooldown)
            running.CurrentCooldown = std::min(running.CurrentCooldown + deltaTime, running.TotalCooldown);
    }
}

SpellCooldown SpellCooldownHelper::GetCooldown(SpellTypeEnum spellType) const {
    const Instance* cooldown = _spellCooldowns.Find(spellType);
    // An unknown kind gets a total of zero, which counts as complete, so it can be placed at any
    // time.
    return cooldown ? cooldown->Running : SpellCooldown();
}

OrderedMap<SpellTypeEnum, SpellCooldown> SpellCooldownHelper::GetCooldowns() const {
    OrderedMap<SpellTypeEnum, SpellCooldown> cooldowns;
    for (const auto& [type, cooldown] : _spellCooldowns) cooldowns.Add(type, cooldown.Running);
    return cooldowns;
}

void SpellCooldownHelper::StartCoolDown(SpellTypeEnum spellType) {
    Instance* cooldown = _spellCooldowns.Find(spellType);
    if (!cooldown) return;
    // Uses the count before it goes up: with a base of 10 and an additive of 5, the waits are 10,
    // 15 and 20 seconds.
    cooldown->Running = {cooldown->BaseCooldown + cooldown->CooldownAdditive * float(cooldown->CastCount), 0};
    ++cooldown->CastCount;
}

} // namespace Palvo::Battle
