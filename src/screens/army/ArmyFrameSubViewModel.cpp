#include "screens/army/ArmyFrameSubViewModel.h"

#include "api/records/army/Army.h"
#include "foundation/contracts/GameState.h"
#include "screens/Navigator.h"
#include "screens/army/Armory.h"
#include "screens/army/ArmySignals.h"
#include "screens/army/RecruitListEntryViewModel.h"
#include "stores/army/IArmyProvider.h"

namespace Palvo {

ArmyFrameSubViewModel::ArmyFrameSubViewModel(const Needs& needs) : _needs(needs) {
    needs.Armory.OnChanged.Subscribe(this, &ArmyFrameSubViewModel::UpdateTroopCounts);
    needs.ArmyProvider.OnAvailableBarrackUnitsChanged.Subscribe(this, &ArmyFrameSubViewModel::Show);
    UpdateTroopCounts();
}

void ArmyFrameSubViewModel::UpdateTroopCounts() {
    _needs.ArmyProvider.GetAvailableBarrackUnits().Then(this, [this](const auto& units) { Show(units); });
}

void ArmyFrameSubViewModel::Show(const std::vector<Ref<BarrackUnit>>& units) {
    OrderedMap<TroopTypeEnum, int> troops;
    const Resource* room = _needs.Armory.ResourceOf(ResourceItemTypeEnum::Troop);
    const int capacity = room ? room->ResourceMaxCapacity : 0;
    int space = 0;
    for (const Ref<BarrackUnit>& unit : units) {
        ++troops[unit->UnitType];
        const TroopUnit* stats = _needs.Armory.StatsOf(unit->UnitType, 1);
        if (stats && space + stats->ArmySpace <= capacity) space += stats->ArmySpace;
    }
    OwnedRows<MatchmakingReadyTroopViewModel>::List troopRows;
    for (const auto& [type, count] : troops)
        troopRows.push_back(MakeOwned<MatchmakingReadyTroopViewModel>(type, count));
    AvailableTroops().Set(std::move(troopRows));
    SetIsKnown(true);
    OwnedRows<MatchmakingDeployableSpellViewModel>::List spellRows;
    for (const SpellTypeEnum spell : _needs.Armory.EquippedSpells()) {
        const int count = _needs.Armory.CountOf(InventoryItemTypeEnum(spell));
        spellRows.push_back(MakeOwned<MatchmakingDeployableSpellViewModel>(spell, count));
        if (const SpellLevelStat* stats = _needs.Armory.StatsOf(spell)) space += int(stats->ArmySpace);
    }
    AvailableSpells().Set(std::move(spellRows));
    if (room) SetArmySizeText(QString("[%1/%2]").arg(space).arg(capacity));
}

void ArmyFrameSubViewModel::OnRecruitButtonClicked() {
    _needs.Recruiting.IfBarracksAreOpen(this, [this, here = _needs.Navigator.Here()] {
        if (here.IsLeft()) return;
        const bool isInCity = _needs.GameState.CurrentState() == GameState::EmpireCityView;
        _needs.BarracksExitIntent.Fire(isInCity ? BarracksExitIntent::StrongholdWarAttackScreen
                                                : BarracksExitIntent::MappingMatchmakingScreen);
        _needs.Navigator.Open("Barracks");
    });
}

} // namespace Palvo

#include "moc_ArmyFrameSubViewModel.cpp"
