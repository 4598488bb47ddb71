#pragma once

#include "api/records/army/SpellLevelStat.h"
#include "api/records/army/TroopUnit.h"
#include "core/Owner.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <set>
#include <vector>

namespace Palvo {

class IArmyProvider;
class IPlayerInventory;
class ISpellService;

// What the player can raise an army from, as the stores last told it. The screens of the army answer from it
// at once, whatever the connection does.
class Armory final : private Owner {
public:
    Armory(IArmyProvider& armyProvider, IPlayerInventory& playerInventory, ISpellService& spellService);

    Event<> OnChanged;

    bool IsKnown() const; // else the player may have more than is told here
    const TroopStatsTable& TroopStats() const { return *_troopStats; }
    const SpellStatsTable& SpellStats() const { return *_spellStats; }
    // Those that players can recruit, in the order of the figures.
    std::vector<TroopTypeEnum> RecruitableTroops() const;

    // None of what the player never had, and no figures where there are none for the level.
    const InventoryItem* ItemOf(InventoryItemTypeEnum type) const;
    int CountOf(InventoryItemTypeEnum type) const;
    std::vector<SpellTypeEnum> EquippedSpells() const; // of which there are any left
    const Resource* ResourceOf(ResourceItemTypeEnum type) const;
    uint32_t LevelOf(TroopTypeEnum troop) const; // 0 without its card
    const TroopUnit* StatsOf(TroopTypeEnum troop, uint32_t level) const;
    const TroopUnit* StatsOf(TroopTypeEnum troop) const { return StatsOf(troop, LevelOf(troop)); }
    const SpellLevelStat*
    StatsOf(SpellTypeEnum spell) const; // of the first level, which all share their space
    bool CanAfford(ResourceItemTypeEnum type, int32_t amount) const;

private:
    Ref<const TroopStatsTable> _troopStats;
    Ref<const SpellStatsTable> _spellStats;
    std::vector<InventoryItem> _items;
    std::vector<Resource> _resources;
    std::set<const void*> _told; // which of these
};

} // namespace Palvo
