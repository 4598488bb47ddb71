#include "modules/base/battle/attack/DefaultScoutInfoProvider.h"

#include "api/records/army/Army.h"
#include "api/records/army/Battle.h"
#include "core/Errors.h"
#include "foundation/PalvoTime.h"
#include "modules/base/battle/EnemyResources.h"
#include "modules/base/battle/attack/BattleViewModel.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "stores/army/IArmyProvider.h"
#include "stores/army/ISpellService.h"
#include "stores/base/IBaseProvider.h"
#include "stores/empire/ISummoningTreeService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/map/MapSignals.h"
#include "stores/player/IPlayerProfile.h"

namespace Palvo {

DefaultScoutInfoProvider::DefaultScoutInfoProvider(const Needs& needs) : _needs(needs) {
    needs.Selected.Subscribe(this, &DefaultScoutInfoProvider::Select);
}

Promise<> DefaultScoutInfoProvider::Setup(const Ref<ScoutRetrieve>& scoutRetrieve) {
    if (!scoutRetrieve) {
        _cooldownElapsedAt = DateTime::MaxValue();
        return Promise<>::Rejected(Error("The base comes without what a scout has seen"));
    }
    Begin(scoutRetrieve->CooldownElapsedAt, scoutRetrieve->AvailableCrowns);
    _needs.NextInteraction.Fire(_needs.BaseProvider.LoadedBaseInfo(), _cooldownElapsedAt);
    _needs.Battle.GetEnemyResources()->Initialize(QString::fromStdString(scoutRetrieve->DefendersNickName),
                                                  scoutRetrieve->AvailableResources);
    _needs.EnemyResources.Setup(scoutRetrieve->AvailableResources);
    return All({SetupArmy(), _needs.Profile.GetDisplayName().Then(this, [this](const std::string& name) {
                    return _needs.Inventory.GetResourceItems().Then(
                        this, [this, name](const std::vector<Resource>& resources) {
                            _needs.Battle.GetPlayerResources()->Initialize(QString::fromStdString(name),
                                                                           resources);
                        });
                })});
}

Promise<> DefaultScoutInfoProvider::SetupScoutEmpireEventBase() {
    Begin(PalvoTime::UtcNow(), 0);
    const auto showTree = [this](bool isThere) {
        _needs.Battle.Deploy().SetSummoningTreeButtonActive(isThere);
    };
    const Promise<> tree = RetrievePlayerRequest(_needs.SummoningTree)
                               .Then(&_tree,
                                     [showTree](const Ref<TroopSummonRequest>& request) {
                                         showTree(request->CurrentArmySpace > 0);
                                     })
                               .Catch(&_tree, [showTree](const std::exception_ptr&) { showTree(false); });
    return All({SetupArmy(), tree});
}

void DefaultScoutInfoProvider::Begin(DateTime cooldownElapsedAt, int32_t crowns) {
    _scouting.Renew();
    _tree.Renew();
    _cooldownElapsedAt = cooldownElapsedAt;
    _selected = ItemTypeEnum::None;
    _selectionType = SelectedBattleItemTypeEnum::None;
    _needs.Battle.ResetView(); // nothing of the last battle goes into the next
    _needs.Battle.SetAvailableCrowns(crowns);
    _needs.Army.OnAvailableBarrackUnitsChanged.Subscribe(
        &_scouting, [this](const IArmyProvider::BarrackUnits& units) { SetTroops(units); });
    const auto show = [this](const Resource& stored) {
        _needs.Battle.GetPlayerResources()->ShowStored(stored);
    };
    _needs.Gold.Subscribe(&_scouting, show);
    _needs.Wood.Subscribe(&_scouting, show);
    _needs.Stone.Subscribe(&_scouting, show);
}

Promise<> DefaultScoutInfoProvider::SetupArmy() {
    return All({_needs.Army.GetAvailableBarrackUnits().Then(
                    this, [this](const IArmyProvider::BarrackUnits& units) { SetTroops(units); }),
                _needs.Spells.GetEquippedSpells().Then(
                    this, [this](const std::vector<InventoryItem>& spells) { SetSpells(spells); })});
}

// Only equipped spells go into battle; those of which nothing is known stay at home.
Promise<> DefaultScoutInfoProvider::SetupBattle(const BattleCreation& battle) {
    StopScouting();
    SetTroops(battle.BarrackUnits);
    std::vector<Promise<bool>> checks;
    for (const InventoryItem& card : battle.BattleCards) {
        const auto isEquipped = [this, card](bool isSpell) {
            return isSpell ? _needs.Spells.IsSpellEquipped(SpellTypeEnum(card.ItemType))
                           : Promise<bool>::Resolved(false);
        };
        checks.push_back(_needs.Spells.IsSpell(ItemTypeEnum(card.ItemType))
                             .Then(this, isEquipped)
                             .Catch(this, [](const std::exception_ptr&) { return false; }));
    }
    return All(checks).Then(this, [this, cards = battle.BattleCards](const std::vector<bool>& isEquipped) {
        std::vector<InventoryItem> spells;
        for (size_t i = 0; i < cards.size(); ++i)
            if (isEquipped[i]) spells.push_back(cards[i]);
        SetSpells(spells);
    });
}

void DefaultScoutInfoProvider::SetTroops(const std::vector<Ref<BarrackUnit>>& units) {
    _troops = {};
    for (const Ref<BarrackUnit>& unit : units) _troops[unit->UnitType].push_back(unit->Id);
    _totalTroopCount = int32_t(units.size());
    ShowDeployBar();
}

void DefaultScoutInfoProvider::SetSpells(const std::vector<InventoryItem>& spells) {
    _spells = {};
    for (const InventoryItem& spell : spells) _spells[SpellTypeEnum(spell.ItemType)] += int32_t(spell.Count);
    ShowDeployBar();
}

// What was chosen stays so, if it is still there; else the first of all is.
void DefaultScoutInfoProvider::ShowDeployBar() {
    OrderedMap<TroopTypeEnum, uint32_t> counts;
    for (const auto& [type, ids] : _troops) counts.Add(type, uint32_t(ids.size()));
    _needs.Battle.Deploy().Set(counts, _spells);
    const ItemTypeEnum before = std::exchange(_selected, ItemTypeEnum::None);
    if (before != ItemTypeEnum::None &&
        (_troops.Contains(TroopTypeEnum(before)) || _spells.Contains(SpellTypeEnum(before))))
        return Select(before);
    if (!_troops.IsEmpty()) return Select(ItemTypeEnum(_troops.begin()->first));
    if (!_spells.IsEmpty()) Select(ItemTypeEnum(_spells.begin()->first));
}

void DefaultScoutInfoProvider::Select(ItemTypeEnum itemType) {
    _selected = itemType;
    DeployBarViewModel& bar = _needs.Battle.Deploy();
    const bool isTree = itemType == ItemTypeEnum::Scholar;
    bar.GetPreparedSummoningTree()->SetIsSelected(isTree);
    if (isTree) _selectionType = SelectedBattleItemTypeEnum::SummoningTree;
    for (const auto& troop : bar.PreparedTroops()) {
        troop->SetIsSelected(troop->GetTroopType() == int(itemType));
        if (troop->GetIsSelected()) _selectionType = SelectedBattleItemTypeEnum::Troop;
    }
    for (const auto& spell : bar.PreparedSpells()) {
        spell->SetIsSelected(spell->GetSpellItemType() == int(itemType));
        if (spell->GetIsSelected()) _selectionType = SelectedBattleItemTypeEnum::Spell;
    }
}

int32_t DefaultScoutInfoProvider::CurrentTroopCount(TroopTypeEnum troopType) {
    const auto* ids = _troops.Find(troopType);
    return ids ? int32_t(ids->size()) : 0;
}

int32_t DefaultScoutInfoProvider::CurrentSpellCount(SpellTypeEnum spellType) {
    const int32_t* count = _spells.Find(spellType);
    return count ? *count : 0;
}

std::string DefaultScoutInfoProvider::DequeueTroopId(TroopTypeEnum troopType) {
    auto* ids = _troops.Find(troopType);
    if (!ids || ids->empty()) return {};
    std::string id = std::move(ids->front());
    ids->pop_front();
    _needs.Battle.Deploy().Use(troopType);
    return id;
}

void DefaultScoutInfoProvider::DequeueSpellId(SpellTypeEnum spellType) {
    if (CurrentSpellCount(spellType) < 1) return;
    --_spells[spellType];
    _needs.Battle.Deploy().Use(spellType);
}

} // namespace Palvo
