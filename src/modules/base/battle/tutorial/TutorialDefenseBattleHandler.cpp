#include "modules/base/battle/tutorial/TutorialDefenseBattleHandler.h"

#include "battle/IBattle.h"
#include "modules/base/battle/replay/FightCamera.h"
#include "modules/base/battle/tutorial/StagedBattle.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "ui/contracts/ICountLerpController.h"

namespace Palvo {

using namespace Battle;

namespace {

constexpr float healingTime = 2;

TroopUnit MakeRaider() {
    TroopUnit raider;
    raider.TroopType = TroopTypeEnum::Axeman;
    raider.Hp = 29;
    raider.Range = 1;
    raider.Speed = 4;
    raider.Damage = 16;
    raider.HitSpeed = 1;
    raider.PreferredTarget = PreferredTargetEnum::Defense;
    raider.DamageClassTypes = {DamageClassTypeEnum::Hit};
    raider.DamageDelay = 0.3f;
    raider.RangedUnitMoveFowardChanceModifier = 10;
    raider.TargetDeathExtraWaitTimeMinMilliseconds = 200;
    raider.TargetDeathExtraWaitTimeMaxMilliseconds = 1000;
    return raider;
}

} // namespace

Promise<BattleInput> TutorialDefenseBattleHandler::CreateBattleInput() {
    BattleInput input = StageBattle(_baseViewer);
    input.TroopStats[TroopTypeEnum::Axeman].Add(1, MakeRaider());
    const Cell first = IsFree({40, 40}) ? Cell(40, 40) : Cell(32, 56);
    for (const Cell cell : {first, first + Cell(3, 3)}) {
        BattleUnitEntry& raider = input.UnitsAddedDuringBattle.emplace_back();
        raider.TroopType = TroopTypeEnum::Axeman;
        raider.BattleUnitLevel = 1;
        raider.PlacedAt = cell;
    }
    input.TotalAvailableTroopCount = int32_t(input.UnitsAddedDuringBattle.size());
    _camera.Start();
    return Promise<BattleInput>::Resolved(input);
}

// No building may stand on the cell or beside it.
bool TutorialDefenseBattleHandler::IsFree(GridPosition battleCell) const {
    for (int32_t x = battleCell.X - 1; x <= battleCell.X + 1; ++x)
        for (int32_t y = battleCell.Y - 1; y <= battleCell.Y + 1; ++y)
            if (_baseViewer.TryGetBaseBuildingController(GridPosition(x, y) /
                                                         IBattle::TileGridSizeMultiplier))
                return false;
    return true;
}

void TutorialDefenseBattleHandler::BeforeStep(IBattle& battle) { _camera.Follow(battle); }

Promise<std::optional<BattleResult>> TutorialDefenseBattleHandler::FinishBattle(IBattle& battle) {
    _fought = &battle;
    _healed = {};
    _states.Fire(BaseViewState::TutorialDynamic);
    return _healed;
}

void TutorialDefenseBattleHandler::EndBattle() {
    _raid.Renew();
    _fought = nullptr;
}

Promise<> TutorialDefenseBattleHandler::HealBase() {
    if (!_fought) return Promise<>::Resolved();
    std::vector<float> before;
    for (const auto& building : _fought->BattleBuildings())
        before.push_back(building->CurHealth / building->MaxHealth);
    const auto heal = [this, before = std::move(before)](Decimal share) {
        for (size_t i = 0; i < before.size(); ++i)
            HealthToPercentage(*_fought->BattleBuildings()[i],
                               before[i] + (1 - before[i]) * float(share.ToDouble()));
        _fought->Tick(0); // lets the views know
    };
    return _counter.CountTo(&_raid, heal, Decimal(0), Decimal(1), healingTime).Then(nullptr, [this] {
        _healed.Resolve(std::nullopt);
    });
}

} // namespace Palvo
