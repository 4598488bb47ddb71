#include "engine/models/MeshGeometry.h"

#include <QVector3D>

namespace Palvo {

MeshGeometry::MeshGeometry(const Mesh& mesh, QQuick3DObject* parent) : QQuick3DGeometry(parent) {
    QByteArray vertexData(reinterpret_cast<const char*>(mesh.Vertices.data()),
                          qsizetype(mesh.Vertices.size() * sizeof(MeshVertex)));
    auto* vertices = reinterpret_cast<MeshVertex*>(vertexData.data());
    for (size_t i = 0; i < mesh.Vertices.size(); ++i) {
        vertices[i].Position[2] = -vertices[i].Position[2];
        vertices[i].Normal[2] = -vertices[i].Normal[2];
    }
    // The mirrored triangles would face inwards.
    QByteArray indexData(reinterpret_cast<const char*>(mesh.Indices.data()),
                         qsizetype(mesh.Indices.size() * sizeof(uint32_t)));
    auto* indices = reinterpret_cast<uint32_t*>(indexData.data());
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3) std::swap(indices[i + 1], indices[i + 2]);
    setVertexData(vertexData);
    setIndexData(indexData);
    setStride(sizeof(MeshVertex));
    setPrimitiveType(PrimitiveType::Triangles);
    addAttribute(Attribute::PositionSemantic, offsetof(MeshVertex, Position), Attribute::F32Type);
    addAttribute(Attribute::NormalSemantic, offsetof(MeshVertex, Normal), Attribute::F32Type);
    addAttribute(Attribute::ColorSemantic, offsetof(MeshVertex, Tint), Attribute::F32Type);
    addAttribute(Attribute::IndexSemantic, 0, Attribute::U32Type);
    const MeshBounds bounds = mesh.Bounds();
    setBounds(QVector3D(bounds.Low[0], bounds.Low[1], -bounds.High[2]),
              QVector3D(bounds.High[0], bounds.High[1], -bounds.Low[2]));
}

} // namespace Palvo

#include "moc_MeshGeometry.cpp"
