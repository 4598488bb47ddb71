#include "screens/army/BarracksViewModel.h"

#include "api/records/army/Army.h"
#include "api/records/base/BaseInfo.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/ITutorialService.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "screens/army/Armory.h"
#include "screens/speed_up/ISpeedUpService.h"
#include "stores/Lists.h"
#include "stores/PaidCommand.h"
#include "stores/army/IArmyProvider.h"
#include "stores/inventory/RuneConversion.h"
#include "ui/ErrorNotices.h"
#include "ui/TutorialArrow.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float LeastCapacity = 10;

// The fallen army, if there is one to recruit.
const ArmyFormationItem* FallenArmyOf(const Ref<ArmyFormationsRetrieve>& formations) {
    if (!formations) return nullptr;
    return FindBy(formations->ArmyFormations, &ArmyFormationItem::FormationType,
                  ArmyFormationEnum::LastFallenArmy);
}

QString GeneralNumber(float value) { return QString::number(double(value), 'g', 7); }

} // namespace

BarracksViewModel::BarracksViewModel(const Needs& needs)
    : NewCardsViewModel(needs.NewCards), _valueBarracksRecruitingQueueViewModel(&needs.Queue), _needs(needs),
      _tutorial(needs.NewCards.TutorialService), _armyProvider(needs.NewCards.ArmyProvider),
      _runeArrow(MakeTutorialArrow(needs.AlertIcons)), _exitArrow(needs.AlertIcons.Create({})) {
    SetRuneRecruitButtonAlertIcon(_runeArrow.get());
    SetBarracksExitButtonAlertIcon(_exitArrow.get());
    needs.Services.Armory.OnChanged.Subscribe(this, [this] {
        if (GetIsKnown()) return RefreshEntries();
        Initialize();
        if (GetIsKnown() && _needs.Services.Navigator.IsOn("Barracks")) CheckNewCards();
    });
    needs.BarracksExitIntentSignal.Subscribe(this,
                                             [this](ExitIntent intent) { SetCurrentExitIntent(intent); });
    needs.GameState.Subscribe(this, [this](GameState module) {
        if (module == GameState::BaseView) SetCurrentExitIntent(ExitIntent::BaseviewDefault);
    });
    Initialize();
}

void BarracksViewModel::Initialize() {
    if (!_needs.Services.Armory.IsKnown()) return; // none would be there
    SetIsKnown(true);
    GatherNewCards();
    SetupRecruitTab();
    SetupSpells();
    RefreshEntries();
    _needs.Queue.SetupLastWaitTime();
}

void BarracksViewModel::Leave() {
    StopShowingCards();
    SetIsFallenTroopsPopupVisible(false);
}

// Recruits

void BarracksViewModel::SetupRecruitTab() {
    const Armory& armory = _needs.Services.Armory;
    const std::vector<TroopTypeEnum> troops = armory.RecruitableTroops();
    if (!std::ranges::equal(troops, RecruitListEntries(), {}, {}, &RecruitListEntryViewModel::Troop)) {
        OwnedRows<RecruitListEntryViewModel>::List entries;
        for (const TroopTypeEnum troop : troops)
            entries.push_back(MakeOwned<RecruitListEntryViewModel>(troop, _needs.Services));
        RecruitListEntries().Set(std::move(entries));
    }
    for (const auto& entry : RecruitListEntries())
        entry->SetAvailable(armory.LevelOf(entry->Troop()) > 0 && !IsNew(ItemTypeEnum(entry->Troop())));
}

void BarracksViewModel::SetupSpells() {
    const SpellStatsTable& spells = _needs.Services.Armory.SpellStats();
    if (SpellRecruitListEntries().Count() != spells.Count()) {
        OwnedRows<SpellRecruitListEntryViewModel>::List entries;
        for (const auto& [spell, levels] : spells)
            entries.push_back(MakeOwned<SpellRecruitListEntryViewModel>(spell, _needs.Services));
        SpellRecruitListEntries().Set(std::move(entries));
    }
    for (const auto& entry : SpellRecruitListEntries()) {
        const int count = _needs.Services.Armory.CountOf(InventoryItemTypeEnum(entry->Spell()));
        entry->SetAvailable(count > 0 && !IsNew(ItemTypeEnum(entry->Spell())));
    }
    ShowEquippedSpells(EquippedSpells());
}

