#pragma once

#include "core/OrderedMap.h"
#include "engine/views/ViewModel.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Items.h"
#include "ui/OwnedRows.h"

namespace Palvo {

struct OnBattleItemTypeSelectedSignal;

// So many of one kind that can be placed in a battle. Who listens to the signal moves the selection.
class PreparedItemViewModel : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(int, Count, 0)
    QUIET_PROPERTY(bool, IsActive, true) // once it was used up, it stays inactive
    QUIET_PROPERTY(bool, IsSelected, false)
protected:
    explicit PreparedItemViewModel(OnBattleItemTypeSelectedSignal& selected) : _selected(selected) {}
    void Select(ItemTypeEnum itemType);

private:
    OnBattleItemTypeSelectedSignal& _selected;
};

class PreparedTroopViewModel final : public PreparedItemViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, TroopType, 0)
public:
    PreparedTroopViewModel(TroopTypeEnum troopType, int count, OnBattleItemTypeSelectedSignal& selected);
    Q_INVOKABLE void SelectTroopType() { Select(ItemTypeEnum(GetTroopType())); }
};

class PreparedSpellViewModel final : public PreparedItemViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, SpellItemType, 0)
    QUIET_PROPERTY(float, CooldownPercentage, 1) // 1 when it is ready
public:
    PreparedSpellViewModel(SpellTypeEnum spellType, int count, OnBattleItemTypeSelectedSignal& selected);
    Q_INVOKABLE void OnSelectedPressed() { Select(ItemTypeEnum(GetSpellItemType())); }
};

class PreparedSummoningTreeViewModel final : public PreparedItemViewModel {
    Q_OBJECT
public:
    explicit PreparedSummoningTreeViewModel(OnBattleItemTypeSelectedSignal& selected)
        : PreparedItemViewModel(selected) {}
    // On the deploy bar, the scholar stands for the tree.
    Q_INVOKABLE void SelectSummoningTree() { Select(ItemTypeEnum::Scholar); }
};

// All that an attacker brings.
class DeployBarViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(PreparedTroopViewModel, PreparedTroops)
    OWNED_ROWS(PreparedSpellViewModel, PreparedSpells)
    PROPERTY(Palvo::PreparedSummoningTreeViewModel*, PreparedSummoningTree)
    QUIET_PROPERTY(bool, SummoningTreeButtonActive, false)
public:
    explicit DeployBarViewModel(OnBattleItemTypeSelectedSignal& selected);

    void Set(const OrderedMap<TroopTypeEnum, uint32_t>& troops,
             const OrderedMap<SpellTypeEnum, int32_t>& spells);
    void Clear() { Set({}, {}); }
    // One of it was placed.
    void Use(TroopTypeEnum troopType);
    void Use(SpellTypeEnum spellType);

private:
    OnBattleItemTypeSelectedSignal& _selected;
    Owned<PreparedSummoningTreeViewModel> _tree;
};

} // namespace Palvo
