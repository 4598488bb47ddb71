#include "engine/models/MeshGeometry.h"

#include <QVector3D>

namespace Palvo {

PackedMesh Pack(const Mesh& mesh) {
    PackedMesh packed{{reinterpret_cast<const char*>(mesh.Vertices.data()),
                       qsizetype(mesh.Vertices.size() * sizeof(MeshVertex))},
                      {reinterpret_cast<const char*>(mesh.Indices.data()),
                       qsizetype(mesh.Indices.size() * sizeof(uint32_t))},
                      mesh.Bounds()};
    auto* vertices = reinterpret_cast<MeshVertex*>(packed.Vertices.data());
    for (size_t i = 0; i < mesh.Vertices.size(); ++i) {
        vertices[i].Position[2] = -vertices[i].Position[2];
        vertices[i].Normal[2] = -vertices[i].Normal[2];
    }
    // The mirrored triangles would face inwards.
    auto* indices = reinterpret_cast<uint32_t*>(packed.Indices.data());
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3) std::swap(indices[i + 1], indices[i + 2]);
    return packed;
}

std::shared_ptr<const Mesh> HoldOnce(const Mesh& mesh) {
    return std::make_shared<const Mesh>(Mesh{{}, {}, std::make_shared<const PackedMesh>(Pack(mesh))});
}

MeshGeometry::MeshGeometry(const Mesh& mesh, QQuick3DObject* parent) : QQuick3DGeometry(parent) {
    const PackedMesh packed = mesh.Packed ? *mesh.Packed : Pack(mesh);
    setVertexData(packed.Vertices);
    setIndexData(packed.Indices);
    setStride(sizeof(MeshVertex));
    setPrimitiveType(PrimitiveType::Triangles);
    addAttribute(Attribute::PositionSemantic, offsetof(MeshVertex, Position), Attribute::F32Type);
    addAttribute(Attribute::NormalSemantic, offsetof(MeshVertex, Normal), Attribute::F32Type);
    addAttribute(Attribute::ColorSemantic, offsetof(MeshVertex, Tint), Attribute::F32Type);
    addAttribute(Attribute::IndexSemantic, 0, Attribute::U32Type);
    setBounds(QVector3D(packed.Bounds.Low[0], packed.Bounds.Low[1], -packed.Bounds.High[2]),
              QVector3D(packed.Bounds.High[0], packed.Bounds.High[1], -packed.Bounds.Low[2]));
}

} // namespace Palvo

#include "moc_MeshGeometry.cpp"
