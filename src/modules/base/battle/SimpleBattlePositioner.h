#pragma once

#include "battle/BattleSnapshot.h"
#include "modules/base/battle/IBattlePositioner.h"
#include "world/IModels.h"

#include <unordered_map>

namespace Palvo {

class IBaseViewer;

// Lets units glide from cell to cell, and turn to where they go or whom they attack.
class SimpleBattlePositioner final : public IBattlePositioner {
public:
    explicit SimpleBattlePositioner(IBaseViewer& baseView) : _baseView(baseView) {}

    void Setup();                                                         // for another battle
    void Follow(const Battle::BattleSnapshot& snapshot, float deltaTime); // once a frame

    QVector3D GetBattlePosition(Battle::Cell cell) override;
    QVector3D GetBattleUnitPosition(const Battle::IBattleUnit& battleUnit) override;
    QQuaternion GetBattleUnitRotation(const Battle::IBattleUnit& battleUnit) override;
    void SetWidth(const Battle::IBattleUnit& battleUnit, float width) override;

private:
    struct UnitPositioner {
        QVector3D Offset; // so that units in one cell stand apart
        Battle::Cell GridPosition = Battle::Cell::MinValue();
        Battle::Cell NextGridPosition = Battle::Cell::MinValue();
        QVector3D From, To;
        float MovementPercentage = 0; // the most that was seen on this way
        float Width = 0.34f * CellSize;
        bool Flies = false;
        QVector3D Aside;        // from where others stand as well
        bool IsPressed = false; // by others
        float Crowd = 0;        // the room that all around it take
        QVector3D Position;
        QQuaternion Rotation;
    };
    void Move(const Battle::BattleSnapshot::Unit& unit);
    void SpreadOut(const Battle::BattleSnapshot& snapshot, float deltaTime);
    void MakeRoom(const Battle::BattleSnapshot& snapshot, const std::vector<UnitPositioner*>& crowd,
                  float deltaTime) const;
    void StayOutside(const Battle::BattleSnapshot& snapshot, UnitPositioner& place) const;
    void Turn(const Battle::BattleSnapshot::Unit& unit, float deltaTime);
    QVector3D AimOf(const Battle::BattleSnapshot::Unit& unit, const UnitPositioner& place) const;

    IBaseViewer& _baseView;
    std::unordered_map<const Battle::IBattleEntry*, UnitPositioner> _units;
    struct Footprint {
        QVector3D Low, High;
    };
    std::vector<Footprint> _footprints; // of the buildings
};

} // namespace Palvo
