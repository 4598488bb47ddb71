#pragma once

#include "battle/IBattle.h"
#include "engine/render/Camera.h"
#include "modules/base/battle/BattleFrame.h"
#include "modules/base/battle/IBattlePositioner.h"
#include "modules/base/battle/views/BattleViews.h"
#include "modules/base/buildings/tests/BuildingsFixture.h"
#include "modules/base/view/BaseViewCamera.h"
#include "modules/base/view/ClearView.h"
#include "modules/base/view/tests/NoEditing.h"

#include <memory>

namespace Palvo {

// A battle that does what a test says, on a base with real buildings.
struct BattleField : BuildingsFixture, IBattlePositioner {
    struct Troop final : Battle::IBattleUnit {
        void Tick(float) override {}
        void Damage(float, Battle::IBattleEntry*) override {}
        void Heal(float) override {}
    };
    struct House final : Battle::IBattleBuilding {
        void Tick(float) override {}
        void Damage(float, Battle::IBattleEntry*) override {}
        void Heal(float) override {}
    };

    FakeInput Input;
    FakeUiHitTest Ui;
    SceneObject& Rig = World.Add("Rig");
    SceneObject& Eye = Rig.AddChild("Eye");
    std::vector<std::unique_ptr<Troop>> Troops;
    std::vector<std::unique_ptr<House>> Houses;
    Battle::BattleSnapshot Snapshot;
    std::vector<BattleAttack> Attacks;
    std::unique_ptr<BattleViews> Views;

    BattleField() {
        Eye.SetLocalPosition({0, 0, -107});
        Eye.SetLocalRotation(QQuaternion::fromEulerAngles(40, 0, 0));
        Services.Bind<IInput>().ToInstance(Input);
        Services.Bind<IUiHitTest>().ToInstance(Ui);
        Services.Bind<Camera>().ToInstance(Eye.Add<Camera>(Visuals));
        Services.Bind<BaseViewCamera>().ToMethod<BaseViewCamera>(AddedTo<BaseViewCamera>(Rig));
        Services.Resolve<BaseViewCamera>().ResetCamera();
        Services.Bind<IEditingBase>().To<NoEditing>().StandIn();
        Services.Bind<ClearView>().ToMethod<ClearView>(AddedTo<ClearView>(Ground));
        Services.BindSelf<BattleViewServices>();
        Views = std::make_unique<BattleViews>(Services.Resolve<BattleViewServices>());
    }
    ~BattleField() {
        Views.reset();
        World.Clear();
    }

    // Cells are those of the battle, four to each of the base.
    Battle::BattleSnapshot::Unit& Deploy(TroopTypeEnum type, Battle::Cell cell, bool isDefender = false) {
        Troop& troop = *Troops.emplace_back(std::make_unique<Troop>());
        troop.TroopType = type;
        auto& units = isDefender ? Snapshot.DefendingUnits : Snapshot.AttackingUnits;
        Battle::BattleSnapshot::Unit& unit = units.emplace_back();
        unit.Entry = &troop;
        unit.GridPosition = unit.NextGridPosition = unit.DamagePosition = cell;
        unit.CurHealth = unit.MaxHealth = 100;
        return unit;
    }
    // All that stands on the base, unharmed.
    void Begin() {
        for (const auto& [cell, building] : Provider.Base->ParcelBuildings) {
            House& house = *Houses.emplace_back(std::make_unique<House>());
            house.GridPosition = GridPosition(cell) * Battle::IBattle::TileGridSizeMultiplier;
            house.BuildingSize = int32_t(building->BuildingSize) * Battle::IBattle::TileGridSizeMultiplier;
            Battle::BattleSnapshot::Building& shown = Snapshot.Buildings.emplace_back();
            shown.Entry = &house;
            shown.CurHealth = shown.MaxHealth = 1000;
        }
        Views->Begin({Snapshot, Attacks, *this, 0, 1});
    }
    void Attack(const Battle::IBattleEntry& attacker, const Battle::IBattleEntry& target, float delay) {
        Attacks.push_back({&attacker, &target, target.GridPosition, Snapshot.CurBattleTime,
                           Snapshot.CurBattleTime + delay});
    }
    void Fight(float seconds = 0.02f) {
        Snapshot.CurBattleTime += seconds;
        Views->Show({Snapshot, Attacks, *this, seconds, 1});
        Attacks.clear();
        Frame(seconds);
    }

    QVector3D GetBattlePosition(Battle::Cell cell) override {
        constexpr float cells = Battle::IBattle::TileGridSizeMultiplier;
        return QVector3D(float(cell.X) / cells - 16, 0, float(cell.Y) / cells - 16) * CellSize;
    }
    QVector3D GetBattleUnitPosition(const Battle::IBattleUnit& unit) override {
        return GetBattlePosition(Find(unit).GridPosition);
    }
    QQuaternion GetBattleUnitRotation(const Battle::IBattleUnit& unit) override {
        const Battle::BattleSnapshot::Unit& shown = Find(unit);
        const QVector3D way =
            GetBattlePosition(shown.NextGridPosition) - GetBattlePosition(shown.GridPosition);
        return way.isNull() ? QQuaternion() : QQuaternion::fromDirection(way.normalized(), {0, 1, 0});
    }

private:
    const Battle::BattleSnapshot::Unit& Find(const Battle::IBattleUnit& unit) const {
        for (const auto* units : {&Snapshot.AttackingUnits, &Snapshot.DefendingUnits})
            for (const Battle::BattleSnapshot::Unit& one : *units)
                if (one.Entry == &unit) return one;
        throw Error("This troop is not in the battle");
    }
};

} // namespace Palvo
