#pragma once

#include "api/records/army/SpellLevelStat.h"
#include "core/OrderedMap.h"
#include "protocol/enumerations/Army.h"

#include <algorithm>
#include <cstdint>

namespace Palvo::Battle {

// How far the wait for the next cast of a spell is, in seconds.
struct SpellCooldown {
    float TotalCooldown = 0;
    float CurrentCooldown = 0;

    float Percentage() const { // from 0 to 1
        return TotalCooldown <= 0 ? 1 : std::clamp(CurrentCooldown / TotalCooldown, 0.0f, 1.0f);
    }
};

// The figures of the attacker's spells, each at the level that the attacker has reached.
using AttackerSpells = OrderedMap<SpellTypeEnum, SpellLevelStat>;

// Keeps the cooldowns of one battle. Each cast makes the next cooldown of its kind longer.
class SpellCooldownHelper {
public:
    explicit SpellCooldownHelper(const AttackerSpells& spells);

    void Reset();
    void Tick(float deltaTime);
    SpellCooldown GetCooldown(SpellTypeEnum spellType) const;
    OrderedMap<SpellTypeEnum, SpellCooldown> GetCooldowns() const;
    bool CanPlaceSpell(SpellTypeEnum spellType) const { return GetCooldown(spellType).Percentage() >= 1; }
    void StartCoolDown(SpellTypeEnum spellType);

private:
    struct Instance {
        float BaseCooldown = 0;
        float CooldownAdditive = 0;
        uint32_t CastCount = 0;
        SpellCooldown Running;
    };
    OrderedMap<SpellTypeEnum, Instance> _spellCooldowns;
};

} // namespace Palvo::Battle
