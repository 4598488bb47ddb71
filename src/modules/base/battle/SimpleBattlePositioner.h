#pragma once

#include "battle/BattleSnapshot.h"
#include "modules/base/battle/IBattlePositioner.h"

#include <unordered_map>

namespace Palvo {

class IBaseViewer;

// Lets units glide from cell to cell, and turn to where they go or whom they attack.
class SimpleBattlePositioner final : public IBattlePositioner {
public:
    explicit SimpleBattlePositioner(IBaseViewer& baseView) : _baseView(baseView) {}

    void Setup() { _units.clear(); }                                      // for another battle
    void Follow(const Battle::BattleSnapshot& snapshot, float deltaTime); // once a frame

    QVector3D GetBattlePosition(Battle::Cell cell) override;
    QVector3D GetBattleUnitPosition(const Battle::IBattleUnit& battleUnit) override;
    QQuaternion GetBattleUnitRotation(const Battle::IBattleUnit& battleUnit) override;

private:
    struct UnitPositioner {
        QVector3D Offset; // so that units in one cell stand apart
        Battle::Cell GridPosition = Battle::Cell::MinValue();
        Battle::Cell NextGridPosition = Battle::Cell::MinValue();
        QVector3D From, To;
        float MovementPercentage = 0; // the most that was seen on this way
        QVector3D Aside;              // from where others stand as well
        QVector3D Position;
        QQuaternion Rotation;
    };
    void Move(const Battle::BattleSnapshot::Unit& unit);
    void SpreadOut(const Battle::BattleSnapshot& snapshot, float deltaTime);
    void Turn(const Battle::BattleSnapshot::Unit& unit, float deltaTime);
    QVector3D AimOf(const Battle::BattleSnapshot::Unit& unit, const UnitPositioner& place) const;

    IBaseViewer& _baseView;
    std::unordered_map<const Battle::IBattleEntry*, UnitPositioner> _units;
};

} // namespace Palvo
