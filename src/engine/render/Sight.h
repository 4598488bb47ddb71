#pragma once

#include "engine/models/Mesh.h"

#include <QQuaternion>
#include <QVector3D>

#include <array>

namespace Palvo {

class Camera;

// A box that stands somewhere in the scene.
struct StandingBox {
    QVector3D Middle;
    std::array<QVector3D, 3> Arms; // from the middle to three of its sides

    StandingBox() = default;
    StandingBox(const MeshBounds& bounds, const QVector3D& position, const QQuaternion& rotation,
                const QVector3D& scale);
};

// What a camera sees now, for boxes by the hundred.
class Sight {
public:
    Sight() = default; // nothing
    explicit Sight(const Camera& camera);

    bool operator==(const Sight&) const = default;

    // Whether some of the box stands in the picture, or of what is no further away from it than the reach.
    bool Sees(const StandingBox& box, float reach = 0) const;

private:
    struct Edge {
        QVector3D Inwards; // of length 1
        float Distance;
        bool operator==(const Edge&) const = default;
    };
    std::array<Edge, 6> _edges; // left, right, lower, upper, the camera's own place, and the farthest
};

} // namespace Palvo
