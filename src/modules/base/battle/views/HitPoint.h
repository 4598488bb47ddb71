#pragma once

#include "engine/scene/SceneRef.h"

#include <QVector3D>

namespace Palvo {

class SceneObject;

// Where a shot begins or ends: a point that moves with an object.
struct HitPoint {
    SceneRef<SceneObject> HitTransform; // or none
    QVector3D LocalPosition;

    QVector3D Position() const; // in the world
};

} // namespace Palvo
