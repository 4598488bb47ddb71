#include "engine/models/MeshGeometry.h"

#include <QVector3D>

namespace Palvo {

MeshGeometry::MeshGeometry(const Mesh& mesh, QQuick3DObject* parent) : QQuick3DGeometry(parent) {
    std::vector<MeshVertex> vertices = mesh.Vertices;
    for (MeshVertex& vertex : vertices) {
        vertex.Position[2] = -vertex.Position[2];
        vertex.Normal[2] = -vertex.Normal[2];
    }
    // The mirrored triangles would face inwards.
    std::vector<uint32_t> indices = mesh.Indices;
    for (size_t i = 0; i + 2 < indices.size(); i += 3) std::swap(indices[i + 1], indices[i + 2]);
    setVertexData(QByteArray(reinterpret_cast<const char*>(vertices.data()),
                             qsizetype(vertices.size() * sizeof(MeshVertex))));
    setIndexData(QByteArray(reinterpret_cast<const char*>(indices.data()),
                            qsizetype(indices.size() * sizeof(uint32_t))));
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
