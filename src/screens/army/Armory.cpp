#include "screens/army/Armory.h"

#include "stores/Lists.h"
#include "stores/army/IArmyProvider.h"
#include "stores/army/ISpellService.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

Armory::Armory(IArmyProvider& armyProvider, IPlayerInventory& playerInventory, ISpellService& spellService)
    : _troopStats(std::make_shared<const TroopStatsTable>()),
      _spellStats(std::make_shared<const SpellStatsTable>()) {
    const auto keep = [this](auto& place) {
        return [this, &place](const auto& value) {
            place = value;
            _told.insert(&place);
            OnChanged.Raise();
        };
    };
    // The first answer comes when the player is known, the events tell of every change after it.
    armyProvider.OnTroopStatsChanged.Subscribe(this, keep(_troopStats));
    playerInventory.OnInventoryItemsChanged.Subscribe(this, keep(_items));
    playerInventory.OnResourceItemsChanged.Subscribe(this, keep(_resources));
    playerInventory.OnInventoryItemStatsChanged.Subscribe(
        this, [this, keep, &spellService] { spellService.GetSpellStats().Then(this, keep(_spellStats)); });
    const auto ignore = [](const std::exception&) {}; // the next change tells it
    armyProvider.GetTroopStats().Then(this, keep(_troopStats)).Catch(this, ignore);
    playerInventory.GetInventoryItems().Then(this, keep(_items)).Catch(this, ignore);
    playerInventory.GetResourceItems().Then(this, keep(_resources)).Catch(this, ignore);
    spellService.GetSpellStats().Then(this, keep(_spellStats)).Catch(this, ignore);
}

bool Armory::IsKnown() const {
    return _told.contains(&_items) && _told.contains(&_troopStats) && _told.contains(&_spellStats);
}

std::vector<TroopTypeEnum> Armory::RecruitableTroops() const {
    std::vector<TroopTypeEnum> troops;
    for (const auto& [type, levels] : *_troopStats) {
        const auto lowest =
            std::ranges::min_element(levels, {}, [](const auto& level) { return level.first; });
        if (lowest != levels.end() && lowest->second.IsMercenary) troops.push_back(type);
    }
    return troops;
}

const InventoryItem* Armory::ItemOf(InventoryItemTypeEnum type) const {
    return FindBy(_items, &InventoryItem::ItemType, type);
}

int Armory::CountOf(InventoryItemTypeEnum type) const {
    const InventoryItem* owned = ItemOf(type);
    return owned ? int(owned->Count) : 0;
}

std::vector<SpellTypeEnum> Armory::EquippedSpells() const {
    std::vector<SpellTypeEnum> spells;
    for (const auto& [spell, levels] : *_spellStats) {
        const InventoryItem* owned = ItemOf(InventoryItemTypeEnum(spell));
        if (owned && owned->IsEquipped && owned->Count > 0) spells.push_back(spell);
    }
    return spells;
}

const Resource* Armory::ResourceOf(ResourceItemTypeEnum type) const {
    return FindBy(_resources, &Resource::ResourceType, type);
}

uint32_t Armory::LevelOf(TroopTypeEnum troop) const {
    const InventoryItem* card = ItemOf(InventoryItemTypeEnum(troop));
    return card ? card->CurrentLevel : 0;
}

const TroopUnit* Armory::StatsOf(TroopTypeEnum troop, uint32_t level) const {
    const auto* levels = _troopStats->Find(troop);
    return levels ? levels->Find(level) : nullptr;
}

const SpellLevelStat* Armory::StatsOf(SpellTypeEnum spell) const {
    const auto* levels = _spellStats->Find(spell);
    return levels ? levels->Find(1) : nullptr;
}

bool Armory::CanAfford(ResourceItemTypeEnum type, int32_t amount) const {
    const Resource* owned = ResourceOf(type);
    return owned && owned->ResourceValue >= amount;
}

} // namespace Palvo
