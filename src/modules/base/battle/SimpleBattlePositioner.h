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
    void SetOutline(const Battle::IBattleUnit& battleUnit, const MeshBounds& outline) override;

private:
    struct UnitPositioner {
        QVector3D Offset; // so that units in one cell stand apart
        Battle::Cell GridPosition = Battle::Cell::MinValue();
        Battle::Cell NextGridPosition = Battle::Cell::MinValue();
        QVector3D From, To;
        float MovementPercentage = 0; // the most that was seen on this way
        bool Flies = false;
        // It takes the room of a line with round ends. While it looks along the z axis, its middle lies here,
        // and one end so far from there.
        QVector3D Centre, Line;
        float Radius = 0.2f * CellSize, Reach = Radius;

        QVector3D Spot;  // where the battle has it
        QVector3D Room;  // from there to where nobody else stands
        QVector3D Aside; // as much of it as it has gone
        // In this frame, before it makes room.
        QVector3D Middle, Heading;
        float Weight = 0;

        QVector3D Position;
        QQuaternion Rotation;

        void BeginFrame();
    };
    void Move(const Battle::BattleSnapshot::Unit& unit);
    void SpreadOut(const Battle::BattleSnapshot& snapshot, float deltaTime);
    void MakeRoom(const Battle::BattleSnapshot& snapshot, std::vector<UnitPositioner*>& crowd,
                  float deltaTime) const;
    static void StepApart(UnitPositioner& one, UnitPositioner& other);
    void StayOutside(const Battle::BattleSnapshot& snapshot, UnitPositioner& place) const;
    void Turn(const Battle::BattleSnapshot::Unit& unit, float deltaTime);
    QVector3D DirectionOf(const Battle::BattleSnapshot::Unit& unit, const UnitPositioner& place) const;

    IBaseViewer& _baseView;
    std::unordered_map<const Battle::IBattleEntry*, UnitPositioner> _units;
    struct Footprint {
        QVector3D Low, High;
    };
    std::vector<Footprint> _footprints; // of the buildings
};

} // namespace Palvo