void BarracksViewModel::RefreshEntries() {
    for (const auto& entry : RecruitListEntries()) entry->Refresh(RoomLeft());
    for (const auto& entry : SpellRecruitListEntries()) entry->Refresh(RoomLeft());
    for (const auto& entry : EquippedSpellEntries()) entry->Refresh();
}

void BarracksViewModel::MakeAvailable(ItemTypeEnum card) {
    for (const auto& entry : RecruitListEntries())
        if (entry->Troop() == TroopTypeEnum(card)) entry->SetAvailable(true);
    for (const auto& entry : SpellRecruitListEntries())
        if (entry->Spell() == SpellTypeEnum(card)) entry->SetAvailable(true);
}

// The army

void BarracksViewModel::SetArmySize(const float& value) {
    if (GetArmySize() == value) return;
    _valueArmySize = value;
    OnPropertyChanged("ArmySize");
    SetupArmyStrings();
}

void BarracksViewModel::SetArmyCapacity(const float& value) {
    const float capacity = std::max(value, LeastCapacity);
    if (GetArmyCapacity() == capacity) return;
    _valueArmyCapacity = capacity;
    OnPropertyChanged("ArmyCapacity");
    SetupArmyStrings();
}

void BarracksViewModel::SetupArmyStrings() {
    SetArmyBarText(GeneralNumber(GetArmySize()) + "/" + GeneralNumber(GetArmyCapacity()));
    SetArmyTabText("ARMY [" + GetArmyBarText() + "]");
    RefreshEntries();
}

BarracksViewModel::TroopCounts BarracksViewModel::CountArmy() const {
    TroopCounts counts;
    for (const auto& entry : _rowsArmyListEntries) counts.Set(entry->Troop(), entry->GetSoldierAmount());
    return counts;
}

// Kinds that stay keep their places.
void BarracksViewModel::ShowArmy(const TroopCounts& counts) {
    const TroopCounts shown = CountArmy();
    const auto isSame = [](const auto& a, const auto& b) { return a.first == b.first; };
    if (!std::ranges::equal(shown, counts, isSame)) {
        OwnedRows<ArmyListEntryViewModel>::List entries;
        for (const auto& [troop, count] : counts)
            entries.push_back(MakeOwned<ArmyListEntryViewModel>(troop, _needs.Services, _tutorial));
        ArmyListEntries().Set(std::move(entries));
    }
    for (const auto& entry : ArmyListEntries()) entry->SetSoldierAmount(counts.At(entry->Troop()));
}

void BarracksViewModel::SetArmy(const std::vector<Ref<BarrackUnit>>& units) {
    SetIsArmyKnown(true);
    TroopCounts counts = CountArmy();
    for (auto& [troop, count] : counts) count = 0;
    for (const Ref<BarrackUnit>& unit : units) ++counts[unit->UnitType];
    TroopCounts present;
    for (const auto& [troop, count] : counts)
        if (count > 0) present.Set(troop, count);
    ShowArmy(present);
}

void BarracksViewModel::AddToArmy(const std::vector<Ref<BarrackUnit>>& units) {
    TroopCounts counts = CountArmy();
    for (const Ref<BarrackUnit>& unit : units) ++counts[unit->UnitType];
    ShowArmy(counts);
}

void BarracksViewModel::RemoveFromArmy(TroopTypeEnum troop) {
    TroopCounts counts = CountArmy();
    if (int* count = counts.Find(troop); count && --*count <= 0) counts.Remove(troop);
    ShowArmy(counts);
}

// Spells

std::vector<SpellTypeEnum> BarracksViewModel::EquippedSpells() const {
    std::vector<SpellTypeEnum> spells;
    for (const auto& entry : _rowsEquippedSpellEntries) spells.push_back(entry->Spell());
    return spells;
}

