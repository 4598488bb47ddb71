#include "modules/base/battle/hud/DeployBarViewModel.h"

#include "modules/base/contracts/BaseViewSignals.h"

#include <algorithm>

namespace Palvo {

void PreparedItemViewModel::SetCount(const int& value) {
    if (value == _valueCount) return;
    _valueCount = value;
    if (value < 1) SetIsActive(false);
    OnPropertyChanged("Count");
}

void PreparedItemViewModel::Select(ItemTypeEnum itemType) { _selected.Fire(itemType); }

PreparedTroopViewModel::PreparedTroopViewModel(TroopTypeEnum troopType, int count,
                                               OnBattleItemTypeSelectedSignal& selected)
    : PreparedItemViewModel(selected) {
    SetTroopType(int(troopType));
    SetCount(count);
}

PreparedSpellViewModel::PreparedSpellViewModel(SpellTypeEnum spellType, int count,
                                               OnBattleItemTypeSelectedSignal& selected)
    : PreparedItemViewModel(selected) {
    SetSpellItemType(int(spellType));
    SetCount(count);
}

DeployBarViewModel::DeployBarViewModel(OnBattleItemTypeSelectedSignal& selected)
    : _selected(selected), _tree(MakeOwned<PreparedSummoningTreeViewModel>(selected)) {
    SetPreparedSummoningTree(_tree.get());
}

void DeployBarViewModel::Set(const OrderedMap<TroopTypeEnum, uint32_t>& troops,
                             const OrderedMap<SpellTypeEnum, int32_t>& spells) {
    OwnedRows<PreparedTroopViewModel>::List troopRows;
    for (const auto& [type, count] : troops)
        troopRows.push_back(MakeOwned<PreparedTroopViewModel>(type, int(count), _selected));
    PreparedTroops().Set(std::move(troopRows));
    OwnedRows<PreparedSpellViewModel>::List spellRows;
    for (const auto& [type, count] : spells)
        spellRows.push_back(MakeOwned<PreparedSpellViewModel>(type, int(count), _selected));
    PreparedSpells().Set(std::move(spellRows));
}

void DeployBarViewModel::Use(TroopTypeEnum troopType) {
    for (const auto& troop : PreparedTroops())
        if (troop->GetTroopType() == int(troopType))
            return troop->SetCount(std::max(troop->GetCount() - 1, 0));
}

void DeployBarViewModel::Use(SpellTypeEnum spellType) {
    for (const auto& spell : PreparedSpells())
        if (spell->GetSpellItemType() == int(spellType))
            return spell->SetCount(std::max(spell->GetCount() - 1, 0));
}

} // namespace Palvo

#include "moc_DeployBarViewModel.cpp"
