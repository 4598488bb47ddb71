#include "modules/base/battle/attack/Deployment.h"

#include "battle/BattleFactory.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "core/grid/TileGrid.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/IInput.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/base/battle/IBattleViews.h"
#include "modules/base/battle/attack/BattleViewModel.h"
#include "modules/base/battle/attack/IScoutInfoProvider.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/view/BaseViewCamera.h"
#include "stores/empire/ISummoningTreeService.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

#include <QRandomGenerator>

#include <algorithm>

namespace Palvo {

using namespace Battle;

namespace {

constexpr float DelayBeforeHolding = 0.13f;
constexpr float TimeBetweenTroops = 0.4f;
constexpr float TimeToCast = 0.8f; // in this time, the same kind cannot be cast once more
constexpr float OneStep = 1 / 60.0f;

} // namespace

OrderedMap<TroopTypeEnum, uint32_t> TroopLevelsIn(const std::vector<InventoryItem>& inventory) {
    OrderedMap<TroopTypeEnum, uint32_t> levels;
    for (const InventoryItem& item : inventory)
        levels.Set(TroopTypeEnum(item.ItemType), std::max(item.CurrentLevel, 1u));
    return levels;
}

void Deployment::Begin(IScoutInfoProvider& scoutInfo, const BattleInput& input,
                       OrderedMap<TroopTypeEnum, uint32_t> troopLevels, float delay) {
    End();
    _scoutInfo = &scoutInfo;
    _delay = delay;
    _input = input;
    _spellFigures = input.GetSpellStats();
    _troopLevels = std::move(troopLevels);
    _units.clear();
    _spells.clear();
    _trees.clear();
    _unitsInBattle = _spellsInBattle = _treesInBattle = 0;
    _now = 0;
    _cooldowns = {};
    _lastCasts = {};
    _tree = TreeIsThere;
    _isActive = true;
    _needs.Hud.SetHasPlaced(false);
    _isOutlined = true;
    _needs.PointerDown.Subscribe(&_battle, [this](GridPosition cell) { OnPointerDown(cell); });
    _needs.HoverOver.Subscribe(&_battle, [this](const Grid::Node& node) { OnPointerEnter(node.GridSpot); });
    _needs.PointerUp.Subscribe(&_battle, [this](GridPosition) { OnPointerUp(); });
    // Whoever taps the woods has to learn that troops begin nearer to the base.
    _needs.ClickedOutside.Subscribe(&_battle, [this] {
        if (CanPlaceNow()) _needs.Notices.Show("You cannot place troops here!");
    });
}

void Deployment::End() {
    _battle.Renew();
    _isActive = false;
    LetGo();
}

void Deployment::LetGo() {
    if (_press == Press::Holds || _isActive) _needs.Camera->CanMove = true;
    _press = Press::None;
}

void Deployment::OnPointerDown(GridPosition cell) {
    const bool isOneFinger = _needs.Input.TouchCount() == 1;
    if (_press == Press::Holds || !isOneFinger) return LetGo();
    _cell = cell;
    if (_scoutInfo->BattleItemTypeSelectionType() != SelectedBattleItemTypeEnum::Troop) return;
    _press = Press::Waits;
    _timer = DelayBeforeHolding;
}

void Deployment::OnPointerEnter(GridPosition cell) {
    if (_press == Press::Holds) _cell = cell;
}

void Deployment::OnPointerUp() {
    // A second finger ends the press of the first one, and so does the loss of the focus: neither places.
    const bool hasTapped = FingerRests() && _needs.Input.GetTouch(0).Phase == TouchPhase::Ended;
    const Press press = _press;
    LetGo();
    if (!hasTapped || press == Press::Holds) return;
    switch (_scoutInfo->BattleItemTypeSelectionType()) {
    case SelectedBattleItemTypeEnum::Troop:
        if (press == Press::Waits) PlaceTroop();
        break;
    case SelectedBattleItemTypeEnum::Spell:
        PlaceSpell();
        break;
    case SelectedBattleItemTypeEnum::SummoningTree:
        PlaceSummoningTree();
        break;
    default:
        break;
    }
}

bool Deployment::FingerRests() const {
    return _needs.Input.TouchCount() == 1 && _needs.Input.GetTouch(0).Rests;
}

void Deployment::Tick() {
    if (_press == Press::Waits && !FingerRests()) LetGo(); // it moves the camera
    if (_press == Press::None) return;
    _timer -= _needs.Time.DeltaTime();
    if (_timer > 0) return;
    if (_press == Press::Waits) {
        _timer = DelayBeforeHolding;
        if (!CanPlaceNow() || !IsFree(_cell)) return; // it tries again
        _press = Press::Holds;
        _needs.Camera->CanMove = false;
    }
    _timer = TimeBetweenTroops;
    PlaceTroop();
}

bool Deployment::CanPlaceNow() const {
    const BaseViewCamera& camera = *_needs.Camera;
    return _isActive && !camera.IsPanning && !camera.IsRotating && !camera.IsZooming;
}

// No building may stand on it or beside it. Beyond the border there are none.
bool Deployment::IsFree(GridPosition cell) const {
    for (int32_t x = cell.X - 1; x <= cell.X + 1; ++x)
        for (int32_t y = cell.Y - 1; y <= cell.Y + 1; ++y)
            if (_needs.BaseViewer.TryGetBaseBuildingController({x, y})) return false;
    return true;
}

GridPosition Deployment::RandomCellIn(GridPosition cell) const {
    const auto any = [] {
        return int32_t(QRandomGenerator::global()->bounded(IBattle::TileGridSizeMultiplier));
    };
    const int32_t x = any();
    return cell * IBattle::TileGridSizeMultiplier + GridPosition(x, any());
}

bool Deployment::CheckPlace(const char* refusal) {
    const bool isFree = IsFree(_cell);
    _isOutlined = false;
    if (!isFree) _needs.Notices.Show(refusal);
    return isFree;
}

void Deployment::PlaceTroop() {
    if (!CanPlaceNow()) return;
    const auto troop = TroopTypeEnum(_scoutInfo->SelectedBattleItemType());
    if (_scoutInfo->CurrentTroopCount(troop) < 1) return RefuseMore(troop);
    if (!CheckPlace("You cannot place troops here!")) return;
    const uint32_t* level = _troopLevels.Find(troop);
    BattleUnitEntry& unit = _units.emplace_back();
    unit.TroopType = troop;
    unit.BattleUnitLevel = level ? *level : 1;
    unit.PlacedAt = RandomCellIn(_cell);
    unit.Id = _scoutInfo->DequeueTroopId(troop);
    _needs.Views.ShowDeploymentRing(_cell);
    _needs.Hud.SetHasPlaced(true);
}

void Deployment::PlaceSpell() {
    if (!CanPlaceNow()) return;
    const auto type = SpellTypeEnum(_scoutInfo->SelectedBattleItemType());
    if (_scoutInfo->CurrentSpellCount(type) < 1) return RefuseMore(type);
    const float* lastCast = _lastCasts.Find(type);
    if (lastCast && _now <= *lastCast + TimeToCast) return;
    if (const SpellCooldown* cooldown = _cooldowns.Find(type); cooldown && cooldown->Percentage() < 1)
        return _needs.Notices.Show("SpellOnCooldown", "Spell on cooldown!");
    _lastCasts.Set(type, _now);
    _scoutInfo->DequeueSpellId(type);
    _spells.push_back({type, _now + TimeToCast, RandomCellIn(_cell)});
    const SpellLevelStat* figures = _spellFigures.Find(type);
    _needs.Views.AddSpell(_spells.back(), figures ? *figures : SpellLevelStat());
    AttributionEvents::Log("Battle.Cast" + ToString(type));
}

void Deployment::PlaceSummoningTree() {
    if (!CanPlaceNow()) return;
    if (_tree != TreeIsThere)
        return _needs.Notices.Show("SummoningTree.NoMoreUses", "You can only use the Summoning Stump once!");
    if (!CheckPlace("You cannot place your summoning tree here!")) return;
    _tree = TreeIsAsked;
    RetrievePlayerRequest(_needs.SummoningTree)
        .Then(&_battle,
              [this, place = RandomCellIn(_cell)](const Ref<TroopSummonRequest>& request) {
                  BattleSummoningTreeEntry& tree = _trees.emplace_back();
                  tree.PlacedAt = place;
                  for (const SummonedTroopItem& troop : request->SummonedTroops)
                      tree.SummonedTroops.push_back({troop.TroopType, troop.Level});
                  _tree = TreeIsGone;
                  _needs.Views.AddSummoningTree(place, _now);
                  _needs.Hud.Deploy().GetPreparedSummoningTree()->SetIsActive(false);
                  _needs.Hud.SetHasPlaced(true);
              })
        .Catch(&_battle, [this](const std::exception_ptr&) { _tree = TreeIsThere; });
}

template <class Key> void Deployment::RefuseMore(Key itemType) {
    const std::string name = ToString(itemType);
    GetTextOr(_needs.Texts, this, name, name).Then(this, [this, name](const std::string& shown) {
        _needs.Notices.Show(TextWithArgs("NoMoreUnits", {shown}), "No more " + name + " Units!");
    });
}

void Deployment::HandOver(IBattle& battle) {
    _needs.Views.SetOutlined(_isOutlined);
    // Later than now, so that the same battle played from its record lets it enter in the same step.
    const float soon = battle.CurBattleTime() + std::max({_delay, _needs.Time.DeltaTime(), OneStep});
    while (_unitsInBattle < _units.size()) {
        const size_t i = _unitsInBattle++;
        _units[i].DeployAtTime = soon;
        battle.AddAttackingUnitAtTime(BattleFactory::CreateBattleUnit(battle, _units[i], _input.TroopStats),
                                      soon, i);
    }
    while (_spellsInBattle < _spells.size()) {
        const size_t i = _spellsInBattle++;
        BattleSpellEntry& spell = _spells[i];
        if (spell.DeployAtTime <= battle.CurBattleTime()) spell.DeployAtTime = soon;
        if (auto cast = BattleFactory::CreateSpell(battle, spell, _spellFigures))
            battle.AddSpellAtTime(std::move(cast), spell.DeployAtTime, i);
    }
    while (_treesInBattle < _trees.size()) {
        const size_t i = _treesInBattle++;
        _trees[i].DeployAtTime = soon;
        battle.AddSummoningTreeAtTime(
            BattleFactory::CreateSummoningTree(battle, _trees[i], _input.TroopStats), soon, i);
    }
    _now = battle.CurBattleTime();
    for (const auto& spell : _needs.Hud.Deploy().PreparedSpells()) {
        const auto type = SpellTypeEnum(spell->GetSpellItemType());
        const SpellCooldown& cooldown = _cooldowns.Set(type, battle.GetSpellCooldown(type));
        spell->SetCooldownPercentage(cooldown.Percentage());
    }
}

// What was placed too late to enter is no part of the battle.
void Deployment::AddTo(BattleInput& record) const {
    record.UnitsAddedDuringBattle.assign(_units.begin(), _units.begin() + ptrdiff_t(_unitsInBattle));
    record.SpellsAddedDuringBattle.assign(_spells.begin(), _spells.begin() + ptrdiff_t(_spellsInBattle));
    record.SummoningTreesAddedDuringBattle.assign(_trees.begin(), _trees.begin() + ptrdiff_t(_treesInBattle));
}

} // namespace Palvo
