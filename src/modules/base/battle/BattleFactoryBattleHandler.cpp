#include "modules/base/battle/BattleFactoryBattleHandler.h"

#include "api/records/base/BaseInfo.h"
#include "battle/BattleFactory.h"
#include "core/Errors.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/contracts/InputEvents.h"
#include "foundation/PalvoTime.h"
#include "modules/base/battle/EnemyResources.h"
#include "modules/base/battle/IBattleViews.h"
#include "modules/base/battle/Loot.h"
#include "modules/base/battle/SimpleBattlePositioner.h"
#include "modules/base/battle/hud/BattleHudViewModel.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/battle/hud/VictoryViewModel.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "stores/base/IBaseProvider.h"

#include <algorithm>
#include <chrono>
#include <thread>

namespace Palvo {

using namespace Battle;

namespace {

constexpr float OneStepOfBattle = 1 / 60.0f;

// A part of a frame that fails is logged: the battle goes on.
template <class Work> void Guard(const char* name, const Work& work) {
    try {
        work();
    } catch (const std::exception& error) {
        Log::Exception(error, name);
    }
}

} // namespace

BattleFactoryBattleHandler::BattleFactoryBattleHandler(const Needs& needs) : _needs(needs) {
    needs.Input.Quitting.Subscribe(this, [this] { GiveUpAtOnce(); });
}

Promise<> BattleFactoryBattleHandler::InitializeBattle() {
    const Ref<BaseInfo> info = _needs.BaseProvider.LoadedBaseInfo();
    const auto kind = std::find_if(_needs.Kinds.begin(), _needs.Kinds.end(), [&info](IBattleKind* one) {
        return info && one->IsFor(info->EntryIntent);
    });
    if (kind != _needs.Kinds.end()) return InitializeBattle(**kind);
    DeinitializeBattle();
    return Promise<>::Rejected(Error("No LoadedBaseInfo in base provider! Cannot start battle"));
}

Promise<> BattleFactoryBattleHandler::InitializeBattle(IBattleKind& kind) {
    DeinitializeBattle();
    _needs.Victory.ResetView();
    _kind = &kind;
    const Promise<> start =
        _kind->CreateBattleInput().Then(&_life, [this](const BattleInput& input) { Begin(input); });
    start.Catch(&_life, [this](const std::exception_ptr& error) {
        Log::Exception(error, "SimpleBattleHandler.Initialize() - Battle Creation Failed");
        DeinitializeBattle();
    });
    return start;
}

void BattleFactoryBattleHandler::Begin(const BattleInput& input) {
    _run = std::make_shared<BattleRun>(BattleFactory::CreateBattle(input, PalvoTime::UtcNow(), &_worker));
    _snapshot = _run->Battle().Snapshot();
    if (BattleHudViewModel* hud = _kind->Hud()) {
        const auto& buildings = _run->Battle().BattleBuildings();
        const auto present = std::count_if(buildings.begin(), buildings.end(), [](const auto& one) {
            return one->BuildingType != BattleBuildingTargetType::Wall;
        });
        hud->SetTotalBuildings(int(present) + _kind->BuildingsLostBefore());
        _standingBuildings = -1;
        UpdateBuildings(*hud);
    }
    _needs.Positioner.Setup();
    Show(true);
    _isActive = true;
}

void BattleFactoryBattleHandler::DeinitializeBattle() {
    _life.Renew();
    _isActive = _wantsToSurrender = false;
    _nextBattleTickDeltaTime = 0;
    _attacks.clear();
    _firstTargets.clear();
    _needs.Stars.ResetView();
    if (_kind) std::exchange(_kind, nullptr)->EndBattle();
    if (!_run) return;
    _needs.Views.End();
    _snapshot.reset();
    _run.reset(); // a step that still runs keeps what it needs
}

// The player quits the game in the middle of a battle.
void BattleFactoryBattleHandler::GiveUpAtOnce() {
    if (!_isActive || !_kind->IsAtStake()) return;
    const auto waitUntil = std::chrono::steady_clock::now() + std::chrono::seconds(1);
    while (!_run->IsFree() && std::chrono::steady_clock::now() < waitUntil) std::this_thread::yield();
    if (!_run->IsFree()) return;
    IBattle& battle = _run->Battle();
    if (battle.BattleState() == BattleState::InProgress) // else its end keeps the time that it has
        battle.SurrenderAtTime(battle.CurBattleTime() + OneStepOfBattle);
    while (battle.BattleState() == BattleState::InProgress) battle.Tick(OneStepOfBattle);
    FinishBattle();
}

void BattleFactoryBattleHandler::SurrenderBattle() { _wantsToSurrender = _isActive; }

void BattleFactoryBattleHandler::Tick() {
    if (!_run) return;
    const float deltaTime = _needs.Time.DeltaTime() * _battleTimeScale;
    if (_isActive) _nextBattleTickDeltaTime += deltaTime;
    if (_run->IsFree()) {
        TakeNews();
        Guard("SimpleBattleHandler.Tick() - UITick() Issue", [this] { UpdateHud(); });
        if (_isActive) {
            IBattle& battle = _run->Battle();
            const bool maySurrender =
                battle.BattleState() == BattleState::InProgress && !battle.TimeToSurrender();
            if (std::exchange(_wantsToSurrender, false) && maySurrender)
                // Later than now, also in a frame without elapsed time: the server gives up in the same step.
                battle.SurrenderAtTime(battle.CurBattleTime() +
                                       std::max(_needs.Time.DeltaTime(), OneStepOfBattle));
            else
                Guard("SimpleBattleHandler.Tick()", [this, &battle] { _kind->BeforeStep(battle); });
            if (battle.BattleState() != BattleState::InProgress)
                FinishBattle();
            else if (_nextBattleTickDeltaTime > 0)
                _run->Tick(_worker, std::exchange(_nextBattleTickDeltaTime, 0));
        }
    }
    if (_run) Show(false);
}

void BattleFactoryBattleHandler::TakeNews() {
    BattleRun::News news = _run->TakeNews();
    if (news.Error) Log::Exception(news.Error, "Battle.Tick() Issue!");
    _attacks.insert(_attacks.end(), news.Attacks.begin(), news.Attacks.end());
    _firstTargets.insert(_firstTargets.end(), news.FirstTargets.begin(), news.FirstTargets.end());
    if (_kind->HasStars())
        for (const int star : news.Stars) _needs.Stars.AddStar(star);
    _snapshot = _run->Battle().Snapshot();
}

void BattleFactoryBattleHandler::UpdateHud() {
    BattleHudViewModel* hud = _kind->Hud();
    if (!hud) return;
    const IBattle& battle = _run->Battle();
    hud->ShowTime(battle.CurBattleTime(), battle.MaxBattleTime());
    const OrderedMap<ItemTypeEnum, int32_t> loot = TakenLoot(battle);
    for (const auto& [type, taken] : loot) hud->ShowLoot(type, taken);
    _needs.EnemyResources.SetTaken(loot);
    UpdateBuildings(*hud);
}

void BattleFactoryBattleHandler::UpdateBuildings(BattleHudViewModel& hud) {
    const auto& buildings = _run->Battle().BattleBuildings();
    const auto standing = int(std::count_if(buildings.begin(), buildings.end(), [](const auto& building) {
        return building->IsAlive() && building->BuildingType != BattleBuildingTargetType::Wall;
    }));
    if (standing == _standingBuildings) return;
    _standingBuildings = standing;
    hud.SetCurrentBuildings(standing);
}

void BattleFactoryBattleHandler::Show(bool isFirst) {
    const float deltaTime = _needs.Time.DeltaTime();
    _needs.Positioner.Follow(*_snapshot, deltaTime);
    const BattleFrame frame{*_snapshot,       _attacks,     _needs.Positioner, deltaTime * _battleTimeScale,
                            _battleTimeScale, _firstTargets};
    Guard("SimpleBattleHandler.Tick() - Views failed!",
          [&] { isFirst ? _needs.Views.Begin(frame) : _needs.Views.Show(frame); });
    _attacks.clear();
    _firstTargets.clear();
}

void BattleFactoryBattleHandler::FinishBattle() {
    _isActive = false;
    const auto result = _kind->FinishBattle(_run->Battle());
    result.Then(&_life, [this](const std::optional<BattleResult>& shown) {
        if (!shown) return DeinitializeBattle();
        _needs.Timers.Until(&_life, [this] { return _needs.Stars.StarsToFinishMoving() == 0; })
            .Then(&_life, [this, shown] { ShowResult(*shown); });
    });
}

void BattleFactoryBattleHandler::ShowResult(const BattleResult& result) {
    DeinitializeBattle();
    _needs.Stars.Light(result.StarCount());
    _needs.Victory.Show(result);
    _needs.States.Fire(BaseViewState::Victory);
}

} // namespace Palvo
