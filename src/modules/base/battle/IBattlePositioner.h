#pragma once

#include "battle/BattleEntities.h"
#include "engine/models/Mesh.h"

#include <QQuaternion>
#include <QVector3D>

namespace Palvo {

// Where the entries of a battle stand, in the space of the base's ground.
class IBattlePositioner {
public:
    virtual ~IBattlePositioner() = default;
    virtual QVector3D GetBattlePosition(Battle::Cell cell) = 0;
    // Of units that are in the frame's snapshot; they stand on the ground, also those that fly.
    virtual QVector3D GetBattleUnitPosition(const Battle::IBattleUnit& battleUnit) = 0;
    virtual QQuaternion GetBattleUnitRotation(const Battle::IBattleUnit& battleUnit) = 0;
    // Whoever draws the unit says how much room it takes.
    virtual void SetOutline(const Battle::IBattleUnit& /*battleUnit*/, const MeshBounds& /*outline*/) {}
};

} // namespace Palvo
