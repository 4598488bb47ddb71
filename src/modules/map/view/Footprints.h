#pragma once

#include "engine/scene/SceneRef.h"

#include <QVector3D>

#include <vector>

namespace Palvo {

class SceneObject;

// Where things stand on the map. Whoever would stand in one of them stands before it, so that both can be
// seen.
class Footprints final {
public:
    // So far from its middle, until it is destroyed or told again.
    void Set(SceneObject& thing, float reach);
    QVector3D Beside(QVector3D place) const;
    // ... of a single one.
    static QVector3D Beside(const QVector3D& place, const QVector3D& middle, float reach);

private:
    struct Footprint {
        SceneRef<SceneObject> Thing;
        float Reach;
    };
    std::vector<Footprint> _footprints;
};

} // namespace Palvo
