#include "screens/army/RecruitListEntryViewModel.h"

#include "api/records/inventory/InventoryItem.h"
#include "core/Log.h"
#include "screens/Navigator.h"
#include "screens/army/Armory.h"
#include "screens/army/ArmySignals.h"
#include "screens/army/BarracksViewModel.h"
#include "screens/army/IBarracksHandler.h"
#include "screens/army/SoldierInfoViewModel.h"
#include "screens/army/TroopNames.h"
#include "stores/army/IArmyProvider.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

namespace Palvo {
namespace {

void RefuseForSpace(RecruitServices& services, const char* key, const std::string& complaint,
                    const QString& name, int space) {
    const std::vector<std::string> args = {name.toStdString(), std::to_string(space)};
    services.Notices.Show(TextWithArgs(key, args),
                          complaint + " " + args[0] + " requires " + args[1] + " army space");
}

std::string Numbered(const char* key, int number) { return key + std::to_string(number); }

} // namespace

void RecruitServices::IfBarracksAreOpen(Owner* owner, std::function<void()> recruit) {
    ArmyProvider.GetActiveBarrackCount().Then(owner, [this, owner, recruit](uint32_t count) {
        if (count > 0) return recruit();
        Notices.Show("CannotRecruitUnits", "All barracks upgrading - Cannot Recruit Units", 3.5f);
    });
}

RecruitListEntryViewModel::RecruitListEntryViewModel(TroopTypeEnum troopType, RecruitServices& services)
    : _valueMercenaryType(int(troopType)), _services(services) {
    ShowNameOf(troopType, services.Texts, this, *this, &RecruitListEntryViewModel::SetRecruitName);
}

const TroopUnit* RecruitListEntryViewModel::Stats() const {
    return _services.Armory.StatsOf(Troop(), std::max(1u, _services.Armory.LevelOf(Troop())));
}

void RecruitListEntryViewModel::Refresh(float roomLeft) {
    SetLevel(int(_services.Armory.LevelOf(Troop())));
    const TroopUnit* stats = Stats();
    if (!stats) return SetAvailable(false);
    SetRecruitPrice(stats->BarracksCost.empty() ? 100 : stats->BarracksCost.front().ResourceValue);
    SetArmySpace(stats->ArmySpace);
    SetHasRoom(float(stats->ArmySpace) <= roomLeft);
    SetCanAffordGoldCost(_services.Armory.CanAfford(ResourceItemTypeEnum::Gold, GetRecruitPrice()));
}

void RecruitListEntryViewModel::OnRecruitIconPressed() {
    if (!GetAvailable() || !Stats()) {
        _services.Notices.Show("This troop has not been discovered.");
        return;
    }
    _services.IfBarracksAreOpen(this, [this] { Recruit(); });
}

void RecruitListEntryViewModel::Recruit() {
    const TroopUnit* stats = Stats();
    if (!_services.Armory.CanAfford(ResourceItemTypeEnum::Gold, GetRecruitPrice())) {
        _services.Notices.Show("Not enough gold");
        return;
    }
    if (_services.Barracks->RoomLeft() < float(stats->ArmySpace))
        return RefuseForSpace(_services, "BattleUnitRecruitListEntryView.ArmySpace",
                              "Upgrade Barracks to increase army size!", GetRecruitName(), stats->ArmySpace);
    _services.Handler->RecruitTroop(*stats);
}

void RecruitListEntryViewModel::OnInfoIconPressed() {
    if (const TroopUnit* stats = Stats()) _services.SoldierInfo->OpenPageOf(*stats);
}

SpellRecruitListEntryViewModel::SpellRecruitListEntryViewModel(SpellTypeEnum spellType,
                                                               RecruitServices& services)
    : _valueSpellItemType(int(spellType)), _services(services) {
    GetTextOr(services.Texts, this, Numbered("ItemTypeEnum.", int(spellType)), ToString(spellType))
        .Then(this, [this](const std::string& name) { SetSpellName(QString::fromStdString(name)); });
}

void SpellRecruitListEntryViewModel::Refresh(float roomLeft) {
    SetCount(_services.Armory.CountOf(InventoryItemTypeEnum(Spell())));
    if (const SpellLevelStat* stats = _services.Armory.StatsOf(Spell())) SetArmySpace(int(stats->ArmySpace));
    SetHasRoom(float(GetArmySpace()) <= roomLeft);
}

void SpellRecruitListEntryViewModel::OnEquipIconPressed() {
    if (!GetAvailable())
        return _services.Notices.Show(
            Numbered("SpellRecruitListEntryView.SpellUnavailable.", GetSpellItemType()), "Find more spells!");
    if (GetIsEquipped())
        return _services.Notices.Show("SpellRecruitListEntryView.IsEquipped", "Spell Already Equipped");
    // Without figures no army has room for it.
    const SpellLevelStat* stats = _services.Armory.StatsOf(Spell());
    const uint32_t space = stats ? stats->ArmySpace : uint32_t(_services.Barracks->GetArmyCapacity()) + 1;
    if (_services.Barracks->RoomLeft() < float(space))
        return RefuseForSpace(_services, "SpellRecruitListEntryView.ArmySpace", "Not enough army space!",
                              GetSpellName(), int(space));
    SetIsEquipped(true);
    _services.Handler->EquipSpell(Spell());
    RaiseLogged("SpellRecruitListEntryViewModel.OnEquipIconPressed Failed to invoke OnSpellEquipped",
                OnSpellEquipped);
}

void SpellRecruitListEntryViewModel::OnInfoButtonPressed() {
    _services.ShowSpell.Fire(Spell());
    _services.Navigator.Open("SpellInfo");
}

} // namespace Palvo

#include "moc_RecruitListEntryViewModel.cpp"
