#pragma once

#include "screens/army/RecruitListEntryViewModel.h"

namespace Palvo {

class ITutorialService;

// The troops of one kind that are ready.
class ArmyListEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, MercenaryType, 0)
    QUIET_PROPERTY(QString, SoldierName)
    QUIET_PROPERTY(int, SoldierAmount, 0)
public:
    ArmyListEntryViewModel(TroopTypeEnum troopType, RecruitServices& services,
                           ITutorialService& tutorialService);

    TroopTypeEnum Troop() const { return TroopTypeEnum(GetMercenaryType()); }
    Q_INVOKABLE void OnInfoIconPressed();
    Q_INVOKABLE void OnMinusButtonPressed();

private:
    RecruitServices& _services;
    ITutorialService& _tutorialService;
};

// A spell that the army takes along.
class EquippedSpellEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, SpellItemType, 0)
    QUIET_PROPERTY(int, Count, 0)
public:
    EquippedSpellEntryViewModel(SpellTypeEnum spellType, RecruitServices& services);
    SpellTypeEnum Spell() const { return SpellTypeEnum(GetSpellItemType()); }
    void Refresh();
    Q_INVOKABLE void UnequipButtonPressed();

private:
    RecruitServices& _services;
};

} // namespace Palvo
