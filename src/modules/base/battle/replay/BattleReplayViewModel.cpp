#include "modules/base/battle/replay/BattleReplayViewModel.h"

#include "api/records/army/Battle.h"
#include "api/records/base/BaseInfo.h"
#include "battle/BattleInput.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/battle/EnemyResources.h"
#include "modules/base/battle/IBattleHandler.h"
#include "screens/Travel.h"
#include "screens/army/ArmySignals.h"
#include "stores/base/IBattleReplayProvider.h"

namespace Palvo {
namespace {

// The spells that were cast, in the order of the deploy bar.
OrderedMap<SpellTypeEnum, int32_t> CountSpells(const std::vector<Battle::BattleSpellEntry>& entries) {
    OrderedMap<SpellTypeEnum, int32_t> counts;
    for (const SpellTypeEnum type :
         {SpellTypeEnum::FreezeSpell, SpellTypeEnum::HealSpell, SpellTypeEnum::FireballSpell,
          SpellTypeEnum::RageSpell, SpellTypeEnum::MegaFreezeSpell, SpellTypeEnum::MegaHealSpell}) {
        int32_t count = 0;
        for (const Battle::BattleSpellEntry& entry : entries) count += entry.SpellType == type;
        if (count) counts.Add(type, count);
    }
    return counts;
}

// What the stores held, and what lay in the buildings that make it.
int32_t AvailableOf(const Battle::BattleInput& input, const Resource& resource) {
    int32_t available = resource.ResourceValue;
    for (const Battle::BattleBuildingEntry& entry : input.BattleBuildingEntries)
        if (const auto& reserve = entry.LootableResourceReserve;
            reserve && reserve->ResourceType == resource.ResourceType)
            available += reserve->ResourceValue;
    return available;
}

} // namespace

BattleReplayViewModel::BattleReplayViewModel(Lazy<IBattleHandler> battleHandler,
                                             Lazy<IBattleReplayProvider> replays, Travel& travel,
                                             BattleReplayBackIntentSignal& backIntentSignal,
                                             ICountLerpController& countLerpController,
                                             OnBattleItemTypeSelectedSignal& selected,
                                             EnemyResources& enemyResources)
    : BattleHudViewModel(countLerpController, selected), _battleHandler(std::move(battleHandler)),
      _replays(std::move(replays)), _travel(travel), _enemyResources(enemyResources),
      _attackerResources(MakeOwned<ResourceCellsSubViewModel>(countLerpController)),
      _defenderResources(MakeOwned<ResourceCellsSubViewModel>(countLerpController)) {
    SetAttackerResources(_attackerResources.get());
    SetDefenderResources(_defenderResources.get());
    backIntentSignal.Subscribe(this, [this](BattleReplayBackIntent intent) { _backIntent = intent; });
}

void BattleReplayViewModel::Setup(const BattleRetrieve& replay, const Battle::BattleInput& input,
                                  bool isStrongholdWar) {
    SetTotalBattleTime(input.TimeToSurrender.value_or(replay.BattleDuration));
    SetCurrentBattleTime(0);
    SetCurrentBuildings(GetTotalBuildings());
    _attackerResources->Clear();
    _defenderResources->Clear();
    std::vector<Resource> available = input.AvailableResources;
    for (Resource& resource : available) {
        resource.ResourceValue = AvailableOf(input, resource);
        const auto type = ItemTypeEnum(resource.ResourceType);
        _defenderResources->Set(type, resource.ResourceValue, resource.ResourceValue);
        _attackerResources->Set(type, resource.ResourceValue, 0);
    }
    _enemyResources.Setup(std::move(available));
    _attackerResources->SetUsername(QString::fromStdString(replay.AttackerUsername));
    _defenderResources->SetUsername(QString::fromStdString(replay.DefenderUsername));
    SetIsStrongholdWarReplay(isStrongholdWar);
    Deploy().Set(replay.FullPlayerArmy, replay.FullPlayerSpells.IsEmpty()
                                            ? CountSpells(input.SpellsAddedDuringBattle)
                                            : replay.FullPlayerSpells);
    Deploy().GetPreparedSummoningTree()->SetIsActive(true);
    Deploy().SetSummoningTreeButtonActive(isStrongholdWar && !input.SummoningTreesAddedDuringBattle.empty());
}

void BattleReplayViewModel::SetIsPaused(const bool& value) {
    if (value == _valueIsPaused) return;
    _valueIsPaused = value;
    OnPropertyChanged("IsPaused");
    ApplyTimeScale();
}

void BattleReplayViewModel::SetIsDoubleSpeed(const bool& value) {
    if (value == _valueIsDoubleSpeed) return;
    _valueIsDoubleSpeed = value;
    OnPropertyChanged("IsDoubleSpeed");
    ApplyTimeScale();
}

void BattleReplayViewModel::ApplyTimeScale() {
    const float scale = _valueIsPaused ? 0 : _valueIsDoubleSpeed ? 2 : 1;
    _battleHandler->SetBattleTimeScale(scale);
}

void BattleReplayViewModel::SetCurrentBattleTime(const float& value) {
    if (value == _valueCurrentBattleTime) return;
    _valueCurrentBattleTime = value;
    OnPropertyChanged("CurrentBattleTime");
    OnPropertyChanged("BattleTimePercentage");
}

float BattleReplayViewModel::GetBattleTimePercentage() const {
    return GetTotalBattleTime() == 0 ? 0 : _valueCurrentBattleTime / GetTotalBattleTime();
}

void BattleReplayViewModel::ShowLoot(ItemTypeEnum resourceType, int taken) {
    ResourceCellViewModel* left = _defenderResources->Find(resourceType);
    if (!left) return;
    left->SetQuantity(left->GetResourceMax() - taken);
    _attackerResources->Find(resourceType)->SetQuantity(taken);
}

void BattleReplayViewModel::OnPauseButtonPressed() {
    SetIsPaused(!GetIsPaused());
    if (GetIsPaused()) AttributionEvents::Log("BattleReplay.Paused");
}

void BattleReplayViewModel::OnSpeedButtonPressed() {
    SetIsDoubleSpeed(!GetIsDoubleSpeed());
    AttributionEvents::Log(GetIsDoubleSpeed() ? "BattleReplay.DoubleSpeed" : "BattleReplay.NormalSpeed");
}

void BattleReplayViewModel::OnBackButtonPressed() {
    SetIsPaused(false);
    SetIsDoubleSpeed(false);
    _battleHandler->DeinitializeBattle();
    _replays->Deinitialize();
    AttributionEvents::Log("BattleReplay.Left");
    switch (_backIntent) {
    case BattleReplayBackIntent::EmpireStrongholdWar:
        return _travel.ToStrongholdWar(StrongholdWarEntryIntent::BattleReplays);
    case BattleReplayBackIntent::BaseInbox:
        return void(_travel.ToOwnBase(EntryIntentEnum::Inbox, MapEntryIntentEnum::GoToInbox));
    default:
        return _travel.ToMap(MapEntryIntentEnum::GoToInbox);
    }
}

} // namespace Palvo

#include "moc_BattleReplayViewModel.cpp"
