#pragma once

#include "core/Owner.h"
#include "modules/base/battle/IBattleKind.h"

#include <vector>

namespace Palvo {

class BattleReplayViewModel;
class BattleStarsViewModel;
class FightCamera;
class IBaseProvider;
class IBattleReplayProvider;
class IBattleViews;
class IStrongholdWarAttackResults;
class PromiseTimerRunner;
class Travel;

// A battle that was fought before: everything is known, and nothing is at stake.
class ReplayBattle final : public IBattleKind, private Owner {
public:
    ReplayBattle(IBattleReplayProvider& replays, BattleReplayViewModel& hud, BattleStarsViewModel& stars,
                 IBattleViews& views, FightCamera& camera, IBaseProvider& baseProvider,
                 PromiseTimerRunner& timers, IStrongholdWarAttackResults& warResults, Travel& travel)
        : _replays(replays), _hud(hud), _stars(stars), _views(views), _camera(camera),
          _baseProvider(baseProvider), _timers(timers), _warResults(warResults), _travel(travel) {}

    bool IsFor(EntryIntentEnum entryIntent) override;
    Promise<Battle::BattleInput> CreateBattleInput() override;
    BattleHudViewModel* Hud() override;
    bool HasStars() override { return !IsStrongholdWar(); }
    void BeforeStep(Battle::IBattle& battle) override;
    Promise<std::optional<BattleResult>> FinishBattle(Battle::IBattle& battle) override;
    void EndBattle() override;

private:
    bool IsStrongholdWar() const;
    void ShowWhatComes(float curBattleTime);

    IBattleReplayProvider& _replays;
    BattleReplayViewModel& _hud;
    BattleStarsViewModel& _stars;
    IBattleViews& _views;
    FightCamera& _camera;
    IBaseProvider& _baseProvider;
    PromiseTimerRunner& _timers;
    IStrongholdWarAttackResults& _warResults;
    Travel& _travel;

    // That have not been shown yet.
    std::vector<Battle::BattleSpellEntry> _spells;
    std::vector<Battle::BattleSummoningTreeEntry> _summoningTrees;
    Battle::AttackerSpells _spellFigures;
    OrderedMap<BattleOutcome, int32_t> _crowns;
    size_t _shownUnits = 0;
    Scope _end; // what waits after the battle
};

} // namespace Palvo
