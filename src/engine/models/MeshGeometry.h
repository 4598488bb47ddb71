#pragma once

#include "engine/models/Mesh.h"

#include <QQuick3DGeometry>

namespace Palvo {

// Hands a mesh to the renderer, which is right-handed.
class MeshGeometry final : public QQuick3DGeometry {
    Q_OBJECT
public:
    explicit MeshGeometry(const Mesh& mesh, QQuick3DObject* parent = nullptr);
};

} // namespace Palvo