void BarracksViewModel::ShowEquippedSpells(const std::vector<SpellTypeEnum>& spells) {
    for (const auto& entry : SpellRecruitListEntries())
        entry->SetIsEquipped(std::ranges::count(spells, entry->Spell()) > 0);
    if (EquippedSpells() == spells) return;
    OwnedRows<EquippedSpellEntryViewModel>::List entries;
    for (const SpellTypeEnum spell : spells)
        entries.push_back(MakeOwned<EquippedSpellEntryViewModel>(spell, _needs.Services));
    EquippedSpellEntries().Set(std::move(entries));
}

void BarracksViewModel::EquipSpell(SpellTypeEnum spell) {
    std::vector<SpellTypeEnum> spells = EquippedSpells();
    if (!std::ranges::count(spells, spell)) spells.push_back(spell);
    ShowEquippedSpells(spells);
}

void BarracksViewModel::UnequipSpell(SpellTypeEnum spell) {
    std::vector<SpellTypeEnum> spells = EquippedSpells();
    std::erase(spells, spell);
    ShowEquippedSpells(spells);
}

void BarracksViewModel::RefreshSpells() { ShowEquippedSpells(_needs.Services.Armory.EquippedSpells()); }

// The queue

void BarracksViewModel::Tick() {
    if (!_needs.Services.Navigator.IsOn("Barracks") && !_tutorial.IsInTutorial()) return;
    const DateTime end = _needs.Queue.LastWaitTime();
    const bool isTraining = _needs.Queue.GetTroopCount() > 0 && end >= PalvoTime::UtcNow();
    // While the server has not told the end, the last price stands. The first recruits have none yet.
    const bool isKnown = isTraining && end != DateTime::MaxValue();
    const bool isFree = _tutorial.IsInTutorial(); // a timer finishes them, and no runes
    if (isKnown) SetRuneCost(isFree ? 0 : RuneConversion::ConvertToRunes(end));
    _hasPrice = isTraining && (_hasPrice || isKnown);
    SetShouldShowRuneButton(_hasPrice && !_isSpeedingUp);
}

void BarracksViewModel::OnSpeedUpButtonClicked() {
    if (!_tutorial.IsInTutorial()) return _needs.Services.Navigator.Open("ApplySpeedUpTimer");
    _isSpeedingUp = true;
    _armyProvider.GetRecruitingBarrackUnits()
        .Then(this,
              [this](const IArmyProvider::BarrackUnits& units) {
                  AddToArmy(units);
                  _needs.Queue.SetUnits({});
              })
        .Catch(this, [](const std::exception&) {})
        .Then(this,
              [this] {
                  return _needs.SpeedUpService->SpeedUpRecruitment(
                      false, InventoryItemTypeEnum::SpeedupTimerUncommon);
              })
        .Finally(this, [this] { _isSpeedingUp = false; })
        .Catch(this, [this](const std::exception& error) {
            Log::Exception(error, "BarracksViewModel.OnSpeedUpButtonClicked() - Failed!");
            _needs.Services.Notices.Show("Barracks.SpeedUpFailed",
                                         "Nothing speeds them up now, but they will be ready soon!");
        });
}

// The fallen army

void BarracksViewModel::ArmyTabPressed() {
    if (!GetIsGuided()) SetActiveTabIndex(1);
}

void BarracksViewModel::FormationsTabPressed() {
    if (GetIsGuided()) return;
    ShowFallenArmy(nullptr);
    SetActiveTabIndex(2);
    SetIsAskingForFallenArmy(true);
    SetIsFallenArmyKnown(true);
    _formations.Renew();
    _armyProvider.GetFormations()
        .Finally(&_formations, [this] { SetIsAskingForFallenArmy(false); })
        .Then(&_formations,
              [this](const Ref<ArmyFormationsRetrieve>& formations) {
                  ShowFallenArmy(FallenArmyOf(formations));
              })
        .Catch(&_formations, [this](const std::exception& error) {
            SetIsFallenArmyKnown(false);
            Log::Exception(error, "BarracksViewModel.FormationsTabPressed failed to get formations");
        });
}

