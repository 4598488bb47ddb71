#pragma once

#include "api/records/army/SpellLevelStat.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

// The spells: their figures, and which of them the player takes into battle.
class ISpellService {
public:
    virtual ~ISpellService() = default;
    Event<SpellTypeEnum> OnSpellEquipped;
    Event<SpellTypeEnum> OnSpellUnequipped;

    virtual Promise<Ref<const SpellStatsTable>> GetSpellStats() = 0;
    virtual Promise<SpellLevelStat> GetSpellStat(SpellTypeEnum spellType, uint32_t level) = 0;
    virtual Promise<std::vector<InventoryItem>> GetEquippedSpells() = 0;
    virtual Promise<bool> IsSpellEquipped(SpellTypeEnum spellType) = 0;
    virtual Promise<> EquipSpell(SpellTypeEnum spellType) = 0;
    virtual Promise<> UnequipSpell(SpellTypeEnum spellType) = 0;
    virtual Promise<bool> IsSpell(ItemTypeEnum itemToCheck) = 0;
};

} // namespace Palvo
