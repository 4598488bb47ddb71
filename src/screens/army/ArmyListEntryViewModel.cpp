#include "screens/army/ArmyListEntryViewModel.h"

#include "foundation/contracts/ITutorialService.h"
#include "screens/army/Armory.h"
#include "screens/army/IBarracksHandler.h"
#include "screens/army/SoldierInfoViewModel.h"
#include "screens/army/TroopNames.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

ArmyListEntryViewModel::ArmyListEntryViewModel(TroopTypeEnum troopType, RecruitServices& services,
                                               ITutorialService& tutorialService)
    : _valueMercenaryType(int(troopType)), _services(services), _tutorialService(tutorialService) {
    ShowNameOf(troopType, services.Texts, this, *this, &ArmyListEntryViewModel::SetSoldierName);
}

void ArmyListEntryViewModel::OnInfoIconPressed() {
    if (const TroopUnit* stats = _services.Armory.StatsOf(Troop())) _services.SoldierInfo->OpenPageOf(*stats);
}

void ArmyListEntryViewModel::OnMinusButtonPressed() {
    if (!_tutorialService.IsInTutorial()) return _services.Handler->RemoveTroop(Troop());
    _services.Notices.Show("CannotRemoveUnitDuringTutorial", "Cannot remove unit from army during tutorial!",
                           2);
}

EquippedSpellEntryViewModel::EquippedSpellEntryViewModel(SpellTypeEnum spellType, RecruitServices& services)
    : _valueSpellItemType(int(spellType)), _services(services) {
    Refresh();
}

void EquippedSpellEntryViewModel::Refresh() {
    SetCount(_services.Armory.CountOf(InventoryItemTypeEnum(Spell())));
}

void EquippedSpellEntryViewModel::UnequipButtonPressed() { _services.Handler->UnequipSpell(Spell()); }

} // namespace Palvo

#include "moc_ArmyListEntryViewModel.cpp"
