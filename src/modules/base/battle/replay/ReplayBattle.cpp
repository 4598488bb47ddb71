#include "modules/base/battle/replay/ReplayBattle.h"

#include "battle/IBattle.h"
#include "core/Errors.h"
#include "core/PromiseTimer.h"
#include "modules/base/battle/IBattleViews.h"
#include "modules/base/battle/Loot.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/battle/replay/BattleReplayViewModel.h"
#include "modules/base/battle/replay/FightCamera.h"
#include "screens/Travel.h"
#include "screens/army/ArmySignals.h"
#include "screens/army/IStrongholdWarAttackResults.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBattleReplayProvider.h"

namespace Palvo {

using namespace Battle;

namespace {

// Seconds that they are on their way.
constexpr float SpellFlight = 0.8f;
constexpr float SummoningTreeGrowth = 2;

template <class Entry, class Use> void TakeDue(std::vector<Entry>& entries, float until, const Use& use) {
    std::erase_if(entries, [&](const Entry& entry) {
        if (entry.DeployAtTime > until) return false;
        use(entry);
        return true;
    });
}

} // namespace

bool ReplayBattle::IsFor(EntryIntentEnum entryIntent) {
    return entryIntent == EntryIntentEnum::BattleReplay ||
           entryIntent == EntryIntentEnum::StrongHoldWarsBattleReplay;
}

bool ReplayBattle::IsStrongholdWar() const {
    return _baseProvider.LoadedBaseInfo()->EntryIntent == EntryIntentEnum::StrongHoldWarsBattleReplay;
}

Promise<BattleInput> ReplayBattle::CreateBattleInput() {
    const Ref<const BattleInput> input = _replays.BattleInput();
    if (!input)
        return Promise<BattleInput>::Rejected(Error("Replay has not been initialized! Cannot start battle"));
    _spells = input->SpellsAddedDuringBattle;
    _spellFigures = input->GetSpellStats();
    _summoningTrees =
        IsStrongholdWar() ? input->SummoningTreesAddedDuringBattle : std::vector<BattleSummoningTreeEntry>();
    _crowns = input->DefenderCrownPayouts;
    _shownUnits = 0;
    _camera.Start();
    _stars.SetAttacker(_hud.GetAttackerResources()->GetUsername());
    return Promise<BattleInput>::Resolved(*input);
}

BattleHudViewModel* ReplayBattle::Hud() { return &_hud; }

void ReplayBattle::BeforeStep(IBattle& battle) {
    for (; _shownUnits < battle.AttackingUnits().size(); ++_shownUnits)
        _hud.Deploy().Use(battle.AttackingUnits()[_shownUnits]->TroopType.value_or(TroopTypeEnum::Axeman));
    ShowWhatComes(battle.CurBattleTime());
    _camera.Follow(battle);
}

void ReplayBattle::ShowWhatComes(float curBattleTime) {
    TakeDue(_spells, curBattleTime + SpellFlight, [this](const BattleSpellEntry& spell) {
        _hud.Deploy().Use(spell.SpellType);
        const SpellLevelStat* figures = _spellFigures.Find(spell.SpellType);
        _views.AddSpell(spell, figures ? *figures : SpellLevelStat());
    });
    TakeDue(_summoningTrees, curBattleTime + SummoningTreeGrowth,
            [this](const BattleSummoningTreeEntry& tree) {
                _views.AddSummoningTree(tree.PlacedAt, tree.DeployAtTime);
                _hud.Deploy().GetPreparedSummoningTree()->SetIsActive(false);
            });
}

// The player may press its buttons to the last, and the next battle may be an attack.
void ReplayBattle::EndBattle() {
    _end.Renew();
    _hud.SetIsPaused(false);
    _hud.SetIsDoubleSpeed(false);
}

Promise<std::optional<BattleResult>> ReplayBattle::FinishBattle(IBattle& battle) {
    _hud.SetIsPaused(false);
    _hud.SetIsDoubleSpeed(false);
    _replays.Deinitialize();
    if (IsStrongholdWar()) {
        IStrongholdWarAttackResults::Results results;
        results.TotalTeamDestructionPercentage = battle.DestructionPercentage();
        results.IsReplayShown = true;
        _warResults.SetResults(results);
        return _timers.Wait(&_end, 3).Then(&_end, [this] {
            _travel.ToStrongholdWar(StrongholdWarEntryIntent::BattleReplays);
            return std::optional<BattleResult>();
        });
    }
    BattleResult result;
    result.Outcome = battle.BattleOutcome();
    // The replay is seen from the defender's side.
    result.Status =
        result.Outcome == BattleOutcome::Defeat ? BattleOutcome::ThreeStarVictory : BattleOutcome::Defeat;
    result.ResourcesGained = TakenLoot(battle);
    if (const int32_t* crowns = _crowns.Find(result.Outcome)) result.Crowns = *crowns;
    result.IsReplay = true;
    result.WayBack = [this] { _hud.OnBackButtonPressed(); };
    return Promise<std::optional<BattleResult>>::Resolved(result);
}

} // namespace Palvo