void BarracksViewModel::ShowFallenArmy(const ArmyFormationItem* fallen) {
    QVariantList troops;
    if (fallen)
        for (const auto& [troop, count] : fallen->Troops)
            if (count > 0) troops.append(QVariantMap{{"type", int(troop)}, {"count", count}});
    const bool isThere = !troops.isEmpty();
    SetFallenTroops(troops);
    SetRecruitFallenTroopsCost(
        isThere && !fallen->ResourceCost.empty() ? fallen->ResourceCost.front().ResourceValue : 0);
    SetCanAffordFormation(
        _needs.Services.Armory.CanAfford(ResourceItemTypeEnum::Gold, GetRecruitFallenTroopsCost()));
    SetFallenArmyRecruitable(isThere && fallen->IsRecruitable);
    SetHasFallenArmy(isThere);
}

void BarracksViewModel::OnRecruitLastArmyPressed() {
    if (!GetHasFallenArmy())
        return _needs.Services.Notices.Show("Barracks.Formation.NoFallenTroops",
                                            "You have no fallen troops!");
    if (!GetFallenArmyRecruitable())
        return _needs.Services.Notices.Show("Barracks.Formation.FallenTroopsNotRecruitable",
                                            "You've already recruited your fallen troops!");
    _needs.Services.IfBarracksAreOpen(this, [this, here = _needs.Services.Navigator.Here()] {
        if (!here.IsLeft()) SetIsFallenTroopsPopupVisible(true);
    });
}

void BarracksViewModel::OnRecruitFallenTroopsButtonPressed() {
    if (!_needs.Services.Armory.CanAfford(ResourceItemTypeEnum::Gold, GetRecruitFallenTroopsCost()))
        return _needs.Services.Notices.Show("Barracks.Formation.CannotAffordFormation",
                                            "You cannot afford to recruit your fallen troops!");
    // They take the space of their level, and the price of the army as a whole.
    std::vector<TroopUnit> recruits;
    float space = 0;
    for (const QVariant& troop : GetFallenTroops()) {
        const auto type = TroopTypeEnum(troop.toMap()["type"].toInt());
        TroopUnit unit;
        if (const TroopUnit* stats = _needs.Services.Armory.StatsOf(type)) unit = *stats;
        unit.TroopType = type;
        unit.BarracksCost.clear();
        recruits.insert(recruits.end(), size_t(troop.toMap()["count"].toInt()), unit);
        space += float(unit.ArmySpace * troop.toMap()["count"].toInt());
    }
    if (recruits.empty() || !GetFallenArmyRecruitable()) return;
    if (space > RoomLeft())
        return _needs.Services.Notices.Show(
            TextWithArgs("BattleUnitRecruitListEntryView.ArmySpace",
                         {"Your fallen army", GeneralNumber(space).toStdString()}),
            "Upgrade Barracks to increase army size!");
    recruits.front().BarracksCost = {{ResourceItemTypeEnum::Gold, GetRecruitFallenTroopsCost()}};
    SetIsFallenTroopsPopupVisible(false);
    SetFallenArmyRecruitable(false);
    _needs.Services.Handler->RecruitFormation(recruits);
}

// The way out

void BarracksViewModel::OnExitButtonPressed() {
    switch (GetCurrentExitIntent()) {
    case ExitIntent::MappingMatchmakingScreen:
        return _needs.Travel.ToMap(MapEntryIntentEnum::GoToMatchmakingMenu);
    case ExitIntent::StrongholdWarAttackScreen:
        return _needs.Travel.ToStrongholdWar(StrongholdWarEntryIntent::AttackPopup);
    default:
        if (_needs.GameState.CurrentState() == GameState::BaseView)
            return _needs.Services.Navigator.Open(_lastBaseScreen);
        return void(_needs.Travel.ToOwnBase());
    }
}

} // namespace Palvo

#include "moc_BarracksViewModel.cpp"
