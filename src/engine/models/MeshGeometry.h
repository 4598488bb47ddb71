#pragma once

#include "engine/models/Mesh.h"

#include <QQuick3DGeometry>

namespace Palvo {

// Turns a mesh into what the renderer reads, which is right-handed.
PackedMesh Pack(const Mesh& mesh);
// The same mesh for the renderer only.
std::shared_ptr<const Mesh> HoldOnce(const Mesh& mesh);

// Hands a mesh to the renderer.
class MeshGeometry final : public QQuick3DGeometry {
    Q_OBJECT
public:
    explicit MeshGeometry(const Mesh& mesh, QQuick3DObject* parent = nullptr);
};

} // namespace Palvo
